#include "modes/food/Disk.h"

#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "media/AudioManager2.h"

namespace game {

void Disk::OnCreate() {
    tablePosition_ = object().position;
    tableScale_ = object().scale;
}

void Disk::OnClick() {
    if (onClick) onClick(*this);
}

void Disk::OpenAnim() {
    constexpr float seconds = 0.5f;
    Object& flying = Instantiate(*diskUp, &object());
    diskUp->SetActive(false);
    MoveTo(flying, flying.position + Vector3(1.6f, 6, 0), seconds).Eased(Ease::Out);
    TurnTo(flying, {0, 0, -200}, seconds);
    flying.Destroy(seconds);
    AudioManager2::Instance().PlaySFX("confirmMenu");
}

void Disk::ShowFood() {
    sprFood->sprite = food->foodImage;
    sprFood->object().SetActive(true);
    foodRestPosition = sprFood->object().position;
}

void Disk::Close() {
    diskUp->SetActive(true);
    sprFood->object().SetActive(false);
    sprFood->object().position = foodRestPosition;
}

void Disk::ComeTo(const Object& place) { Move(place.position, place.scale); }
void Disk::GoAway() { Move(tablePosition_ - Vector3(0, 6, 0), tableScale_); }
void Disk::ComeBack() { Move(tablePosition_, tableScale_); }

void Disk::Move(Vector3 position, Vector3 scale) {
    constexpr float seconds = 0.4f;
    Tweens::Kill(object());
    MoveTo(object(), position, seconds);
    ScaleTo(object(), scale, seconds);
}

DESCRIBE(Disk, BASE(Component) FIELDS(diskUp, sprFood) HANDLERS(OnClick))

}  // namespace game
