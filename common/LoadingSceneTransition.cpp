#include "common/LoadingSceneTransition.h"

#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"

namespace game {
namespace {

struct AssetLoadItem {
    std::string assetName;
    Ref<Bundle> bundle;  // absent for a single picture
};

std::string StreamingPath(std::string_view name) { return Files::Path(Resources::Folder() + "/streaming", name); }

}  // namespace

void LoadingSceneTransition::OnStart() { StartRoutine(Load()); }

Routine LoadingSceneTransition::Load() {
    ShowStep("Loading AssetBundles");
    if (usingAssetPacks) co_return;

    const std::vector<std::string> packs = gameAssetManager->GetAssetBundleNameList();
    for (std::size_t i = 0; i < packs.size(); ++i) {
        const Ref<Bundle> bundle = Bundle::Open(StreamingPath(packs[i]));
        if (!bundle) {
            ShowStep("Error loading assets");
            progressBar->SetPercentComplete(0);
            co_return;
        }
        gameAssetManager->AddAssetBundle(bundle->Name(), bundle);
        ShowProgress(i + 1, packs.size());
        co_yield NextFrame{};
    }

    ShowStep("Loading assets");
    co_yield LoadAssets();

    progressBar->SetPercentComplete(1);  // also when there was nothing to load
    ShowStep("Loading complete");
    LoadNextScene();
}

void LoadingSceneTransition::LoadNextScene() { Scenes::Load(sceneToLoad); }

Routine LoadingSceneTransition::LoadAssets() {
    std::vector<AssetLoadItem> items;
    for (const std::string& name : gameAssetManager->discreteAssetNameList) items.push_back({name});
    for (const auto& [file, bundle] : gameAssetManager->AssetBundles()) {
        for (const std::string& name : bundle->AssetNames()) items.push_back({name, bundle});
    }
    for (std::size_t i = 0; i < items.size(); ++i) {
        const AssetLoadItem& item = items[i];
        if (item.bundle) {
            const auto sprite = item.bundle->LoadInBackground<Sprite>(item.assetName);
            co_yield sprite;
            gameAssetManager->AddSpriteAsset(item.assetName, sprite->Result());
        } else {
            LoadDiscrete(item.assetName);
            co_yield NextFrame{};
        }
        ShowProgress(i + 1, items.size());
    }
}

void LoadingSceneTransition::LoadDiscrete(const std::string& name) try {
    const auto sprite = GameAssetManager::GenerateSpriteFromRawImage(Files::ReadBytes(StreamingPath(name)));
    if (!sprite) throw std::runtime_error(name + ": this is no PNG or JPEG picture");
    gameAssetManager->AddSpriteAsset(name, sprite);
} catch (const std::exception& error) {
    Log::Exception("A picture can't be loaded", error);  // the game starts without it
}

void LoadingSceneTransition::ShowStep(std::string_view text) { headerText->text = Translated(text); }

void LoadingSceneTransition::ShowProgress(std::size_t loaded, std::size_t total) {
    progressBar->SetPercentComplete(static_cast<float>(loaded) / static_cast<float>(total));
}

DESCRIBE(LoadingSceneTransition, BASE(Component) FIELDS(usingAssetPacks, sceneToLoad, loadingUICanvas, headerText,
                                                        progressBar, gameAssetManager) HANDLERS(LoadNextScene))

}  // namespace game
