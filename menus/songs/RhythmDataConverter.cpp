#include "menus/songs/RhythmDataConverter.h"

#include <filesystem>

#include "common/AdvertOffers.h"
#include "content/LevelController.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/RandomUtils.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/services/Analytics.h"
#include "engine/storage/Files.h"
#include "engine/time/Workers.h"
#include "engine/web/Web.h"
#include "media/AudioManager2.h"
#include "menus/looks/ObjectDisplayController.h"
#include "menus/songs/FreePlayStart.h"
#include "ui/AlphaLoading.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

bool IsOnWeb(std::string_view address) { return address.starts_with("https://") || address.starts_with("http://"); }

// On any thread. A film that was dropped by mistake is not read into memory first, and where players keep their music
// is nobody's business.
Shared<AudioClip> ReadClip(const std::filesystem::path& file) {
    const std::string name = file.filename().string();
    try {
        if (file_size(file) <= WebRequest().maxSize) return AudioClip::Decode(Files::ReadBytes(file.string()), name);
    } catch (const std::exception&) {  // whose text has the folder
    }
    Log::Warning("File load error.\n{0}", name);
    return nullptr;
}

// The one whose stage the player has chosen, or any: best one that needs no download.
Shared<Song> SongForNotes() {
    const LevelController& level = *LevelController::ins;
    const auto chosen = level.GetSong(ServiceRegistry::Instance().UserDataStorage().GetInUseMapId());
    if (chosen) return chosen;
    const SongList there = RandomUtils::PickRandom(level.songData->listSongOffline(), 1);
    return there.empty() ? level.SetRandomSong() : there.front();
}

}  // namespace

void RhythmDataConverter::OnFrame() {
    if (const std::string& file = Input::DroppedFile(); !file.empty()) LoadData(file);
}

void RhythmDataConverter::LoadData(const std::string& address) {
    if (conversion_.IsDone() && !IsLeaving()) conversion_ = StartRoutine(Convert(address));
}

Routine RhythmDataConverter::Convert(std::string address) {
    const AlphaLoading::Wait wait;
    co_yield LoadClipRoutine(address, [this](Shared<AudioClip> clip) { customClip = std::move(clip); });
    if (customClip) {
        co_yield AnalyseRoutine();
    } else {
        ToastManager::Tell("This file can't be played");
    }
}

Routine RhythmDataConverter::LoadClipRoutine(std::string url, std::function<void(Shared<AudioClip>)> onComplete) {
    std::future<Shared<AudioClip>> clip;
    if (IsOnWeb(url)) {
        const auto answer = Web::Send({.url = url});
        co_yield answer;
        if (answer->result != WebResult::Success) {
            Log::Warning("File load error.\n{0}", answer->error);
            co_return onComplete(nullptr);
        }
        clip = Workers::Start([=] { return AudioClip::Decode(answer->Bytes(), Uri::ForLog(url)); });
    } else {
        clip = Workers::Start([=] { return ReadClip(url); });
    }
    co_yield Until([&] { return Workers::HasFinished(clip); });
    onComplete(clip.get());
}

Routine RhythmDataConverter::AnalyseRoutine() {
    rhythmData = analyzer->Analyze(customClip, 5);
    co_yield rhythmData;
    Log::Info("Onset count {0}", rhythmData->onsets.size());
    AudioManager2::Instance().PlaySFX("confirmMenu");
    OpenSingers();
    Analytics::Design("DataConvert:end-load-data");
}

void RhythmDataConverter::OpenSingers() {
    if (auto panel = characterSelect->object().GetInParents<ObjectDisplayController>()) panel->Show();
    characterSelect->Open([self = Ref(*this)] {
        if (self) self->OnCharacterSelected();
    });
}

void RhythmDataConverter::OnCharacterSelected() {
    const auto song = SongForNotes();
    const DifficultMode difficulty = LevelController::ins->chosenDifficulty = selectMode->currentDifficultMode;
    PrepareFreePlay(song, difficulty, [=, self = Ref(*this)](Shared<WayOut> way) {
        WatchAdvert([=] {
            if (self) self->StartGame(*song, way);
        });
    });
}

void RhythmDataConverter::StartGame(const Song& song, Shared<WayOut> way) {
    StartFreePlay(GameMode::FreePlay, song, {.music = customClip, .isCustom = true}, std::move(way));
    Analytics::Design("DataConvert:start-game");
}

DESCRIBE(RhythmDataConverter, BASE(Component) FIELDS(analyzer, characterSelect, selectMode))

}  // namespace game
