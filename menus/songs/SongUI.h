#pragma once

#include <string>
#include <vector>

#include "common/HighScore.h"
#include "common/WayOut.h"
#include "content/songs/Song.h"
#include "engine/interface/Image.h"
#include "engine/interface/ScrollList.h"
#include "engine/interface/Text.h"
#include "menus/songs/SelectGameNoteDirection.h"
#include "menus/songs/SelectMode.h"
#include "menus/songs/SwapCharacterSelect.h"
#include "ui/DownloadButtonUI.h"
#include "ui/TabController.h"

namespace game {

class ListSongController;

// A song, and all that the player can do with it: open it for adverts or coins, choose how it is played, and play it.
// Mostly a row of a ListSongController, which uses its rows again for other songs. Everything that takes time goes on
// with the song that was tapped.
//
// With another gameMode, it is a row of that mode. Those that ask more of the player derive from it.
class SongUI : public CellView {
public:
    GameMode gameMode = GameMode::FreePlay;  // that it plays, and whose unlocks and favourites count
    Shared<Song> song;
    std::string songID;
    int totalNumAdsToUnlock = 0;
    Ref<ListSongController> listSongController;  // that it is a row of, if it is one
    Action onBought;                             // for coins; others may show the price, too

    void SetSong(std::string number, Shared<Song> song, ListSongController* list);  // with what the player has reached
    virtual void SetInfo(std::string number, Shared<Song> song, int stars, int adsRemaining, bool favourite,
                         bool unlocked, int totalAds, ListSongController* list);
    void SetInfo(std::string number, std::string name, std::string singer, int stars, std::string songId,
                 int adsRemaining, bool favourite, bool unlocked, int totalAds);
    void updateInfo(Shared<Song> song);  // name, singer, stars and picture only
    void SetVoteNumber(int votes);
    void ShowUnlockState(bool unlocked, int adsRemaining);

    // --- What its buttons call
    void Play();
    void viewAdsToUnlock();
    void OnClickUnlockByCoin();
    virtual void toggleLikeSong();
    void OnClickCustomSongOptionPopup();
    void DownloadSong();
    void ShowLeaderBoard() {}

    // --- What it is made of. Much of it may be absent.
    Ref<Text> indexTxt, songNameTxt, singerTxt, numVoteTxt, rankText;
    std::vector<Ref<Object>> Stars;
    Ref<HighScore> highScore;
    Ref<TabHeader> favoriteStar;
    Ref<Object> unlockGroup, unlockButton, iconLock, unlockByCoinObject, songOption;
    Ref<Text> numAdsRemainText, numCoinNeedText;
    Ref<Image> mainBackground, tabHeader, avatar;
    std::vector<Color> backgroundColor;  // locked, unlocked
    Ref<SelectMode> selectMode;          // that of its list, if that has one
    Ref<SwapCharacterSelect> swapCharacterSelect;
    Ref<SelectGameNoteDirection> selectGameNoteDirection;
    Ref<DownloadButtonUI> downloadButton;

protected:
    void OnCreate() override;

    // The stage of the song is there, and the screen is this press's alone until it lets go of the way out.
    virtual void StartPlay(Shared<Song> song, Shared<WayOut> way);
    // For a row whose StartPlay asks the player something first, and lets the way out go: the answer starts the play.
    void StartAfterAnswer(Shared<Song> song);
    virtual void WatchAdToUnlock(Shared<Song> song, Shared<WayOut> way);
    virtual void ShowPrice();   // as it is now
    bool isSwapChosen = false;  // at the tap, for StartPlay

private:
    void BuyWithCoins(Shared<Song> song, Shared<WayOut> way);
    void ShowTexts(std::string number, std::string name, std::string singer);
    void ShowStars(int count);
    void ShowDownload();
    void OnceStageIsThere(void (SongUI::*next)(Shared<Song>, Shared<WayOut>));
};

}  // namespace game
