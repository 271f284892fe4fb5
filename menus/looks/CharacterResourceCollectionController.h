#pragma once

#include "content/characters/CharacterResourceCollection.h"
#include "menus/looks/CharacterSelect.h"

namespace game {

// The characters of one role, which the name of its object tells: "ListIconCharacter", "ListIconGF" or "ListIconOP".
class CharacterResourceCollectionController : public CharacterSelect {
public:
    Shared<Template> characterResourcePrefab;  // a cell
    std::string collectionResourcePath;        // such as "characters/collections/boyfriends"

    Shared<CharacterResourceCollection> currentCollection;  // what the cells show

    bool IsBoyfriendList() const { return object().name == "ListIconCharacter"; }
    bool IsGirlfriendList() const { return object().name == "ListIconGF"; }
    bool IsOpponentList() const { return object().name == "ListIconOP"; }

    void ClearCollection();  // frees what was loaded for previews

protected:
    Routine Initialize() override;
    std::string EventOnlyText() const override;
    Routine LoadPreview(Ref<CharacterSelectCell> cell) override { return LoadRecord(cell); }
    void OnPreviewCreated(Object& preview) override;
    void UseCell(CharacterSelectCell& cell) override;
    void UnlockSelected() override;

private:
    static int PriceOf(const CharacterResource& character, int position);  // without one of its own
};

}  // namespace game
