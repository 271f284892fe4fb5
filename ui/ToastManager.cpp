/*
 * Serves each message with a toast from the pool, or builds one under a common holder when none is
 * free. As their owner it gets the toasts back when they have risen, for later messages.
 */
#include "ui/ToastManager.h"

#include "core/text/TextTranslator.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "ui/InstantiateResource.h"

namespace game {

void ToastManager::Tell(std::string_view text) { Instance().showToast(Translated(text)); }

void ToastManager::showToast(std::string text, int, Action callback) {
    // The holder is made for the first toast and kept across scenes, and the pooled toasts below
    // it with it.
    if (!toastHolder_) {
        toastHolder_ = InstantiateResource<Canvas>("Prefabs/ToastHolder").object();
        toastHolder_->KeepAcrossScenes();
    }
    Object* toast = toastPool_.getInCache();
    if (!toast) {
        toast = &InstantiateResource<Toast>("Toast", toastHolder_.Get()).object();
        toastPool_.addToUsing(*toast);
    }
    toast->Get<Toast>()->showToast(*this, std::move(text), std::move(callback));
}

DESCRIBE(ToastManager, BASE(Component))

}  // namespace game
