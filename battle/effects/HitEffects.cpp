#include "battle/effects/HitEffects.h"

#include "battle/GameController.h"
#include "battle/effects/TouchEffect.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "core/settings/SettingController.h"

namespace game {

// --- Texts

void HitEffects::FollowStage() {
    Ref<TextScoreBonusEffect>& ofStage = play_.mapData->textScoreBonusEffect;
    if (!ofStage) ofStage = play_.defaultTextScoreBonusEffect;
    const Object& text = ofStage->object();
    textEffectPosition_ = text.WorldPosition();
    if (play_.background && text.IsBelow(*play_.background)) textEffectPosition_ -= play_.background->WorldPosition();
    textEffectScale_ = text.scale;
}

void HitEffects::PlaceText(Object& text) const {
    text.SetWorldPosition(textEffectPosition_ + play_.scoreTextOffset);
    text.scale = textEffectScale_;
}

void HitEffects::FillTexts() {
    const int atOnce = play_.musicController->GetMaxNoteByTag("", MusicController::NoteLength::Any, 1);
    const Ref<Object> text = play_.mapData->textScoreBonusEffect->object();
    play_.StartRoutine(textTouchEffPool.PreCachedCor(text, play_.object(), atOnce));
}

void HitEffects::ChangeTexts() {
    FollowStage();
    textTouchEffPool.destroyAll();
    FillTexts();
}

void HitEffects::ShowText(BonusTextState judgement, const std::string& text) {
    auto* effect = TakeScoreText();
    if (effect) effect->PlayEffectByState(judgement, FormatValue(play_.combo).Text(), text, ++textEffectOrder);
}

TextScoreBonusEffect* HitEffects::TakeScoreText() {
    Object* text = textTouchEffPool.getInCache();
    return text ? text->Get<TextScoreBonusEffect>() : nullptr;
}

// --- Splashes

const Shared<Template>& HitEffects::OrThatOfStage(const Shared<Template>& effect) const {
    const Shared<Template>& ofStage = play_.mapData->tapEffect;
    return effect ? effect : ofStage ? ofStage : play_.touchEffectPrefab;
}

void HitEffects::addTouchEffect(const BoxBase& note, Vector3 position, int lane, const Shared<Template>& effect) {
    if (!SettingController::IsShowNoteSplash()) return;
    const Shared<Template>& shown = OrThatOfStage(effect);
    const auto model = shown ? shown->Root().Get<TouchEffect>() : nullptr;
    if (!model) return;
    ObjectCache& pool = touchEffectPoolHash[model->id];
    if (pool.cachedObjects.empty() && pool.usingObjects.empty()) pool.createInCache(shown->Root(), &play_.object());
    Object& copy = *pool.getInCache();
    copy.position = position;
    auto& splash = *copy.Get<TouchEffect>();
    splash.SetEffectDirection(play_.GetTouchEffectDirection(note));
    splash.Play(lane);
    pool.backToCacheAfter(copy, splash.time);
}

void HitEffects::FillSplashes(const Shared<Template>& effect, std::string_view tag) {
    const Shared<Template>& shown = OrThatOfStage(effect);
    const auto splash = shown ? shown->Root().Get<TouchEffect>() : nullptr;
    if (!splash || !SettingController::IsShowNoteSplash()) return;
    const int atOnce = play_.musicController->GetMaxNoteByTag(tag, MusicController::NoteLength::Any, splash->time);
    play_.StartRoutine(touchEffectPoolHash[splash->id].PreCachedCor(shown->Root(), play_.object(), atOnce));
}

}  // namespace game
