#include "battle/stage/MapData.h"

#include <algorithm>

#include "battle/GameController.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "battle/stage/AllModLoader.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/draw/Particles.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Text.h"
#include "engine/objects/Describe.h"
#include "ui/TextAnimation.h"

namespace game {
namespace {

using Characters = std::vector<Ref<Character>>;

void SetSwapDirections(const Ref<Character>& main, const Characters& others, CharacterType side) {
    if (main) main->SetSwapDirection(side);
    for (const auto& each : others) {
        if (each) each->SetSwapDirection(side);
    }
}

// Puts the character of an object into a place of the stage. False when there is none, or no play.
bool TakePlace(Object* object, Ref<Character>& place, Ref<Character>& current) {
    if (!object || !GameController::THIS) return false;
    auto character = object->Get<Character>();
    if (!character) {
        Log::Warning("Doi nhan vat khong thanh cong - kiem tra lai - null");
        return false;
    }
    if (place) {
        if (place->isHoldingLong) place->SingLongEnd(place->holdDirection);  // the other one sings on
        place->ResetSpritePosition();
    }
    place = current = character;
    GameController::THIS->musicController->Add(object);
    return true;
}

}  // namespace

// Before the chart is read, and before an intro adds to the mapping or moves the video out of sight.
void MapData::OnCreate() {
    if (noteMappingData) noteMappingData->listRuntime.clear();  // of an earlier play
    if (videoPlayer) defaultVideoPlayerPosition = videoPlayer->object().position;
}

void MapData::OnStart() {
    const auto accuracyHandlers = object().GetAllInChildren<GameAccuracyHandler>();
    listGameAccuracyChangeHandlers.assign(accuracyHandlers.begin(), accuracyHandlers.end());
    const auto healthHandlers = object().GetAllInChildren<GameHealthChangeEventHandler>();
    listGameHealthChangeHandlers.assign(healthHandlers.begin(), healthHandlers.end());
}

// Those of a side that sing notes of this tag, or else its main one.
const Characters& MapData::FindSingers(const Characters& others, const Ref<Character>& main,
                                       std::string_view tag) const {
    singers_.clear();
    for (const auto& each : others) {
        if (tag.empty() || !each || !each->object().IsActiveInHierarchy()) continue;
        if (each->tag == tag || std::ranges::count(each->tags, tag) > 0) singers_.push_back(each);
    }
    if (singers_.empty()) singers_.push_back(main);
    return singers_;
}

const Characters& MapData::GetMyPlayer(std::string_view tag) const { return FindSingers(myPlayers, myPlayer, tag); }
const Characters& MapData::GetOpPlayer(std::string_view tag) const { return FindSingers(opPlayers, opPlayer, tag); }
const Characters& MapData::GetGirlFriendPlayer(std::string_view tag) const {
    return FindSingers(girlFriendPlayers, girlFriendPlayer, tag);
}

const Characters& MapData::GetPlayers(const BoxBaseData& note) {
    const auto remember = [](const Characters& singers, Ref<Character>& current) -> const Characters& {
        current = singers.front();
        return singers;
    };
    if (isUseGfSection && note.gfSection && girlFriendPlayer) {
        return remember(GetGirlFriendPlayer(note.note_tag), currentGirlFriendPlayer);
    }
    if (note.mustHitSection) return remember(GetMyPlayer(note.note_tag), currentMyPlayer);
    return remember(GetOpPlayer(note.note_tag), currentOpPlayer);
}

Characters MapData::GetPlayer(std::string_view tag) const {
    Characters all = GetMyPlayer(tag);
    for (const Characters& side : {GetOpPlayer(tag), GetGirlFriendPlayer(tag)}) {
        all.insert(all.end(), side.begin(), side.end());
    }
    return all;
}

Ref<Character> MapData::CurrentMyPlayer() const { return currentMyPlayer ? currentMyPlayer : myPlayer; }
Ref<Character> MapData::CurrentOpPlayer() const { return currentOpPlayer ? currentOpPlayer : opPlayer; }
Ref<Character> MapData::CurrentGirlFriendPlayer() const {
    return currentGirlFriendPlayer ? currentGirlFriendPlayer : girlFriendPlayer;
}

bool MapData::HasVoicePlayer() const {
    return voiceData && ((myPlayer && myPlayer->IsVoiceEnabled()) || (opPlayer && opPlayer->IsVoiceEnabled()));
}
bool MapData::HasBothVoicePlayer() const {
    return voiceData && myPlayer && myPlayer->IsVoiceEnabled() && opPlayer && opPlayer->IsVoiceEnabled();
}

float MapData::VoiceBpmBefore() const {
    return voiceBpmDeltaBefore > 0 ? voiceBpmDeltaBefore : GameConstants::VOICE_BPM_DELTA_BEFORE;
}
float MapData::VoiceBpmAfter() const {
    return voiceBpmDeltaAfter > 0 ? voiceBpmDeltaAfter : GameConstants::VOICE_BPM_DELTA_AFTER;
}
float MapData::DataOffsetTime() const { return noteMappingData ? noteMappingData->dataOffsetTime : 0; }
float MapData::CameraWidth() const { return cameraWidth > 0 ? cameraWidth : GameConstants::DEFAULT_CAMERA_WIDTH; }

void MapData::DisableAllInGameTextAnimation() {
    for (auto* text : object().GetAllInChildren<TextAnimation>()) text->object().SetActive(false);
}

void MapData::ResetVideoPlayerPositionToDefault() {
    if (videoPlayer) videoPlayer->object().position = defaultVideoPlayerPosition;
}

void MapData::ShowInsideMasks() {
    const auto show = [](auto* part) {
        if (part->object().template GetInParents<Canvas>()) return;  // it has the whole screen
        part->maskInteraction = MaskInteraction::VisibleInside;
    };
    std::ranges::for_each(object().GetAllInChildren<SpriteRenderer>(Search::IncludeInactive), show);
    std::ranges::for_each(object().GetAllInChildren<Particles>(Search::IncludeInactive), show);
    std::ranges::for_each(object().GetAllInChildren<Text>(Search::IncludeInactive), show);
}

void MapData::SwapCharacter() {
    SetSwapDirections(myPlayer, myPlayers, CharacterType::Boyfriend);
    SetSwapDirections(opPlayer, opPlayers, CharacterType::Opponent);
    std::swap(myPlayer, opPlayer);
    std::swap(myPlayers, opPlayers);
    currentMyPlayer = myPlayer;
    currentOpPlayer = opPlayer;
}

void MapData::ChangeCharacterInfo(Character& mapCharacter, Character& newCharacter, CharacterType side) {
    Object& place = mapCharacter.object();
    Object& look = newCharacter.object();

    const Ref<Object> feet = mapCharacter.footTranform;
    if (feet) feet->SetParent(place.Parent());  // it stays where it is while the size changes

    // Movements find the picture by its name.
    place.GetInChildren<SpriteRenderer>(Search::IncludeInactive)->object().name =
        look.GetInChildren<SpriteRenderer>(Search::IncludeInactive)->object().name;
    mapCharacter.ChangeAnimator(newCharacter.animator ? newCharacter.animator->controller : nullptr);

    const float size = newCharacter.characterSelectionScale / mapCharacter.characterSelectionScale;
    const float mirror = newCharacter.isBoyfriendPrefab == mapCharacter.isBoyfriendPrefab ? 1 : -1;
    place.scale = {size * place.scale.x * mirror, size * place.scale.y, 0};
    look.SetParent(place.Parent());
    look.scale = place.scale;

    if (feet) feet->SetParent(&place);
    newCharacter.SetPosition(mapCharacter);
    place.SetWorldPosition(look.WorldPosition());

    CopyPublicFields(newCharacter, mapCharacter);
    mapCharacter.characterResource = newCharacter.characterResource;
    mapCharacter.isPlayingSpecial = mapCharacter.isHoldingLong = mapCharacter.danced = false;  // it starts anew
    mapCharacter.SetFootTransform(newCharacter.footTranform.Get());
    mapCharacter.animator = place.Get<Animator>();
    mapCharacter.LoadSpriteRenderer();
    mapCharacter.DetectDance();
    mapCharacter.SetSwapDirection(side);
}

bool MapData::IsValidCharacterFormat(const Character& character) {
    const auto picture = character.object().GetInChildren<SpriteRenderer>(Search::IncludeInactive);
    const bool isValid = picture && picture->object().Parent() == &character.object();
    if (!isValid) Log::Error("Character invalid format :: {0}", character.object().name);
    return isValid;
}

void MapData::ChangeMyPlayerInMap(Object* object) {
    const bool isSwapped = LevelController::ins->isSwapCharacter;
    if (TakePlace(object, isSwapped ? opPlayer : myPlayer, currentMyPlayer)) {
        GameController::THIS->healthBar->UpdateBar(true);
    }
}

void MapData::ChangeOpPlayerInMap(Object* object) {
    const bool isSwapped = LevelController::ins->isSwapCharacter;
    if (TakePlace(object, isSwapped ? myPlayer : opPlayer, currentOpPlayer)) {
        GameController::THIS->healthBar->UpdateBar(true);
    }
}

void MapData::ChangeGirlfriendInMap(Object* object) { TakePlace(object, girlFriendPlayer, currentGirlFriendPlayer); }

DESCRIBE(Food, FIELDS(foodImage, color))
DESCRIBE(MapData,
         BASE(Component)
             FIELDS(myPlayer, opPlayer, girlFriendPlayer, myPlayers, opPlayers, girlFriendPlayers,
                    isAllowChangeCharacter, isUseGfSection, isShowOpNote, musicInst, musicVoice, backgroundMusicStart,
                    backgroundMusicEnd, noteDatas, voiceData, voiceBpmDeltaBefore, voiceBpmDeltaAfter, voiceBpmMaxTime,
                    noteMappingData, tapArea, shortNote, longNote, tapEffect, perfectArea, healthBarCustom,
                    timeBarCustom, animCustomGameOver, textScoreBonusEffect, allModLoader, food, cameraWidth,
                    listStartAnimation, listEndAnimation, listLoseAnimation, introAsset, listTick, videoPlayer,
                    isYoutubeVideoOnly, enemyDamage, minHPRemainWhenEnemyDamage, hpReduceWhenPressWrong, maxHealth,
                    mapDataConfig, mapDataConfigV2)
                 HANDLERS(SwapCharacter, ChangeMyPlayerInMap, ChangeOpPlayerInMap, ChangeGirlfriendInMap,
                          DisableAllInGameTextAnimation, ResetVideoPlayerPositionToDefault))

}  // namespace game
