#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/interface/Image.h"

namespace game {

struct ImageAnimateData {
    std::string name;
    std::vector<Shared<Sprite>> spriteList;
};

// A flip-book on the Image or the SpriteRenderer beside it. The first picture stays twice as long as the others.
class ImageAnimate : public Component {
public:
    std::vector<Shared<Sprite>> spriteList;
    std::vector<ImageAnimateData> dataList;  // further lists, by name
    float timeChange = 0;                    // seconds for each picture; 0 stands still
    bool isLoop = true;
    bool autoPlay = true;
    bool isFlashing = false;  // stands still for players who have switched flashing lights off

    void Play();
    void Play(std::string_view name);                                   // spriteList when there is none of that name
    void UpdateSpriteList(const std::vector<Shared<Sprite>>& sprites);  // plays these from now on
    void UpdateSprite(int index);
    void Stop();  // on the last picture

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void PlayFrames(const std::vector<Shared<Sprite>>& sprites);

    Ref<Image> image_;
    Ref<SpriteRenderer> spriteRenderer_;
    std::vector<Shared<Sprite>> frames_;
    int frameIndex_ = 0;  // of the next one; counts on while it loops
    float timer_ = 0;     // seconds since the last change
    bool isPlaying_ = false;
};

}  // namespace game
