#pragma once

#include "content/cosmetics/CustomObjectCollections.h"
#include "core/text/TextTranslator.h"
#include "engine/storage/Resources.h"
#include "menus/looks/CharacterSelect.h"

namespace game {

// A list of things that change the look of the battle. Each kind derives from it, and tells its collection.
template <class Collection, class Resource>
class BaseObjectListController : public CharacterSelect {
public:
    Shared<Template> characterResourcePrefab;  // a cell
    Shared<Collection> collection;             // what the cells show

    void ClearCollection() { Resources::ReleaseUnused(); }  // frees what was loaded for previews

protected:
    virtual Shared<Collection> GetCollection() = 0;

    Routine Initialize() override {
        ClearCells();
        collection = GetCollection();
        const IObjectCollection<Shared<Resource>>& things = *collection;
        for (const Shared<Resource>& thing : things.Collection()) AddCell(*characterResourcePrefab).Show(thing);
        co_yield CharacterSelect::Initialize();
    }
    std::string EventOnlyText() const override { return Translated("This item is received from event only!"); }
    Routine LoadPreview(Ref<CharacterSelectCell> cell) override { return LoadRecord(cell); }
};

}  // namespace game
