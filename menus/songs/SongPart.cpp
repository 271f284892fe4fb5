#include "menus/songs/SongPart.h"

#include <cmath>

#include "engine/objects/Describe.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"

namespace game {

void SongPart::SetSong(const Song& song) {
    const std::string sound = song.GetInstFileName();
    std::string file;  // none when the sound comes with a download
    if (Files::IsPlainName(sound)) file = Resources::FileOf("Level/" + sound, typeid(AudioClip));
    ShowSliders(file.empty() ? 0 : std::floor(static_cast<float>(AudioClip::LengthOf(file))));
}

void SongPart::ShowSliders(float length) {
    for (const auto& slider : {startSlider, endSlider}) {
        slider->most = length;
        slider->object().SetActive(length > shortest);
    }
    endTime->placeholder->Get<Text>()->text = length > 0 ? Format("{0}", length) : "";
    OnTimeWritten();
}

void SongPart::OnTimeWritten() {
    startSlider->value = WrittenStart();
    endSlider->value = WrittenEnd();
}

// The sliders also tell when a written time has moved them: that one stays as it is.
void SongPart::OnStartSlide(float seconds) {
    if (seconds == WrittenStart()) return;
    const float start = std::max(std::min(seconds, endSlider->value - shortest), 0.0f);
    startTime->text = start >= 1 ? Format("{0}", start) : "";
    OnTimeWritten();
}

void SongPart::OnEndSlide(float seconds) {
    if (seconds == WrittenEnd()) return;
    const float end = std::max(seconds, startSlider->value + shortest);
    endTime->text = end < endSlider->most ? Format("{0}", end) : "";
    OnTimeWritten();
}

float SongPart::WrittenStart() const { return std::min(static_cast<float>(SecondsIn(*startTime)), startSlider->most); }

float SongPart::WrittenEnd() const {
    const float end = static_cast<float>(SecondsIn(*endTime)), last = endSlider->most;
    return end > 0 ? std::min(end, last) : last;
}

int SongPart::SecondsIn(const TextInput& time) { return std::max(ParseNumber<int>(time.text).value_or(0), 0); }

DESCRIBE(SongPart, BASE(Component) FIELDS(startTime, endTime, startSlider, endSlider)
                       HANDLERS(OnTimeWritten, OnStartSlide, OnEndSlide))

}  // namespace game
