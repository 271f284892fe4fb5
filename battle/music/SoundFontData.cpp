#include "battle/music/SoundFontData.h"

#include <algorithm>

#include "battle/charts/LevelData.h"
#include "core/DevLog.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/sound/LoopedClip.h"
#include "engine/storage/Json.h"
#include "engine/storage/JsonRecord.h"

namespace game {
namespace {

std::vector<SFZItem> ReadItems(const TextAsset& regions) try {
    std::vector<SFZItem> items;
    Json list = Json::Parse(regions.text);
    for (Json& region : list) items.push_back(FromJson<SFZItem>(region));
    return items;
} catch (const std::exception& error) {
    Log::Exception("The sound font " + regions.name, error);
    return {};
}

// So that a sample ends where it should, and repeats without a gap.
Shared<AudioClip> Cut(const AudioClip& clip, const SFZItem& item, int sampleRate) {
    const auto samples = clip.Samples();
    const int count = static_cast<int>(std::ssize(samples)) / clip.Channels();
    const auto place = [&](int sample) {  // in the clip, which may have another rate
        const std::int64_t at = std::int64_t{sample} * clip.SampleRate() / std::max(sampleRate, 1);
        return static_cast<int>(std::clamp<std::int64_t>(at, 0, count));
    };
    const int start = place(item.offset), end = std::max(start, place(item.end));
    std::vector sound(samples.begin() + start * clip.Channels(), samples.begin() + end * clip.Channels());
    const LoopedClip::Loop loop{place(item.loop_start) - start,
                                std::min(place(item.loop_end > 0 ? item.loop_end : item.end), end) - start};
    if (loop.start < 0 || loop.end <= loop.start) {
        return std::make_shared<AudioClip>(std::move(sound), clip.Channels(), clip.SampleRate());
    }
    return std::make_shared<LoopedClip>(std::move(sound), clip.Channels(), clip.SampleRate(), loop);
}

}  // namespace

SoundFontData::SoundFontData(const AudioClip& clip, const TextAsset& regions, int sampleRate)
    : Items(ReadItems(regions)) {
    const auto isRange = [](const SFZItem& item) { return item.key == -1; };
    std::erase_if(Items, [&](const SFZItem& item) { return isRange(item) && item.pitch_keycenter == 0; });
    if (!std::ranges::all_of(Items, isRange)) std::erase_if(Items, isRange);
    if (Items.empty()) {
        DevLog::Log("ERROR SOUNDFONT ", clip.name);
        return;
    }

    int sum = 0;
    for (SFZItem& item : Items) {
        sum += item.CenterKey();
        item.sound = Cut(clip, item, sampleRate);
    }
    averageKey = sum / static_cast<int>(Items.size());
    std::ranges::sort(Items, {}, [](const SFZItem& item) { return std::pair(item.key, item.lokey); });
}

void SoundFontData::AlignToLevel(const LevelData& voices) { offsetKey = (averageKey - voices.averageBfMidi) / 12 * 12; }

const SFZItem* SoundFontData::FindItem(int key) const {
    if (Items.empty()) return nullptr;
    const auto first = [this](auto test) {
        const auto item = std::ranges::find_if(Items, test);
        return item == Items.end() ? nullptr : &*item;
    };
    const SFZItem* item = first([key](const SFZItem& each) { return each.key == key; });
    if (!item) item = first([key](const SFZItem& each) { return each.lokey <= key && key <= each.hikey; });
    if (!item) item = first([key](const SFZItem& each) { return each.key >= key; });
    return item ? item : &Items.back();
}

DESCRIBE(SFZItem, FIELDS(key, lokey, hikey, pitch_keycenter, offset, end, loop_start, loop_end))

}  // namespace game
