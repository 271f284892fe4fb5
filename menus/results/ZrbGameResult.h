#pragma once

#include "common/CoinRewardInfo.h"
#include "engine/interface/Text.h"
#include "engine/storage/Template.h"
#include "menus/results/GameResultSceneController.h"
#include "online/BannerAds.h"

namespace game {

// The panel that tells how a play went, line by line, and offers the ways on that there are.
class ZrbGameResult : public Component {
public:
    // --- What it tells
    Ref<Text> gameResultText;  // won or lost
    Ref<Object> gWin, gLose;   // what stands around it then
    Ref<Text> txtResult;
    Ref<CoinRewardInfo> coinRewardInfo;  // this and the banner may be absent
    Ref<BannerAds> banner;

    // --- Its buttons. Only those are shown that lead somewhere now.
    Ref<Object> btnHome, btnNext, btnReplay;
    Ref<Object> btnUnlockAndNext, btnUnlockByCoinAndNext, btnUnlockAndReplay;  // of locked songs
    Ref<Text> txtNumAdsRemainCurrentSong, txtNumAdsRemainNextSong, txtNumCoinNeedNextSong;

    // --- Songs that the player may like, too. Without a row for them, none are shown.
    Ref<Object> container;
    Shared<Template> songPrefab;                               // with a SongUI,
    Shared<Template> landscapeSongPrefab, shootingSongPrefab;  // and others for these modes, if they need them

    void OnClickBtnHome();
    virtual void OnClickBtnNext();
    virtual void OnClickBtnReplay();
    virtual void OnClickBtnUnlockAndNext();
    virtual void OnClickButtonUnlockByCoinAndNext();
    void OnClickBtnUnlockAndReplay();

protected:
    void OnEnable() override;
    void OnStart() override;

    virtual Routine RevealResult();
    virtual void SetupButtons();
    void ShowOutcome(bool isWin);

    bool isAnimDone = false;  // all is told; it is not told again

private:
    void ShowRecommendedSongs(const Song& played);
    static void WatchAdvertFor(Shared<Song> song, void (GameResultSceneController::*then)(Shared<WayOut>));

    bool isRecommendShown_ = false;
};

}  // namespace game
