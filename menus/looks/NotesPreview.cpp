/*
 * Moves three short notes and a long one towards a theme's targets, over and over, in time with
 * the menu music. Show places the objects and takes the phase of the beat from the music; OnFrame
 * then advances beat_, and Move derives place, opacity and hit from how far a note's beat is from
 * it. A note that is done goes back through Send for a later beat. Until Show has set targets,
 * OnFrame and Tint do nothing.
 */
#include "menus/looks/NotesPreview.h"

#include <algorithm>
#include <cmath>

#include "content/cosmetics/SelectedCosmetics.h"
#include "content/loading/ObjectSource.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"

namespace game {
namespace {

constexpr float beatsPerSecond = 104 / 60.0f;  // of the menu music
constexpr float way = 1.6f;                    // of a note, in units of the world a beat
constexpr float beatsInSight = 2.4f;
constexpr int lanes = 4;

// Lanes 0 to 3 lie at -1.5, -0.5, 0.5 and 1.5 note sizes, centred on the parent.
float LaneX(int lane) { return GameConstants::NOTE_SIZE * (static_cast<float>(lane) - 1.5f); }

void SetAlpha(const BoxBase& note, float alpha) {
    for (const auto& part : {note.icon, note.line, note.lineEnd}) {
        if (part) part->color.a = alpha;
    }
}

Object& Place(const Shared<Template>& model, Object& parent) {
    Object& copy = Instantiate(model->Root(), &parent);
    copy.SetLocalPosition({0, 0, 0});
    return copy;
}

}  // namespace

void NotesPreview::Show(const NoteThemeData& theme) {
    targets = Place(theme.tapArea, object()).Get<TapAreaController>();
    beat_ = AudioManager2::Instance().bgmSource().Position() * beatsPerSecond;
    // Only the part within the beat is kept: 10 seconds of music are 17.33 beats, which leaves
    // 0.33. The notes for beats 1 to 4 thus lie ahead and still fall on the beats that are heard.
    beat_ -= std::floor(beat_);
    for (std::size_t i = 0; i < tune_.size(); ++i) {
        // The long note is hit on beat 4 and lasts until 4.8, so it is over before the first note
        // returns on beat 5.
        const bool isLong = i == tune_.size() - 1;
        const Shared<Template>& model = isLong ? theme.longNote : theme.shortNote;
        tune_[i] = {Place(model, object()).Get<BoxBase>(), isLong ? 0.8f : 0.0f};
        // Has to be read before Send, which writes order_ back to the line through SetOrder.
        if (isLong) order_ = tune_[i].note->line->sortingOrder;
        Send(tune_[i], static_cast<int>(i) + 1);
    }
    if (isFlat) DrawFlat();
}

void NotesPreview::DrawFlat() {
    for (Drawable* each : object().GetAllInChildren<Drawable>(Search::IncludeInactive)) {
        each->sortingLayer = each->sortingOrder = 0;
    }
}

Routine NotesPreview::ShowInUse() {
    LoadedObjectResult chosen;
    // chosen lives in the routine's frame, so it can be filled while the routine waits.
    const auto keep = [&chosen](const LoadedObjectResult& loaded) { chosen = loaded; };
    co_yield IObjectSource::Report(SelectedNoteResource::Instance().GetInUseNote(), keep, {});
    if (const auto theme = chosen.Get<NoteThemeData>(); theme && theme->IsWhole()) {
        Show(*theme);
        co_return Tint(PlayerSaveData::GetNoteColor(ServiceRegistry::Instance().UserDataStorage().GetInUseNoteId()));
    }
    // Without a whole theme the usual notes are shown, and they are not tinted.
    const auto usual = Resources::LoadInBackground<Template>("notes/default-note");
    co_yield usual;
    if (usual->Result()) Show(*usual->Result()->Root().Get<NoteThemeData>());
}

void NotesPreview::Tint(Color color) {
    // Alpha is left alone because Move uses it to fade the notes in.
    const auto tint = [&](SpriteRenderer& part) { part.color = {color.r, color.g, color.b, part.color.a}; };
    if (!targets) return;
    for (const Ref<SpriteRenderer>& target : targets->sNotesLayer1) tint(*target);
    for (const Coming& coming : tune_) {
        for (auto* part : coming.note->object().GetAllInChildren<SpriteRenderer>(Search::IncludeInactive)) tint(*part);
    }
}

void NotesPreview::OnFrame() {
    if (!targets) return;
    beat_ += Time::RealDelta() * beatsPerSecond;
    for (Coming& coming : tune_) Move(coming);
}

void NotesPreview::Send(Coming& coming, int beat) {
    coming.beat = beat;
    coming.isHit = false;
    // The step is 1 to 3, so a note never takes the lane of the one sent before it: from lane 2, a
    // step of 3 leads to 5 % 4 = 1.
    coming.lane = lastLane_ = (lastLane_ + Random::Range(1, lanes)) % lanes;
    coming.note->lane = coming.lane;
    coming.note->UpdateNoteSprite(false);
    coming.length > 0 ? coming.note->SetScaleBoxForLongNote(coming.length * way) : coming.note->setScaleBox(0);
    SetOrder(*coming.note, order_, order_);
    Move(coming);
}

void NotesPreview::Move(Coming& coming) {
    const auto toGo = static_cast<float>(coming.beat - beat_);
    if (toGo <= 0 && !coming.isHit) Hit(coming);
    // A short note is sent again in the same frame in which it is hit; the long one stays until
    // 0.8 beats after its hit.
    if (toGo <= -coming.length) {
        if (coming.length > 0) targets->EndLongTouchAnim(coming.lane, false);
        // Beat 4 becomes beat 8. The return matters: Send has already moved the note for its new
        // beat, and toGo is out of date.
        return Send(coming, coming.beat + static_cast<int>(tune_.size()));
    }
    // The held note shrinks while its head rests on the target: 0.3 beats after the hit, 0.5 are
    // left, which is 0.8 units.
    if (coming.isHit) coming.note->SetScaleBoxForLongNote((coming.length + toGo) * way);
    coming.note->object().SetLocalPosition({LaneX(coming.lane), std::max(toGo, 0.0f) * way, 0});
    // A note is invisible at 2.4 beats to go and fully opaque a third of a beat later.
    SetAlpha(*coming.note, std::clamp((beatsInSight - toGo) * 3, 0.0f, 1.0f));
}

void NotesPreview::Hit(Coming& coming) {
    coming.isHit = true;
    coming.note->icon->object().SetActive(false);
    SetOrder(*coming.note, coming.note->linePressSortingOrder, coming.note->lineEndPressSortingOrder);
    coming.length > 0 ? targets->StartLongTouchAnim(coming.lane, false) : targets->PlayTouchAnim(coming.lane, false);
    // The fourth component is 1 so that the object's position counts as well as its rotation and
    // scale.
    const Vector3 place(object().ToWorld() * Vector4(LaneX(coming.lane), 0, 0, 1));
    if (onHit) onHit(coming.lane, place);
}

void NotesPreview::SetOrder(const BoxBase& note, int line, int end) const {
    // DrawFlat has set every order to 0, and that has to stay so when notes are sent or hit.
    if (isFlat) return;
    if (note.line) note.line->sortingOrder = line;
    if (note.lineEnd) note.lineEnd->sortingOrder = end;
}

DESCRIBE(NotesPreview, BASE(Component))

}  // namespace game
