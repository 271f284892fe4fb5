#pragma once

#include <span>
#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/sound/AudioProcessor.h"

namespace game {

// For makers: plays the music of a song and writes down when a beat is heard in it, as raw material for a chart.
class VUDGenerateDataController : public Component {
public:
    std::string songID;            // also the name of the file
    std::string songName, singer;  // for the log
    Ref<AudioSource> audioSource;
    Ref<AudioProcessor> audioProcessor;
    std::vector<Ref<Object>> listBars;  // as high as the bands of the spectrum are loud; may be left out

    bool isPlaying = false;
    float currentTime = 0;         // seconds since the start
    std::vector<float> listNotes;  // of the beats, in their order; each is heard up to 0.04 s before

    void StartGenerateData();   // from the beginning
    void FinishGenerateData();  // and saves the list: see DataFileSaver

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnBeat();
    void OnSpectrum(std::span<const float> bands);
};

}  // namespace game
