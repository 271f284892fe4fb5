#include "battle/events/ChartCommands.h"

#include <algorithm>

#include "battle/GameController.h"
#include "battle/events/DataEventHandler.h"
#include "content/LevelController.h"
#include "core/settings/SettingController.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "ui/TextAnimation.h"

namespace game {
namespace {

float Number(std::string_view text, float otherwise) { return ParseNumber<float>(text).value_or(otherwise); }

// A role on the stage, as charts name it: who has it, who else could, and how they take it over.
struct Role {
    Ref<Character>& current;
    std::vector<Ref<Character>>& others;
    void (MapData::*take)(Object*);
};

Role FindRole(MapData& stage, const std::string& text) {
    const bool isSwapped = LevelController::ins->isSwapCharacter;
    const CharacterType type = Character::GetCharacterType(text);
    if (type == CharacterType::Girlfriend) {
        return {stage.girlFriendPlayer, stage.girlFriendPlayers, &MapData::ChangeGirlfriendInMap};
    }
    const bool isPlayer = type == CharacterType::Boyfriend;
    const auto take = isPlayer ? &MapData::ChangeMyPlayerInMap : &MapData::ChangeOpPlayerInMap;
    if (isPlayer != isSwapped) return {stage.myPlayer, stage.myPlayers, take};
    return {stage.opPlayer, stage.opPlayers, take};
}

void PlayCharacterAnimation(const Role& role, const std::string& animation) {
    if (!role.current) return Log::Warning("Can not find character to play animation {0}", animation);
    role.current->PlayAnimationByName(animation);
}

void ChangeCharacter(MapData& stage, const Role& role, const std::string& name) {
    const auto isWanted = [wanted = Character::GetCharacterName(name)](const Ref<Character>& each) {
        return each && Character::GetCharacterName(each->object().name) == wanted;
    };
    const Ref<Character> earlier = role.current;
    if (!earlier || isWanted(earlier)) return;
    const auto found = std::ranges::find_if(role.others, isWanted);
    if (found == role.others.end()) return Log::Warning("Can not find character name {0}", name);
    const Ref<Character> next = *found;
    if (std::ranges::count(role.others, earlier) == 0) role.others.push_back(earlier);
    next->object().SetActive(true);
    next->SetAlpha(earlier->GetAlpha());
    earlier->object().SetActive(false);
    (stage.*role.take)(&next->object());
    Log::Info("Auto Change_Character: {0}", name);
}

void ShowLyric(const MapData& stage, const std::string& place, const std::string& line, std::string color) {
    const Object* named = place.empty() ? nullptr : stage.object().Find(place);
    auto text = named ? named->Get<TextAnimation>() : nullptr;
    if (!text) text = stage.object().GetInChildren<TextAnimation>(Search::IncludeInactive);
    if (!text) return Log::Warning("Can not find TextAnimation component InGameShowText");
    std::erase(color, '"');
    text->Play(color.empty() ? line : Format("<color=#{0}>{1}</color>", color, line));
}

}  // namespace

void ObeyChart(ZRB::NoteEventItem& item, GameController& play) {
    const std::string& first = item.mappingEventData1;
    const std::string& second = item.mappingEventData2;
    const bool isFlash = LowerCase(item.noteTag).find("flash") != std::string::npos;
    const bool isWanted = SettingController::IsShowNoteSplash() && SettingController::isFlashLightEnable();
    if (!isFlash || isWanted) item.onTrigger.Raise();

    switch (item.triggerType) {
        case NoteTriggerType::None:
            break;
        case NoteTriggerType::Add_Camera_Zoom:
        case NoteTriggerType::Add_Map_Zoom: {
            const float in = Number(first, 0.015f), out = Number(second, 0.03f);
            play.mainCamera->SetMapZoom(in - out / (out + 1), play.musicController->timePerBeat);
            break;
        }
        case NoteTriggerType::Set_Cam_Zoom:
            play.mainCamera->SetMapZoom(Number(first, 0) - 1, Number(second, play.musicController->timePerBeat));
            break;
        case NoteTriggerType::Play_Animation:
            PlayCharacterAnimation(FindRole(*play.mapData, second), first);
            break;
        case NoteTriggerType::Change_Character:
            ChangeCharacter(*play.mapData, FindRole(*play.mapData, first), second);
            break;
        case NoteTriggerType::Lyric:
            ShowLyric(*play.mapData, first, second, item.mappingEventData3);
            break;
        case NoteTriggerType::Screen_Shake:
            if (const auto& events = DataEventHandler::ins) {
                play.mainCamera->ScreenShake(first, second, events->isShakePostion, events->isShakeRotation,
                                             events->isShakeScale);
            }
            break;
        case NoteTriggerType::Change_Scroll_Speed:
            play.ChangeScrollSpeed(Number(first, 1), Number(second, 0));
            break;
    }
}

}  // namespace game
