#include "common/PlayersSinger.h"

#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/interface/Image.h"
#include "engine/objects/Describe.h"
#include "ui/PlaySoundTrigger.h"

namespace game {
namespace {

IPlayerDataStore& Choices() { return ServiceRegistry::Instance().UserDataStorage(); }

}  // namespace

void PlayersSinger::OnCreate() {
    own_ = Look::Of(object());
    if (partner) partners_ = Look::Of(*partner);
}

void PlayersSinger::OnEnable() {
    shown_ = nullptr;  // a change that was interrupted begins anew
    OnFrame();
}

void PlayersSinger::OnFrame() {
    const auto chosen = SelectedCharacterResource::Instance().Boyfriend()->resource;
    if (chosen == shown_) return;
    shown_ = chosen;
    ShowFace();
    StopRoutine(change_);
    if (own_.moves) change_ = StartRoutine(ShowFigure());
}

void PlayersSinger::ShowFace() {
    auto face = object().Get<Image>();
    const auto icon = face ? shown_->Icon() : nullptr;
    if (icon) face->sprite = icon;
}

Routine PlayersSinger::ShowFigure() {
    Look chosen = own_;
    if (Choices().IsCustomCharacterInUse()) {
        Routine load = SelectedCharacterResource::Instance().Boyfriend()->LoadModel(*this);
        while (load.Advance()) {
            if (const auto* loaded = load.Current<LoadedObjectResult>()) {
                if (const auto model = loaded->Get<Animator>()) chosen = Look::Of(model->object());
                break;
            }
            SetVisible(false);  // nobody is seen turning into another
            co_yield load.Current();
        }
    }
    chosen.GiveTo(object());
    if (partner) (chosen.moves == partners_.moves ? own_ : partners_).GiveTo(*partner);
    SetVisible(true);
}

void PlayersSinger::SetVisible(bool isVisible) {
    for (const Object* singer : {&object(), partner.Get()}) {
        if (singer) singer->GetInChildren<SpriteRenderer>()->SetEnabled(isVisible);
    }
}

PlayersSinger::Look PlayersSinger::Look::Of(const Object& singer) {
    const auto animator = singer.Get<Animator>();
    const auto voice = singer.Get<PlaySoundTrigger>();
    return {animator ? animator->controller : nullptr, voice ? voice->listAudioClip : decltype(Look::voice)()};
}

void PlayersSinger::Look::GiveTo(Object& singer) const {
    singer.Get<Animator>()->controller = moves;
    if (auto trigger = singer.Get<PlaySoundTrigger>()) trigger->listAudioClip = voice;
}

DESCRIBE(PlayersSinger, BASE(Component) FIELDS(partner))

}  // namespace game
