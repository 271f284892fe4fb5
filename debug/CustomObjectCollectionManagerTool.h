#pragma once

#include <string>

#include "content/cosmetics/CustomObjectCollections.h"

namespace game {

// Takes pictures of health bars, which lists can show as their icons. For makers: ./run --scene HealthBarAvatars
class CustomObjectCollectionManagerTool : public Component {
public:
    Shared<CustomObjectCollection> listHealthBars;
    Ref<Object> hudContainer;  // of the tool itself: hidden meanwhile

    void MakeListHealthBarAvatar();  // in assets/healthbars/avatars, in place of older ones; only in development

private:
    Routine MakeAvatars(std::string folder);
    Routine MakeAvatar(Shared<Template> bar, std::string file);
    static Routine Capture(Ref<Object> target, std::string savePath, int w, int h);  // what is around its pivot
};

}  // namespace game
