#include "meta/rewards/RewardSystem.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/RandomUtils.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "meta/Present.h"
#include "ui/CommonPopup.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

struct Prize {
    std::string id;
    RewardPopupEntry shown;
    bool canBeNamed = true;  // by a reward for this one thing
    bool canBeDrawn = true;  // by chance, while it is locked
};

// All of a kind, and what their keys in the preferences begin with.
struct Prizes {
    std::string_view prefix;
    std::vector<Prize> all;
};

bool IsDefault(std::string_view id) { return id.find("default-") != std::string_view::npos; }

Prizes Characters(RewardType type, std::string_view prefix, const CharacterResourceCollection& collection,
                  const std::string& list) {
    Prizes characters{prefix, {}};
    for (const auto& character : collection.Resources()) {
        const std::string id = character->Id();
        characters.all.push_back({.id = id,
                                  .shown = {type, character->Icon(), list},
                                  .canBeDrawn = character->CanUnlockByAds() && !IsDefault(id)});
    }
    return characters;
}

Prizes NoteThemes() {
    Prizes themes{"NOTE-", {}};
    for (const NoteThemeDataResource& theme : SelectedNoteResource::Instance().noteCollection->listNotesThemeData) {
        themes.all.push_back({.id = theme.id,
                              .shown = {RewardType::UNLOCK_NOTE, theme.iconSprite, Translated("Notes")},
                              .canBeDrawn = theme.canUnlockByAds && !IsDefault(theme.id)});
    }
    return themes;
}

SongList OfflineSongs() {
    const LevelController* level = LevelController::ins.Get();
    return level && level->songData ? level->songData->listSongOffline() : SongList();
}

Prizes OfSongs(const SongList& songs, RewardType type, std::string_view prefix, std::string_view message,
               const auto& canBeDrawn) {
    const std::string pattern = Translated(message);
    Prizes prizes{prefix, {}};
    for (const Shared<Song>& song : songs) {
        prizes.all.push_back({.id = song->id,
                              .shown = {type, nullptr, Format(pattern, song->songName)},
                              .canBeNamed = song->isSelectBackground,
                              .canBeDrawn = canBeDrawn(*song)});
    }
    return prizes;
}

Prizes Backgrounds(RewardType type) {
    return OfSongs(OfflineSongs(), type, "MAP-", "You are unlocked the background of song: {0}",
                   [](const Song& song) { return song.isSelectBackground && !IsDefault(song.id); });
}

// The list of the player's look has each music once. A reward for one song that isn't there is made up for by a song of
// the same sort.
Prizes CustomMusic(const RewardData& reward) {
    const SongList songs =
        SongsWhere(OfflineSongs(), [](const Song& song) { return LevelController::ins->HasMusicOfItsOwn(song); });
    return OfSongs(songs, reward.rewardType, "SONG-", "You are unlocked the custom music of song: {0}",
                   [&](const Song& song) { return reward.specialRewardId.empty() || song.isSelectBackground; });
}

Prizes PrizesFor(const RewardData& reward) {
    const SelectedCharacterResource& characters = SelectedCharacterResource::Instance();
    using Roles = CharacterResourceCollection;
    const std::optional<RewardType> kind = RewardSystem::KindGivenFor(reward.rewardType);
    if (!kind) return {};
    switch (*kind) {
        case RewardType::UNLOCK_CHARACTER_BF:
            return Characters(reward.rewardType, Roles::BF_PREFIX, *characters.boyfriends, Translated("Singer"));
        case RewardType::UNLOCK_CHARACTER_GF:
            return Characters(reward.rewardType, Roles::GF_PREFIX, *characters.girlfriends, Translated("Partner"));
        case RewardType::UNLOCK_CHARACTER_OP:
            return Characters(reward.rewardType, Roles::OP_PREFIX, *characters.opponents, Translated("Opponent"));
        case RewardType::UNLOCK_NOTE:
            return NoteThemes();
        case RewardType::UNLOCK_BACKGROUND:
            return Backgrounds(reward.rewardType);
        case RewardType::UNLOCK_MUSIC_SONG:
            return CustomMusic(reward);
        default:
            return {};
    }
}

// The thing that the reward names; without one, as many as it says of those that are still locked.
std::vector<Prize> Draw(const RewardData& reward, Prizes prizes) {
    const auto named = std::ranges::find_if(
        prizes.all, [&](const Prize& prize) { return prize.canBeNamed && prize.id == reward.specialRewardId; });
    if (named != prizes.all.end()) return {*named};
    std::erase_if(prizes.all, [&](const Prize& prize) {
        return !prize.canBeDrawn || PlayerSaveData::IsItemUnlocked(prizes.prefix, prize.id);
    });
    return RandomUtils::PickRandom(std::move(prizes.all), reward.num);
}

}  // namespace

void RewardSystem::OnStart() {
    ins = this;
    rewardReceivedPopup->object().SetActive(false);
}

bool RewardSystem::CanGive(const RewardData& reward) { return !Draw(reward, PrizesFor(reward)).empty(); }

std::optional<RewardType> RewardSystem::KindGivenFor(RewardType type) {
    const int allowed = GameConstants::CUSTOM_MAP_OR_SONG_ENABLE;
    const bool isStageOrMusic = type == RewardType::UNLOCK_BACKGROUND || type == RewardType::UNLOCK_MUSIC_SONG;
    if (!isStageOrMusic || allowed == GameConstants::CUSTOM_MAP_AND_SONG) return type;
    if (allowed == GameConstants::CUSTOM_MAP_ENABLE) return RewardType::UNLOCK_BACKGROUND;
    if (allowed == GameConstants::CUSTOM_SONG_ENABLE) return RewardType::UNLOCK_MUSIC_SONG;
    return {};
}

std::vector<RewardPopupEntry> RewardSystem::Grant(const std::vector<Shared<RewardData>>& rewards) {
    std::vector<RewardPopupEntry> received;
    for (const RewardData& reward : Present(rewards)) {
        const Prizes prizes = PrizesFor(reward);
        for (const Prize& prize : Draw(reward, prizes)) {
            PlayerSaveData::SetItemUnlocked(prizes.prefix, prize.id, 1);
            received.push_back(prize.shown);
        }
    }
    return received;
}

void RewardSystem::HandleReceivedRewards(const std::vector<Shared<RewardData>>& rewards) {
    const auto received = Grant(rewards);
    if (received.empty()) return;
    pendingPopups_.assign(received.begin(), received.end());
    ShowRewardReceivedPopup();
}

void RewardSystem::ShowRewardReceivedPopup() {
    if (pendingPopups_.empty()) return;
    const RewardPopupEntry entry = std::move(pendingPopups_.front());
    pendingPopups_.pop_front();
    const bool isSong =
        entry.rewardType == RewardType::UNLOCK_BACKGROUND || entry.rewardType == RewardType::UNLOCK_MUSIC_SONG;
    isSong ? rewardReceivedPopup->ShowRewardPopup(entry.message)
           : rewardReceivedPopup->ShowRewardPopup(entry.icon, entry.message);
}

bool RewardSystem::TryShow(const RewardPopupEntry& entry) {
    const bool isMessageOpen = CommonPopup::ins && CommonPopup::ins->container->IsActive();
    if (IsShowing() || isMessageOpen || SceneLoading::IsShown()) return false;
    pendingPopups_.push_back(entry);
    ShowRewardReceivedPopup();
    return true;
}

DESCRIBE(RewardSystem, BASE(Component) FIELDS(rewardReceivedPopup) HANDLERS(ClaimReward, ShowRewardReceivedPopup))

}  // namespace game
