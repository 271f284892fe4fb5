#pragma once

#include "menus/looks/BaseObjectListController.h"

namespace game {

// Things of a kind that a derived class names.
class CustomObjectListController : public BaseObjectListController<CustomObjectCollection, CustomObjectResource> {
protected:
    Shared<CustomObjectCollection> GetCollection() override;
};

class HealthBarListController : public CustomObjectListController {
protected:
    Shared<CustomObjectCollection> GetCollection() override;
    Routine Animate(Ref<Object> preview) override;
};

// Splashes. They are shown on notes that are hit, as words are.
class TouchEffectListController : public BaseObjectListController<TouchEffectCollection, TouchEffectResource> {
protected:
    Shared<TouchEffectCollection> GetCollection() override;
    Routine Animate(Ref<Object> preview) override;
};

class ComboTextListController : public BaseObjectListController<ComboTextCollection, ComboTextResource> {
protected:
    Shared<ComboTextCollection> GetCollection() override;
    Routine Animate(Ref<Object> preview) override;
};

}  // namespace game
