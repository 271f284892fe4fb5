#pragma once

#include "core/GameConstants.h"
#include "engine/interface/Image.h"
#include "engine/interface/Slider.h"
#include "engine/interface/Text.h"
#include "engine/objects/Event.h"
#include "ui/ImageAnimate.h"

namespace game {

class Character;
class MapData;

// The health that both sides share, and how it is shown. The play hears of every change.
class HealthBar : public Component {
public:
    float currentHealth = 30;  // the player's part
    float MAX_HEALTH = static_cast<float>(GameConstants::MAX_HEALTH);
    float healthIncreaseRatio = static_cast<float>(GameConstants::HEALTH_INCREASE_RATIO);  // for each hit
    Event<> onDie;

    // --- Its parts. A bar may leave out some.
    Ref<Image> fillImage;    // the opponent's share
    Ref<Slider> iconSlider;  // the player's share; the icons sit on it
    Ref<Image> myIcon, opIcon;
    Ref<ImageAnimate> myIconAnimate, opIconAnimate;  // those of the icons, if they have any
    Ref<Text> txtHealth;
    Ref<Image> myHealthImage, opHealthImage;  // take the colours of the characters
    Color myOwnColor;                         // that of myHealthImage without a character
    Ref<Object> timeBarTransformPosition;     // where the time bar goes, if it is to move
    Vector3 timeBarPosition;

    void Init();                 // half full and with the face of the player's singer, for a preview
    void Reset(MapData& stage);  // half full, for a song

    virtual void Increase(int count);                    // hits
    virtual void Decrease(float amount, int minRemain);  // not below that, unless it is there already
    void Decrease(float amount) { Decrease(amount, 0); }
    void SetPlayerHealth(float value);
    void SetMaxHealth(float max);
    void RefillFull();
    void ChangeHealthIncreaseRatio(float ratio) { healthIncreaseRatio = ratio; }
    void ResetHealthIncreaseRatio();
    void Copy(const HealthBar& other);

    virtual void UpdateBar(bool isReset);  // shows it, with the icons of the current characters
    void LoadCustomCharacterHealthBar(const Character* player, const Character* opponent);  // shows their colours

    float PlayerShare() const { return MAX_HEALTH > 0 ? currentHealth / MAX_HEALTH : 0; }

protected:
    void OnCreate() override;
    void OnFrame() override;

    void MoveTo(float playerShare);  // fill and icons, within half a second

private:
    void ShowNumber();
    void UpdateIcons(const MapData& stage);

    float from_ = 0.5f, to_ = 0.5f;  // shares that the bar moves between
    float sinceChange_ = 0;
};

}  // namespace game
