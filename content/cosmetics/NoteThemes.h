#pragma once

#include <string>
#include <vector>

#include "content/cosmetics/CustomObjectCollections.h"
#include "engine/draw/Sprite.h"

namespace game {

// How notes look: on the root of the template of a theme.
class NoteThemeData : public Component {
public:
    Shared<Template> tapArea, shortNote, longNote;

    bool IsWhole() const { return tapArea && shortNote && longNote; }  // others can't be used
};

struct SpriteListData {
    std::vector<Shared<Sprite>> sprites;
};

// Lets the notes of a theme move: beside their BoxBase, a flip-book for each lane. A part of a note with an
// ImageAnimate plays them in place of its picture.
class NoteSpriteList : public Component {
public:
    std::vector<SpriteListData> iconSpriteList, iconSpriteListOpponent;
    std::vector<SpriteListData> lineSpriteList, lineSpriteListOpponent;
    std::vector<SpriteListData> lineEndSpriteList, lineEndSpriteListOpponent;
};

// A theme that the player can choose.
class NoteThemeDataResource : public CustomObjectResource {
public:
    NoteThemeDataResource() { prefabFolder = "notes"; }
    Routine LoadModel(Component& host) override;  // with a NoteThemeData
};

class ListNoteResourceCollection : public Asset, public ICloudAsset, public IObjectCollection<NoteThemeDataResource> {
public:
    std::vector<NoteThemeDataResource> listNotesThemeData;
    std::string cloudAssetUrl;  // of a newer list
    std::vector<CloudAssetItem> cloudAssetItems;

    const std::vector<NoteThemeDataResource>& Collection() const override { return listNotesThemeData; }
    std::string Id() const override { return "ListNoteResourceCollection"; }
    const std::string& CloudAssetUrl() const override { return cloudAssetUrl; }
    const std::vector<CloudAssetItem>& CloudAssetItems() const override { return cloudAssetItems; }
};

}  // namespace game
