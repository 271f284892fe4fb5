/*
 * Shows how good a hit was for one second, then hides everything and gives the object back to its
 * pool. Both ways of playing go through Begin, which sets the parts and restarts the clock; from
 * then on OnFrame adds to elapsed_ and Show works out the look from that time alone. Rest undoes
 * what Show has changed in the moving parts. A set rating_ means that an effect is running, and
 * OnFrame does nothing without it.
 */
#include "battle/hud/TextScoreBonusEffect.h"

#include <algorithm>

#include "core/settings/SettingController.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"
#include "engine/time/Time.h"
#include "engine/tween/Ease.h"

namespace game {
namespace {

// Has to cover the latest fade in Show: 0.5 + 0.5 and 0.6 + 0.4 both end at exactly 1.
constexpr float duration = 1;
constexpr int previewOrder = 200;

// How much is done of a change that begins after `start` seconds.
float Done(float elapsed, float start, float seconds) {
    // The clamp holds the share at 0 before the start and at 1 after the end, so Show may ask at
    // any time. With a start of 0.5 and 0.5 seconds, an elapsed 0.75 eases a share of 0.5.
    return Eased(usualEase, std::clamp((elapsed - start) / seconds, 0.0f, 1.0f));
}

}  // namespace

void TextScoreBonusEffect::PlayEffectByState(BonusTextState state, const std::string& combo, const std::string& text,
                                             int sortingOrder) {
    switch (state) {
        case BonusTextState::PERFECT:
            return PlayTextEffect(*gTextPerfect, combo, text, colorEffectPerfect, sortingOrder);
        case BonusTextState::GOOD:
            return PlayTextEffect(*gTextGood, combo, text, colorEffectGood, sortingOrder);
        case BonusTextState::COOL:
            return PlayTextEffect(*gTextCool, combo, text, colorEffectCool, sortingOrder);
        case BonusTextState::BAD:
            return PlayTextEffect(*gTextBad, combo, text, colorEffectBad, sortingOrder);
    }
}

void TextScoreBonusEffect::PlayTextEffect(Object& rating, const std::string& combo, const std::string& text,
                                          Color color, int sortingOrder) {
    // Without a container the text is dropped and the combo takes its place, as in "x12". The
    // colour matters on this path alone.
    if (!container) return PlayTextEffect(rating, "x" + combo, color, sortingOrder);
    Begin(rating, text, sortingOrder);
    HideOlder();
    container->SetActive(true);
    ratingContainer->SetActive(SettingController::IsShowRatingStatus());
    comboContainer->SetActive(SettingController::IsShowComboStatus());
    mainText->object().SetActive(SettingController::IsShowHUD());
    ShowCombo(combo, sortingOrder);
    // Must come after Begin: that may call Rest, which brings the parts back to their resting
    // heights and empties risers_.
    Rise(*rating.Get<Drawable>(), 0.5f);
    for (const auto& place : numSprites) Rise(*place, 0.2f);
    Show();
}

void TextScoreBonusEffect::PlayTextEffect(Object& rating, const std::string& text, Color color, int sortingOrder) {
    Begin(rating, text, sortingOrder);
    // Set before Show, which then replaces the alpha of this colour.
    mainText->color = color;
    Show();
}

// Leaves rating_ alone, so OnFrame neither moves nor ends what is shown here. It needs a
// container.
void TextScoreBonusEffect::Preview() {
    container->SetActive(true);
    ShowRating(*gTextPerfect, previewOrder);
    ShowCombo(numSprites.size() > 3 ? "0123" : "012", previewOrder);
}

void TextScoreBonusEffect::Begin(Object& rating, const std::string& text, int sortingOrder) {
    // Started again halfway, it is first put back; otherwise a height in mid-rise would be
    // recorded as the resting one.
    if (rating_) Rest();
    rating_ = rating;
    elapsed_ = 0;
    ShowRating(rating, sortingOrder);
    mainText->text = text;
    mainText->object().scale = {0.5f, 0.5f, 0};
}

// Hits follow one another so fast that several texts at one place could not be read.
void TextScoreBonusEffect::HideOlder() {
    if (!pool) return;
    for (const auto& other : pool->usingObjects) {
        if (!other || other == &object() || other->WorldPosition() != object().WorldPosition()) continue;
        other->Get<TextScoreBonusEffect>()->container->SetActive(false);
    }
}

void TextScoreBonusEffect::ShowRating(Object& rating, int sortingOrder) {
    for (const auto& each : {gTextPerfect, gTextGood, gTextCool, gTextBad}) each->SetActive(each == &rating);
    rating.Get<Drawable>()->sortingOrder = sortingOrder;
}

void TextScoreBonusEffect::ShowCombo(std::string combo, int sortingOrder) {
    if (combo == "0") combo.clear();
    // Pads to three digits, so "7" becomes "007", while "0" was emptied above and switches all
    // places off.
    if (!combo.empty() && combo.size() < 3) combo.insert(0, 3 - combo.size(), '0');
    for (std::size_t i = 0; i < numSprites.size(); ++i) {
        SpriteRenderer& place = *numSprites[i];
        place.object().SetActive(i < combo.size());
        if (i >= combo.size()) continue;
        // The character is turned into an index, '7' into 7, so the combo may hold nothing but
        // digits.
        place.sprite = numSpritesSource[combo[i] - '0'];
        place.sortingOrder = sortingOrder;
    }
}

void TextScoreBonusEffect::Rise(Drawable& part, float seconds) {
    risers_.push_back({part, part.object().position.y, seconds});
}

void TextScoreBonusEffect::Show() {
    if (!container) {
        const float scale = Lerp(0.5f, 1.0f, Done(elapsed_, 0, 0.1f));
        mainText->object().scale = {scale, scale, 1};
        mainText->color.a = 1 - Done(elapsed_, 0.6f, 0.4f);
        return;
    }
    const float opacity = 1 - Done(elapsed_, 0.5f, 0.5f);
    for (const auto& [part, height, seconds] : risers_) {
        // Counted from the resting height and not from the last frame, so frame rate makes no
        // difference. A part climbs 0.3, sinks 0.1 between 0.5 and 0.8 seconds, and ends 0.2 above
        // its rest.
        part->object().position.y = height + 0.3f * Done(elapsed_, 0, seconds) - 0.1f * Done(elapsed_, 0.5f, 0.3f);
        part->color.a = opacity;
    }
    mainText->color.a = opacity;
}

void TextScoreBonusEffect::Rest() {
    for (const auto& [part, height, seconds] : risers_) {
        part->object().position.y = height;
        part->color.a = 1;
    }
    risers_.clear();
    mainText->color.a = 1;
    (container ? container : rating_)->SetActive(false);
    // Cleared last, because without a container the step before still needs it to know what to
    // hide.
    rating_ = nullptr;
}

void TextScoreBonusEffect::OnCreate() {
    // A template that lists three places may have a fourth digit as the next child of the same
    // parent; it is adopted here, so that four digits fit.
    if (numSprites.size() != 3) return;
    const auto places = numSprites[0]->object().Parent()->Children();
    if (places.size() <= 3) return;
    if (auto fourth = places[3]->Get<SpriteRenderer>()) numSprites.push_back(fourth);
}

void TextScoreBonusEffect::OnFrame() {
    if (!rating_) return;
    elapsed_ += Time::Delta();
    if (elapsed_ < duration) return Show();
    Rest();
    if (pool) pool->backToCache(object());
}

DESCRIBE(TextScoreBonusEffect,
         BASE(Component)
             FIELDS(container, ratingContainer, comboContainer, gTextPerfect, gTextGood, gTextCool, gTextBad, mainText,
                    numSprites, numSpritesSource, colorEffectPerfect, colorEffectGood, colorEffectCool, colorEffectBad))

}  // namespace game
