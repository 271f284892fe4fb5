#include "modes/ball/SkylaneLevelData.h"

#include <algorithm>
#include <utility>

#include "engine/objects/Describe.h"
#include "modes/ball/SkylaneTuning.h"

namespace game {
namespace Skylane {

void SkylaneLevelData::LoadV1(const std::string& text) {
    LevelData::LoadV1(text);
    TakeNotes();
}

const LevelSong& SkylaneLevelData::LoadV2(const std::string& text) {
    const LevelSong& song = LevelData::LoadV2(text);
    TakeNotes();
    return song;
}

void SkylaneLevelData::TakeNotes() {
    listNotesData.clear();
    for (const BoxBaseData& box : std::exchange(boxes, {})) {
        if (box.note_id < 0 || box.isSkip) continue;
        listNotesData.push_back(std::make_unique<ChartNote>(ChartNote{.time = box.start_time,
                                                                      .lane = box.note_id,
                                                                      .mustHit = box.mustHitSection,
                                                                      .length = box.length,
                                                                      .tag = box.note_tag}));
    }
    boxesOriginal.clear();
    SliceLongNotes();
    LinkNeighbours();
    SortByTime();
}

void SkylaneLevelData::SliceLongNotes() {
    constexpr float slice = SkylaneTuning::LongNoteSlice;
    for (auto& note : std::exchange(listNotesData, {})) {
        const int count = note->length >= 2 * slice ? static_cast<int>(note->length / slice) : 1;
        for (int i = 0; i < count; ++i) {
            auto& part = listNotesData.emplace_back(std::make_unique<ChartNote>(*note));
            part->index = static_cast<int>(listNotesData.size()) - 1;
            part->time += slice * static_cast<float>(i);
            part->isSlice = i > 0;
            part->isLastSlice = count > 1 && i == count - 1;
        }
    }
}

void SkylaneLevelData::LinkNeighbours() {
    for (std::size_t i = 1; i < listNotesData.size(); ++i) {
        listNotesData[i]->previous = listNotesData[i - 1].get();
        listNotesData[i - 1]->next = listNotesData[i].get();
    }
}

void SkylaneLevelData::SortByTime() {
    std::ranges::sort(listNotesData, {}, [](const auto& note) { return std::pair(note->time, note->index); });
}

void SkylaneLevelData::SwapData() {
    for (const auto& note : listNotesData) note->mustHit = !note->mustHit;
}

}  // namespace Skylane

DESCRIBE(Skylane::SkylaneLevelData, BASE(LevelData))

}  // namespace game
