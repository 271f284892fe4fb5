#pragma once

#include <string>
#include <vector>

#include "content/loading/CloudAsset.h"
#include "content/loading/ObjectSource.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

// A character that the player can choose: its name, its icon, and where the character itself is found. The next one is
// a line like this in the collection of each of its roles:
//
//     <CharacterResource id="juno" iconSprite="characters/juno/icon" displayName="Juno" coin="180"/>
//
// The character is then the template "chars/juno", with an ISinger on its root.
class CharacterResource : public Asset, public ICloudAsset {
public:
    std::string id;
    Ref<SpriteRenderer> iconRenderer;  // shows the icon, when there is no sprite
    Shared<Sprite> iconSprite;
    std::string assetBundleFilePath;  // in a pack of the store, which is named by the id
    std::string cloudAssetUrl;        // on a server
    std::string prefabFolder = "chars";
    bool canUnlockByAds = true;            // or with coins; others come from events only
    std::string eventId;                   // the scene of that event, if the player can go there
    std::string displayName, description;  // in English; without them, those of the list's cells hold
    int coin = -1;                         // what it costs, 0 for adverts only; below, its list has a rule for it
    std::vector<CloudAssetItem> cloudAssetItems;

    std::string Id() const override { return id; }
    const std::string& CloudAssetUrl() const override { return cloudAssetUrl; }
    const std::vector<CloudAssetItem>& CloudAssetItems() const override { return cloudAssetItems; }
    bool CanUnlockByAds() const { return canUnlockByAds; }
    bool IsBundled() const { return !assetBundleFilePath.empty(); }
    Shared<Sprite> Icon() const;  // may be nothing

    // Yields waits, and at the end one LoadedObjectResult with an ISinger, or one LoadFailedResult. The routine doesn't
    // need this record any more.
    virtual Routine LoadModel(Component& host);
    virtual bool IsDownloaded() const;  // or comes with the game

    bool IsVoiceEnabled() const;  // the player's choice for this character
    void SetIsVoiceEnabled(bool enabled);

protected:
    Routine LoadModel(Component& host, ObjectKind kind) const;  // for records of other things than characters

private:
    std::string TemplatePath() const;
};

// Stands where a character is missing: it never loads.
class EmptyCharacterResource : public CharacterResource {
public:
    static Shared<EmptyCharacterResource> Default() { return std::make_shared<EmptyCharacterResource>(); }
    Routine LoadModel(Component& host) override;
};

}  // namespace game
