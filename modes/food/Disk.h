#pragma once

#include <functional>

#include "battle/stage/Food.h"
#include "content/songs/Song.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

// A covered dish on the table. Below the cover is a song, and once that is sung, something to eat.
class Disk : public Component {
public:
    Ref<Object> diskUp;  // the cover
    Ref<SpriteRenderer> sprFood;

    Shared<Song> song;
    Shared<Food> food;
    std::function<void(Disk&)> onClick;

    bool isOpen() const { return !diskUp->IsActive(); }
    bool hasFood() const { return sprFood->object().IsActive(); }
    bool canOpen() const { return !isOpen() && !hasFood(); }

    void OnClick();
    void OpenAnim();  // the cover flies off
    void ShowFood();
    void Close();

    // --- On the table
    void ComeTo(const Object& place);  // to be sung
    void GoAway();                     // out of sight, while another one is
    void ComeBack();

protected:
    void OnCreate() override;

private:
    void Move(Vector3 position, Vector3 scale);

    Vector3 foodRestPosition;
    Vector3 tablePosition_, tableScale_;
};

}  // namespace game
