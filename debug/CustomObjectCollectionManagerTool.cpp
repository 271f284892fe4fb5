#include "debug/CustomObjectCollectionManagerTool.h"

#include <filesystem>

#include "battle/hud/HealthBar.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "ui/ShowAnimation.h"

namespace game {

void CustomObjectCollectionManagerTool::MakeListHealthBarAvatar() {
    if (!Application::IsInDevelopment()) {
        Log::Warning("Avatars are made only with \"application.development true\" in services.txt");
        return;
    }
    const std::filesystem::path kind = std::filesystem::path(Resources::Folder()) / "healthbars";
    for (const char* folder : {"items", "prefabs", "avatars"}) std::filesystem::create_directories(kind / folder);
    StartRoutine(MakeAvatars(kind / "avatars"));
}

Routine CustomObjectCollectionManagerTool::MakeAvatars(std::string folder) {
    hudContainer->SetActive(false);
    co_yield Seconds(0.5f);
    for (const auto& item : listHealthBars->Collection()) {
        if (!Files::IsPlainName(item->id)) {
            Log::Error("\"{0}\" can't be the name of a file", item->id);
            continue;
        }
        Log::Info("Start make avatar for object :: {0}", item->id);
        Routine load = item->LoadModel(*this);
        while (load.Advance()) {
            const auto* loaded = load.Current<LoadedObjectResult>();
            const auto bar = loaded ? std::dynamic_pointer_cast<Template>(loaded->Object) : nullptr;
            if (!bar) {
                co_yield load.Current();
                continue;
            }
            co_yield MakeAvatar(bar, folder + "/" + item->id + ".png");
            Log::Info("Make avatar for {0} COMPLETED!", item->id);
            co_yield Seconds(0.5f);
        }
    }
    hudContainer->SetActive(true);
}

Routine CustomObjectCollectionManagerTool::MakeAvatar(Shared<Template> bar, std::string file) {
    Object& place = Object::Create("Bar", &object());
    place.SetActive(false);  // until the copy has lost its entrance, which would begin by hiding it
    Object& copy = Instantiate(bar->Root(), &place);
    if (auto entrance = copy.Get<ShowAnimation>()) entrance->DestroyNow();
    copy.scale = {1, 1, 1};
    copy.SetLocalPosition({0, 0, 0});
    place.SetActive(true);
    if (auto healthBar = copy.Get<HealthBar>()) healthBar->Init();
    co_yield Seconds(0.5f);
    co_yield Capture(copy, file, 900, 340);
    co_yield Seconds(1);
    place.DestroyNow();
}

Routine CustomObjectCollectionManagerTool::Capture(Ref<Object> target, std::string savePath, int w, int h) {
    const Vector3 middle = target->WorldPosition();
    co_yield EndOfFrame{};
    const Rect area{middle.x - static_cast<float>(w / 2), middle.y - static_cast<float>(h / 2), static_cast<float>(w),
                    static_cast<float>(h)};
    Files::Write(savePath, Picture::Capture(area).EncodePng());
}

DESCRIBE(CustomObjectCollectionManagerTool,
         BASE(Component) FIELDS(listHealthBars, hudContainer) HANDLERS(MakeListHealthBarAvatar))

}  // namespace game
