#include "menus/looks/CustomObjectLists.h"

#include <stdexcept>

#include "battle/effects/TouchEffect.h"
#include "battle/hud/HealthBar.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "menus/looks/NotesPreview.h"

namespace game {

Shared<CustomObjectCollection> CustomObjectListController::GetCollection() {
    throw std::logic_error("A list of things needs a class that names their collection");
}

// --- Health bars

Shared<CustomObjectCollection> HealthBarListController::GetCollection() {
    return SelectedHealthBarResource::Instance().healthBarCollection;
}

Routine HealthBarListController::Animate(Ref<Object> preview) {
    while (auto bar = preview ? preview->Get<HealthBar>() : nullptr) {
        co_yield Seconds(0.8f);
        bar->SetPlayerHealth(bar->MAX_HEALTH * Random::Range(0.15f, 0.95f));
    }
}

// --- Splashes

Shared<TouchEffectCollection> TouchEffectListController::GetCollection() {
    return SelectedTouchEffectResource::Instance().touchEffectCollection;
}

Routine TouchEffectListController::Animate(Ref<Object> preview) {
    auto& notes = Object::Create("Notes", tCharacterShow.Get()).Add<NotesPreview>();
    notes.onHit = [preview](int lane, Vector3 place) {
        preview->SetWorldPosition(place);
        preview->Get<TouchEffect>()->Play(lane);
    };
    co_yield notes.ShowInUse();
}

// --- Words

Shared<ComboTextCollection> ComboTextListController::GetCollection() {
    return SelectedComboTextResource::Instance().comboTextCollection;
}

Routine ComboTextListController::Animate(Ref<Object> preview) {
    // Here they matter more than the notes, which hide them in play.
    for (auto* part : preview->GetAllInChildren<Drawable>(Search::IncludeInactive)) part->sortingLayer = 2;
    preview->Get<TextScoreBonusEffect>()->Preview();
    auto& notes = Object::Create("Notes", tCharacterShow.Get()).Add<NotesPreview>();
    notes.onHit = [preview, combo = 0](int, Vector3) mutable {
        using enum BonusTextState;
        constexpr std::array states{PERFECT, PERFECT, GOOD, PERFECT, COOL, PERFECT, PERFECT, BAD};
        const BonusTextState state = states[static_cast<std::size_t>(combo) % states.size()];
        preview->Get<TextScoreBonusEffect>()->PlayEffectByState(state, std::to_string(++combo), "", 0);
    };
    co_yield notes.ShowInUse();
}

DESCRIBE(CustomObjectListController, BASE(CharacterSelect) FIELDS(characterResourcePrefab) HANDLERS(ClearCollection))
DESCRIBE(HealthBarListController, BASE(CustomObjectListController))
DESCRIBE(TouchEffectListController, BASE(CharacterSelect) FIELDS(characterResourcePrefab) HANDLERS(ClearCollection))
DESCRIBE(ComboTextListController, BASE(CharacterSelect) FIELDS(characterResourcePrefab) HANDLERS(ClearCollection))

}  // namespace game
