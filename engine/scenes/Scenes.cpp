#include "engine/scenes/Scenes.h"

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/TreeBuilder.h"
#include "engine/scenes/TreeReader.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "engine/time/TimeLimit.h"
#include "engine/time/Workers.h"

namespace engine {
namespace {

constexpr float heldProgress = 0.9f;

std::unique_ptr<Object> active, persistent;
std::string activeName, requested;
Shared<SceneLoad> background;

std::string FileOf(std::string_view scene) { return Resources::Folder() + "/scenes/" + std::string(scene) + ".xml"; }

std::unique_ptr<Object> NewRoot() {
    auto root = TreeBuilder::New("");
    TreeBuilder::MakeSceneRoot(*root);
    return root;
}

// Leaves an empty scene, for objects that the last handlers of the old one may still make.
void CloseActive() {
    const auto closing = std::exchange(active, NewRoot());
    Lifecycle::DestroyNow(*closing);
    Lifecycle::DestroyDue();
}

}  // namespace

Event<std::string> Scenes::onLoaded;
Event<std::string> Scenes::onUnloaded;

bool Scenes::Exists(std::string_view name) {
    return !name.empty() && name.find_first_of("/\\") == std::string_view::npos &&
           std::filesystem::exists(FileOf(name));
}

void Scenes::Load(std::string_view name) {
    if (Exists(name)) {
        requested = name;
    } else {
        Log::Error("There is no scene \"{0}\"", name);
    }
}

Shared<SceneLoad> Scenes::LoadInBackground(std::string_view name) {
    if (background && background->scene_ == name) {
        background->activate = true;
        return background;
    }
    auto load = std::make_shared<SceneLoad>();
    load->scene_ = name;
    if (!Exists(name)) {
        Log::Error("There is no scene \"{0}\"", name);
        load->done_ = true;
        return load;
    }
    try {
        load->reader_ = std::make_shared<TreeReader>(std::make_shared<XmlFile>(FileOf(name)));
    } catch (const std::exception& error) {
        Log::Exception("A scene can't be loaded", error);
        load->done_ = true;
        return load;
    }
    Drop(background);
    background = load;
    return load;
}

void Scenes::Drop(Shared<SceneLoad>& load) {
    if (!load) return;
    Log::Warning("The load of the scene \"{0}\" is given up for another one", load->scene_);
    load->reader_ = nullptr;
    load->done_ = true;
    load = nullptr;
}

const std::string& Scenes::ActiveName() { return activeName; }

Found<Object> Scenes::FindObject(std::string_view path) {
    for (Object* root : Roots()) {
        if (Object* found = root->Find(path, Search::Active)) return found;
    }
    return nullptr;
}

Object& Scenes::ActiveRoot() { return *active; }
Object& Scenes::PersistentRoot() { return *persistent; }
std::array<Object*, 2> Scenes::Roots() { return {persistent.get(), active.get()}; }

void Scenes::Open() {
    persistent = NewRoot();
    active = NewRoot();
}

void Scenes::Close() {
    CloseActive();
    Lifecycle::DestroyNow(*persistent);
    Lifecycle::DestroyNow(*active);
    Lifecycle::DestroyDue();
    active = nullptr;
    persistent = nullptr;
    activeName.clear();
    background = nullptr;
    requested.clear();  // a last handler may have asked for a scene
    onLoaded.RemoveAllAdded();
    onUnloaded.RemoveAllAdded();
}

void Scenes::SwitchWhenDue() {
    if (!requested.empty()) {
        const std::string name = std::exchange(requested, {});
        try {
            TreeReader reader(std::make_shared<XmlFile>(FileOf(name)));
            while (reader.ReadMore()) {
            }
            Drop(background);
            Switch(name, reader.Take());
        } catch (const std::exception& error) {
            Log::Exception("A scene can't be loaded", error);
        }
        return;
    }
    if (!background) return;
    const TimeLimit limit(AssetLoad::secondsPerFrame);
    bool more = true;
    while (more && !limit.IsReached()) more = background->reader_->ReadMore();
    background->progress_ = background->reader_->Progress() * heldProgress;
    if (more || !background->activate || Workers::AreBusy()) return;
    const auto load = std::exchange(background, nullptr);
    load->progress_ = 1;
    Switch(load->scene_, load->reader_->Take());
    load->reader_ = nullptr;
    load->done_ = true;
}

void Scenes::Switch(std::string_view name, std::unique_ptr<Object> root) {
    const std::string left = std::exchange(activeName, std::string(name));
    CloseActive();
    if (!left.empty()) onUnloaded.Raise(left);
    Preferences::Save();  // what was reached in the old scene; nobody sees the moment that it takes
    Lifecycle::DestroyNow(*active);
    Lifecycle::DestroyDue();
    active = std::move(root);
    Resources::ReleaseUnused();
    Time::SceneLoaded();
    TreeBuilder::MakeSceneRoot(*active);
    onLoaded.Raise(activeName);
    Lifecycle::DestroyDue();  // what removes itself at its creation never starts
}

}  // namespace engine
