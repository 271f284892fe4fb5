#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/characters/Character.h"
#include "battle/music/BPMTick.h"
#include "common/HighScore.h"
#include "content/UpperRooms.h"
#include "content/songs/SongLists.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "online/BannerAds.h"

namespace game {

// On the poster of a week, weekselect/ID: what the code fills in and moves. Only the tracks have to be there.
class WeekSelectItem : public Component {
public:
    std::vector<Ref<Text>> listTrack;  // the names of its songs; those that are left over get hidden
    Ref<Character> character;          // moves on the beat
    Ref<Image> opponent;               // gets the face of whoever sings in this week
};

// The panel of the story's weeks. It shows LevelController::currentWeek, and changes it; the ModeSelectController leads
// from here into the play.
class WeekSelect : public Component, public IWeekSelect {
public:
    static inline Ref<WeekSelect> ins;  // while the screen is open

    void SelectWeek(int week);
    void NextWeek();
    void PrevWeek();
    bool RefreshWeek();  // false when there is nothing to show of the current one

    // --- What it is made of
    Ref<Text> currentWeek;  // its name
    Ref<HighScore> highScore;
    Ref<Object> gStartGame;    // for a week that is open
    Ref<Object> gLockWeek;     // for one that isn't, with
    Ref<Text> lockReason;      // what opens it, and
    Ref<Text> tryWeekText;     // what an advert does
    Ref<BannerAds> bannerAds;  // announces weeks that are still to come; may be absent

    // The posters. The default one is shown while that of another week comes, and for weeks without one.
    Ref<Object> tWeekItemHolder;
    Ref<WeekSelectItem> defaultItem;
    Ref<BPMTick> bPMTick;  // the beat of the menu music; may be absent

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    bool ShowBanner();
    void ShowPoster(const SongList& songs);
    Routine LoadWeekItemRoutine(SongList songs);
    void AddPoster(const std::string& weekId, const Shared<Template>& poster);
    void ShowItem(WeekSelectItem& item, const SongList& songs);
    void ShowLock(bool isLocked);
    void Step(int by);

    Ref<WeekSelectItem> currentItem_;
    std::map<std::string, Ref<WeekSelectItem>> posters_;  // that have come, by the ids of their weeks
    Routine load_;
};

}  // namespace game
