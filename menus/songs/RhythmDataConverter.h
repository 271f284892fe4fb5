#pragma once

#include <functional>
#include <string>

#include "common/WayOut.h"
#include "content/songs/Song.h"
#include "engine/sound/BeatAnalyzer.h"
#include "menus/looks/CharacterSelect.h"
#include "menus/songs/SelectMode.h"

namespace game {

// Lets the player sing to any music: a sound file that is dropped on the window while this is on show. Its beats are
// counted, the player chooses who sings, and after an advert the file is heard in place of the music of a song. The
// notes remain those of that song.
class RhythmDataConverter : public Component {
public:
    Ref<BeatAnalyzer> analyzer;
    Ref<CharacterSelect> characterSelect;  // its nextButton starts the play
    Ref<SelectMode> selectMode;            // whose difficulty is played

    Shared<AudioClip> customClip;     // the music
    Shared<BeatAnalysis> rhythmData;  // what was heard in it

    void StartLoadData() {}
    void LoadData(const std::string& address);  // on the web, or of a file

protected:
    void OnFrame() override;

private:
    Routine Convert(std::string address);
    static Routine LoadClipRoutine(std::string url, std::function<void(Shared<AudioClip>)> onComplete);
    Routine AnalyseRoutine();
    void OpenSingers();
    void OnCharacterSelected();
    void StartGame(const Song& song, Shared<WayOut> way);

    Routine conversion_;
};

}  // namespace game
