#pragma once

#include "content/songs/Song.h"
#include "engine/interface/Slider.h"
#include "engine/interface/TextInput.h"

namespace game {

// The part of a song that is played: two times in whole seconds, which the player writes, or sets with a finger. An
// empty one stands for the beginning or the end.
class SongPart : public Component {
public:
    Ref<TextInput> startTime, endTime;
    Ref<Slider> startSlider, endSlider;  // with nothing to slide over, they are hidden

    void SetSong(const Song& song);

    // --- What the four call
    void OnTimeWritten();
    void OnStartSlide(float seconds);
    void OnEndSlide(float seconds);

    static int SecondsIn(const TextInput& time);  // 0 for an empty one

private:
    static constexpr float shortest = 5;  // seconds that the sliders leave

    void ShowSliders(float length);
    float WrittenStart() const;
    float WrittenEnd() const;
};

}  // namespace game
