#include "menus/settings/NotePreview.h"

#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "core/settings/SettingController.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {
namespace {

constexpr float speed = 5;  // of the notes, in units a second
constexpr float laneWidth = 1.6f;
constexpr std::array lanes{0, 2, 1, 3};  // one after the other
constexpr float distance = 2;            // between them

// Battles draw notes above the stage. Here they belong to their page, with what may lie over it.
void DrawInOrderOfTheTree(Object& part) {
    for (Drawable* each : part.GetAllInChildren<Drawable>(Search::IncludeInactive)) {
        each->sortingLayer = each->sortingOrder = 0;
    }
}

void Tint(SpriteRenderer& sprite, Color color) { sprite.color = {color.r, color.g, color.b, sprite.color.a}; }

}  // namespace

void NotePreview::OnEnable() { StartRoutine(Build()); }

Routine NotePreview::Build() {
    while (!object().Children().empty()) object().Children().back()->DestroyNow();
    notes_.clear();
    LoadedObjectResult chosen;
    const auto keep = [&chosen](const LoadedObjectResult& loaded) { chosen = loaded; };
    co_yield IObjectSource::Report(SelectedNoteResource::Instance().GetInUseNote(), keep, {});
    const auto* theme = chosen.Get<NoteThemeData>();
    if (theme && !(theme->tapArea && theme->shortNote)) theme = nullptr;  // a play does without it, too

    Object& targets = Instantiate((theme ? theme->tapArea : tapArea)->Root(), &object());
    DrawInOrderOfTheTree(targets);
    targets.SetLocalPosition({0, SettingController::TapAreaPosition(), 0});
    line_ = targets.Get<TapAreaController>();
    AddNotes((theme ? theme->shortNote : shortNote)->Root());

    if (!theme || !line_) co_return;
    const Color color = PlayerSaveData::GetNoteColor(ServiceRegistry::Instance().UserDataStorage().GetInUseNoteId());
    for (const auto& target : line_->sNotesLayer1) Tint(*target, color);
    for (const auto& note : notes_) Tint(*note->icon, color);
}

void NotePreview::AddNotes(const Object& original) {
    float height = top;
    for (const int lane : lanes) {
        auto& note = *Instantiate(original, &object()).Get<BoxBase>();
        DrawInOrderOfTheTree(note.object());
        note.lane = lane;
        note.UpdateNoteSprite(false);
        note.object().SetLocalPosition({(static_cast<float>(lane) - 1.5f) * laneWidth, height, 0});
        notes_.push_back(note);
        height += distance;
    }
}

void NotePreview::OnFrame() {
    if (!line_) return;
    MoveLine(Time::RealDelta());
    MoveNotes(Time::RealDelta());
}

void NotePreview::MoveLine(float seconds) {
    float& height = line_->object().position.y;
    height += (SettingController::TapAreaPosition() - height) * std::min(12 * seconds, 1.0f);
    line_->UpdateTransparent(SettingController::TapAreaOpacity());
}

void NotePreview::MoveNotes(float seconds) {
    for (const Ref<BoxBase>& note : notes_) {
        float& height = note->object().position.y;
        height -= speed * seconds;
        if (height > line_->object().position.y) continue;
        line_->PlayTouchAnim(note->lane, false);
        height += distance * static_cast<float>(lanes.size());
    }
}

DESCRIBE(NotePreview, BASE(Component) FIELDS(tapArea, shortNote, top))

}  // namespace game
