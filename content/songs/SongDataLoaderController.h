#pragma once

#include "content/songs/SongData.h"
#include "engine/objects/Component.h"

namespace game {

// Hands the catalogues that were downloaded to the LevelController, and newer ones when they are there. The remote
// values of the last run tell whether they are wanted, until those of this run come: only then are newer ones asked
// for. The catalogue of advertised songs comes second, since the home screen waits for the other.
class SongDataLoaderController : public Component {
public:
    Shared<SongData> defaultSongData, defaultSongDataAds;  // those of the game, which tell the addresses
    bool isStartDownloadSongData = false, isStartDownloadSongDataAds = false;
    bool isDownloadedSongData = false, isDownloadedSongDataAds = false;  // settled, with a new catalogue or without

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void BeginAnew();
    void LoadSongData();
    void LoadSongDataAds();
};

}  // namespace game
