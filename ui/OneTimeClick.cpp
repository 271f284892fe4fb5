#include "ui/OneTimeClick.h"

#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"
#include "engine/storage/Preferences.h"

namespace game {

void OneTimeClick::OnStart() { object().SetActive(Preferences::GetInt(Key(), 1) > 0); }

void OneTimeClick::Click() {
    Preferences::SetInt(Key(), 0);
    object().SetActive(false);
}

void OneTimeClick::ResetClick() { Preferences::Delete(Key()); }

const std::string& OneTimeClick::Key() const { return key.empty() ? object().name : key; }

DESCRIBE(OneTimeClick, BASE(Component) FIELDS(key) HANDLERS(Click, ResetClick))

}  // namespace game
