#include "battle/notes/NoteStream.h"

#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/events/EventHandler.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"

namespace game {
namespace {

constexpr float shortOnlyLength = 0.5f;  // of long notes that look like short ones

bool IsTakenOver(const BoxBaseData& written) {  // by an event of the chart, which happens instead
    const NoteInfo info{written.note_id, written.note_tag, written.mustHitSection};
    return ZRB::EventHandler::ins && ZRB::EventHandler::ins->HandleEvent(NoteEventKind::GENERATE_NOTE, info);
}

}  // namespace

// --- New notes

void NoteStream::SpawnDue() {
    MusicController& music = *play_.musicController;
    const float time = play_.scrollTime - play_.GetNoteTimeOffset();
    while (count_ < music.levelData->numNote && music.CanGenerateNextNote()) {
        const BoxBaseData* due = music.GetNextNote(time);
        if (!due) return;
        Spawn(*due);
    }
}

void NoteStream::Spawn(const BoxBaseData& written) {
    if (written.isSkip || IsTakenOver(written) || written.note_id < 0) return;
    BoxBaseData data = written;  // the chart keeps what it has read, and may hand it out again
    data.mustHitSection = written.mustHitSection != play_.IsChartSwapped();

    const auto& looks = play_.mapData->noteMappingData;
    const NoteMappingPrefab* look =
        looks ? looks->FindNoteTemplate(data.note_id, data.note_tag, data.mustHitSection) : nullptr;
    const float length = std::max(GameConstants::NOTE_SIZE, data.length * play_.boxSpeed);
    const bool isLong = BoxBase::IsLongNote(length);
    const bool isSpecial = !data.note_tag.empty() && look && look->GetTemplate(isLong);

    const SpawnRules::Verdict verdict = Judge(data, isLong, isSpecial);
    ++count_;
    if (verdict.isDropped) return;

    const int lane = SpawnRules::LaneOf(data.note_id) + (data.mustHitSection ? 0 : 4);
    Ref<BoxBase>& lastInLane = lastInLanes_[static_cast<std::size_t>(lane)];
    if (verdict.endsLast && lastInLane) {
        lastInLane->boxBaseData.length = data.start_time - lastInLane->boxBaseData.start_time;
        Stretch(*lastInLane);
    }
    BoxBase& note = Take(data.note_tag, look, isLong);
    SetUp(note, data, verdict.isShown);
    note.setScaleBox(look && look->isShortNoteOnly ? shortOnlyLength : length);
    Append(note);
    lastInLane = note;
}

SpawnRules::Verdict NoteStream::Judge(const BoxBaseData& data, bool isLong, bool isSpecial) {
    const bool isHiddenInTutorial =
        play_.songID == Song::TutorialId && (isOpponentHidden || GameConstants::SHOW_OPPONENT_NOTES_IN_TUTORIAL != 1);
    return rules_.Judge(
        data, isLong, isSpecial,
        {.minTimeBetweenTwoNote = minTimeBetweenTwoNote,
         .minTimeBetweenTwoSpecialNote = minTimeBetweenTwoSpecialNote,
         .showsOpponent = SettingController::isDisplayOpNote() && !isHiddenInTutorial && play_.mapData->isShowOpNote,
         .isForTwo = play_.isTwoBopsterMode});
}

// A tag without a look of its own changes nothing: such a note is one like all others.
BoxBase& NoteStream::Take(const std::string& tag, const NoteMappingPrefab* look, bool isLong) {
    static const std::string noTag;
    Shared<Template> model = look ? look->GetTemplate(isLong) : nullptr;
    ObjectCache& pool = PoolOf(model ? tag : noTag, isLong);
    if (pool.cachedObjects.empty()) {
        if (!model) model = isLong ? play_.boxSquareLongPrefab : play_.boxSquarePrefab;
        pool.createInCache(model->Root(), play_.boxsContainer.Get());
    }
    BoxBase& note = *pool.getInCache()->Get<BoxBase>();
    Forget(note);
    return note;
}

// What it was before has nothing to do with the note that it becomes.
void NoteStream::Forget(BoxBase& note) {
    if (note.previousBox) note.previousBox->nextBox = nullptr;
    if (note.nextBox) note.nextBox->previousBox = nullptr;
    note.previousBox = note.nextBox = nullptr;
    if (last_ == &note) last_ = nullptr;
}

void NoteStream::SetUp(BoxBase& note, const BoxBaseData& data, bool isShown) {
    note.boxBaseData = data;
    note.isOpponent = !data.mustHitSection;
    const bool isOfUpperPlayer = play_.isTwoBopsterMode && data.mustHitSection != LevelController::ins->isSelectPlayer1;
    note.isNoteDownToUp = play_.isNoteDownToUp || isOfUpperPlayer;
    Object* container = play_.GetBoxsContainer(note.isNoteDownToUp);
    if (note.object().Parent() != container) note.object().SetParent(container, false);

    const LevelData& chart = *play_.musicController->levelData;
    const int lane = SpawnRules::LaneOf(data.note_id);
    const auto& lanes = play_.GetDefaultBoxPos(note.isNoteDownToUp, note.isOpponent);
    const Vector3 start = lanes[static_cast<std::size_t>(lane)]->position;
    const float sung = data.length > 0 ? data.length : static_cast<float>(chart.minLength);
    note.initBox(count_, lane, data.note_id, note.isOpponent, isShown, data.note_tag, data.note_id, sung,
                 {start.x, HeightOf(note), start.z}, data.start_time, data.midi);
    note.isLastBox = count_ == chart.numNote;
}

void NoteStream::Append(BoxBase& note) {
    note.previousBox = last_;
    if (last_) last_->nextBox = note;
    last_ = note;
}

// --- Where they are

void NoteStream::PlaceAll() {
    ForEach([this](BoxBase& note) {
        note.object().position.y = HeightOf(note);
        Stretch(note);
    });
}

// In the container, where it stays while the container moves the other way.
float NoteStream::HeightOf(const BoxBase& note) const {
    const float start = play_.GetDefaultBoxPos(note.isNoteDownToUp, note.isOpponent)[0]->position.y;
    const float way = (note.boxBaseData.start_time + play_.GetNoteTimeOffset()) * play_.boxSpeed;
    return note.isNoteDownToUp ? start - way : start + way;
}

// A long note takes as long as its singer, at every speed.
void NoteStream::Stretch(BoxBase& note) const {
    if (!note.IsLongNote() || note.isTouchEnded) return;
    const float length = note.boxBaseData.length * play_.boxSpeed;
    note.SetScaleBoxForLongNote(std::max(GameController::DEFAULT_BOX_SIZE_OF_NOTE_SINGLE, length));
    play_.touches.Hold(note);  // one that is held begins at the line
}

// --- Idle ones

// As many as are on their way at once, with their splashes.
void NoteStream::FillPools() {
    using enum MusicController::NoteLength;
    // Until they are out with their whole length; that of the song's long ones comes on top.
    const float way = std::abs(play_.defaulBoxPos[0]->position.y - play_.bottom1Transform->position.y) +
                      GameController::DEFAULT_BOX_SIZE_OF_NOTE_SINGLE;
    const auto fill = [&](const Shared<Template>& note, const std::string& tag, bool isLong) {
        if (!note) return;
        const int atOnce = play_.musicController->GetMaxNoteByTag(tag, isLong ? Long : Short, way / play_.boxSpeed);
        play_.StartRoutine(PoolOf(tag, isLong).PreCachedCor(note->Root(), play_.boxsContainer, atOnce));
        const Shared<Template>& splash = note->Root().Get<BoxBase>()->touchEffPrefab;
        if (!tag.empty() && splash) play_.hitEffects.FillSplashes(splash, tag);
    };

    play_.hitEffects.FillSplashes(nullptr, "");
    fill(play_.boxSquarePrefab, "", false);
    fill(play_.boxSquareLongPrefab, "", true);
    if (!play_.mapData->noteMappingData) return;
    const std::vector<NoteMappingPrefab>& looks = play_.mapData->noteMappingData->listNotePrefab;
    for (auto look = looks.begin(); look != looks.end(); ++look) {
        const bool isFirstOfTag = std::ranges::find(looks, look->tag, &NoteMappingPrefab::tag) == look;
        if (!isFirstOfTag || look->tag.empty()) continue;
        fill(look->prefab, look->tag, false);
        if (!look->isShortNoteOnly) fill(look->prefabLong, look->tag, true);
    }
}

ObjectCache& NoteStream::PoolOf(const std::string& tag, bool isLong) {
    const auto getReady = [this, isUsual = tag.empty()](Object& object) {
        auto& note = *object.Get<BoxBase>();
        note.SetInfo(play_);
        if (isUsual && color) note.customColor = *color;
        if (isUsual && touchEffect) note.touchEffPrefab = touchEffect;
    };
    return pools_.try_emplace({tag, isLong}, getReady).first->second;
}

void NoteStream::ReturnAll() {
    ForEach([](BoxBase& note) { note.touchEnd(); });  // held ones: else their targets and singers never stop
    for (auto& [kind, pool] : pools_) pool.backAllToCache();
    rules_ = {};
    count_ = 0;
}

void NoteStream::DestroyAll() {
    for (auto& [kind, pool] : pools_) pool.destroyAll();
}

}  // namespace game
