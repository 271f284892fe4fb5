#pragma once

#include <string>

#include "core/Game.h"
#include "engine/interface/RawImage.h"

namespace game {

// Shows a picture from the web, and hides its object when there is none.
class ImageLoader : public Component {
public:
    Ref<RawImage> rawImage;

    // Fetches the picture, also when it is still there from an earlier call. Of several calls, the last one counts.
    void LoadFromUrlWithoutCache(std::string url);

private:
    Routine DownloadImageRoutine(std::string url);

    Routine download_;
};

}  // namespace game
