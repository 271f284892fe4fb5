#include "ui/OneTimeClick.h"

#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"
#include "engine/storage/Preferences.h"

namespace game {

void OneTimeClick::OnStart() {
    if (key.empty()) key = object().name;
    object().SetActive(Preferences::GetInt(key, 1) > 0);
}

void OneTimeClick::Click() {
    Preferences::SetInt(key, 0);
    object().SetActive(false);
}

void OneTimeClick::ResetClick() { Preferences::Delete(key); }

DESCRIBE(OneTimeClick, BASE(Component) FIELDS(key) HANDLERS(Click, ResetClick))

}  // namespace game
