#include "battle/charts/LevelData.h"

#include <algorithm>
#include <limits>

#include "battle/GameController.h"
#include "battle/charts/NotePreparation.h"
#include "battle/charts/SectionChart.h"
#include "battle/charts/TrackChart.h"
#include "battle/charts/VoiceMatching.h"
#include "battle/stage/MapData.h"
#include "content/LevelController.h"
#include "core/settings/SettingController.h"
#include "core/storage/ImageDownloader.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"

namespace game {
namespace {

bool IsSwapped() {
    if (!LevelController::ins) return false;
    return GameController::THIS ? GameController::THIS->IsChartSwapped() : LevelController::ins->isSwapCharacter;
}

bool IsCombiningNotes() {
    return LevelController::ins && LevelController::ins->gameDifficultMode <= DifficultMode::normal &&
           SettingController::IsCombineNote();
}

const NoteMappingData* MappingOf(const Ref<MapData>& stage) { return stage ? stage->noteMappingData.get() : nullptr; }

// That of the difficulty, or of the one closest to it.
Shared<TextAsset> ChartOf(const Ref<MapData>& stage) {
    if (!stage || stage->noteDatas.empty()) return nullptr;
    const auto difficulty = LevelController::ins ? LevelController::ins->gameDifficultMode : DifficultMode::normal;
    const int last = static_cast<int>(stage->noteDatas.size()) - 1;
    return stage->noteDatas[static_cast<std::size_t>(std::clamp(static_cast<int>(difficulty), 0, last))];
}

std::string BuiltInFolder() {
    const bool isTest = LevelController::ins && LevelController::ins->gameMode == GameMode::CharacterTest;
    return isTest ? "LevelCharacterTest/" : "Level/";
}

}  // namespace

void LevelData::Init(const std::string&, const std::string& chartName, Ref<MapData> stage) {
    Clear();
    mapData = stage;
    if (const auto chart = ChartOf(stage); chart && Load(chart->text, chart->name)) return;

    const bool isName = Files::IsPlainName(chartName);
    const std::string download = chartName + ".json";
    if (isName && ImageDownloader::isFileExist(download) && Load(ImageDownloader::loadText(download), download)) return;

    const auto builtIn = isName ? Resources::Load<TextAsset>(BuiltInFolder() + chartName) : nullptr;
    if (!builtIn) Log::Error("Khong tim thay Level {0}", chartName);
    if (builtIn && Load(builtIn->text, chartName)) return;

    const auto tutorial = Resources::Load<TextAsset>("Level/tutorial");
    if (tutorial && Load(tutorial->text, tutorial->name)) return;
    if (GameController::THIS) GameController::THIS->LoadScene(sceneNames().SCENE_HOME);
}

void LevelData::Init(const Shared<TextAsset>& chart) {
    Clear();
    if (chart) Load(chart->text, chart->name);
}

void LevelData::Clear() {
    static_cast<Chart&>(*this) = {};
    boxes.clear();
    listBPMChanged.clear();
    lastNoteIndex = -1;
    SetAverages({}, {});
}

bool LevelData::Load(const std::string& text, const std::string& name) try {
    if (IsSectionChart(text)) {
        LoadV2(text);
    } else {
        LoadV1(text);
    }
    return true;
} catch (const std::exception& error) {
    Log::Error("The chart {0} is broken: {1}", name, error.what());
    return false;
}

void LevelData::LoadV1(const std::string& text) { Prepare(ReadTrackChart(text)); }

const LevelSong& LevelData::LoadV2(const std::string& text) {
    Prepare(ReadSectionChart(text));
    return *level;
}

void LevelData::Prepare(Chart chart) {
    static_cast<Chart&>(*this) = std::move(chart);
    std::ranges::sort(boxesOriginal, {}, &BoxBaseData::start_time);
    PrepareBoxes();
    ProcessData();
}

void LevelData::PrepareBoxes() {
    if (const auto* mapping = MappingOf(mapData)) MoveUpperLanes(boxesOriginal, *mapping);
    boxes = boxesOriginal;
    listBPMChanged = FindTempoSegments(boxesOriginal, bpm);
}

void LevelData::ProcessData() {
    if (const auto* mapping = MappingOf(mapData)) MapNotes(boxes, boxesOriginal, *mapping);
    if (IsCombiningNotes()) ThinChords(boxes, bpm, IsSwapped());
}

void LevelData::CalculateOffsetSortingOrderForEachNote(float noteSpeed) {
    StackNotes(boxesOriginal, noteSpeed);
    for (std::size_t i = 0; i < boxes.size(); ++i) boxes[i].offsetSortingOrder = boxesOriginal[i].offsetSortingOrder;
}

LevelData::Tempo LevelData::TempoAt(float time) const {
    Tempo tempo{bpm, 0};
    for (const BPMInfo& change : listBPMChanged) {
        if (change.endTime > time) break;
        if (change.toBpm != tempo.bpm) tempo = {change.toBpm, change.endTime};  // charts also repeat the tempo
    }
    return tempo;
}

BPMInfo LevelData::PartAt(float time) const {
    constexpr float noEnd = std::numeric_limits<float>::infinity();
    for (const BPMInfo& part : listBPMChanged) {
        if (time < part.endTime) return part;
    }
    return listBPMChanged.empty() ? BPMInfo(0, noEnd, bpm, bpm)
                                  : listBPMChanged.back().Next(noEnd, listBPMChanged.back().toBpm);
}

std::vector<BoxBaseData*> LevelData::GetNextNote(float time) {
    std::vector<BoxBaseData*> due;
    for (int i = lastNoteIndex + 1; i < std::ssize(boxes); ++i) {
        BoxBaseData& note = boxes[static_cast<std::size_t>(i)];
        if (note.start_time > time) break;
        if (note.isGenerate) continue;
        due.push_back(&note);
        lastNoteIndex = i;
    }
    return due;
}

void LevelData::PrepareVoiceData(LevelData& chart, const MapData& stage) {
    const float beat = chart.TimePerBeat();
    MatchVoices(boxes, chart.boxes, beat * stage.VoiceBpmBefore(), beat * stage.VoiceBpmAfter(), IsSwapped());
    MidiAverage bf, op;
    for (const BoxBaseData& voice : boxes) {
        if (voice.isBfVoice) bf.Add(voice.midi);
        if (voice.isOpVoice) op.Add(voice.midi);
    }
    SetAverages(bf, op);
}

void LevelData::CaculateMidi() {
    MidiAverage bf, op;
    for (BoxBaseData& note : boxes) {
        (note.mustHitSection ? bf : op).Add(note.midi);
        note.note_id = note.midi % 4;
    }
    SetAverages(bf, op);
}

void LevelData::SetAverages(const MidiAverage& bf, const MidiAverage& op) {
    averageBfMidi = bf.Value();
    averageOpMidi = op.Value();
    bfMidiCount = bf.count;
    opMidiCount = op.count;
}

DESCRIBE(LevelData, BASE(Component) FIELDS(startTime, endTime))

}  // namespace game
