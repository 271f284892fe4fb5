/*
 * Chooses the source of a character's model. A cloud address decides alone; without one, the pack
 * and then the built-in template are added as sources. IsDownloaded splits the cases in the same
 * way, so a change to one of them belongs in the other too. The voice setting is kept apart from
 * the record, in the preferences, under a key made from the id.
 */
#include "content/characters/CharacterResource.h"

#include "content/characters/ISinger.h"
#include "content/loading/AssetBundleFileSource.h"
#include "content/loading/CloudBundleLoader.h"
#include "content/loading/ObjectLoader.h"
#include "content/loading/ResourcesSource.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"

namespace game {

Shared<Sprite> CharacterResource::Icon() const {
    // The record's own sprite wins. With neither sprite nor renderer, the empty iconSprite is
    // returned, so the renderer is never read when it is null.
    return iconSprite || !iconRenderer ? iconSprite : iconRenderer->sprite;
}

Routine CharacterResource::LoadModel(Component& host) { return LoadModel(host, ObjectKind::Of<ISinger>()); }

Routine CharacterResource::LoadModel(Component& host, ObjectKind kind) const {
    // There is no falling back from here to the pack or the template.
    if (!cloudAssetUrl.empty()) return CloudBundleLoader(cloudAssetUrl, Id()).Load(kind);
    return ObjectLoader::Create(host)
        .Add<AssetBundleFileSource>(assetBundleFilePath, Id())
        .Add<ResourcesSource>(TemplatePath())
        .Load(kind);
}

bool CharacterResource::IsDownloaded() const {
    if (!cloudAssetUrl.empty()) return CloudBundleLoader(cloudAssetUrl, Id()).IsAvailable();
    return AssetBundleFileSource::IsPackDownloaded(assetBundleFilePath, Id()) ||
           Resources::Exists<Template>(TemplatePath());
}

// Records are downloaded, too: one that leads out of its folder names nothing.
std::string CharacterResource::TemplatePath() const {
    // The id "juno" in the folder "chars" gives "chars/juno"; an id that isn't a plain name gives
    // an empty path.
    return Files::IsPlainName(Id()) && ResourcesSource::IsSafeFolder(prefabFolder) ? prefabFolder + "/" + Id()
                                                                                   : std::string();
}

// The 1 makes the voice count as on until a choice is stored.
bool CharacterResource::IsVoiceEnabled() const { return Preferences::GetInt("CharacterVoice" + Id(), 1) > 0; }
void CharacterResource::SetIsVoiceEnabled(bool enabled) { Preferences::SetInt("CharacterVoice" + Id(), enabled); }

// Fails at its first step, without a wait before it.
Routine EmptyCharacterResource::LoadModel(Component&) { co_yield LoadFailedResult{}; }

DESCRIBE(CharacterResource,
         BASE(Asset) FIELDS(id, iconRenderer, iconSprite, assetBundleFilePath, cloudAssetUrl, prefabFolder,
                            canUnlockByAds, eventId, displayName, description, coin, cloudAssetItems))

}  // namespace game
