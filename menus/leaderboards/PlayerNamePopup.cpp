#include "menus/leaderboards/PlayerNamePopup.h"

#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

IPlayerDataStore& Store() { return ServiceRegistry::Instance().UserDataStorage(); }

bool IsAllowed(char letter) {
    return letter == ' ' || (letter >= '0' && letter <= '9') || (letter >= 'a' && letter <= 'z') ||
           (letter >= 'A' && letter <= 'Z');
}

}  // namespace

void PlayerNamePopup::SaveName() {
    KeepToLetters(nameField->text);  // what was typed last has not been looked at
    const std::string name = nameField->text;
    Store().SetPlayerName(name);
    Hide();
    ChangePlayerNameEvent.Raise(name);
    if (onPlayerNameChanged) onPlayerNameChanged(name);
}

void PlayerNamePopup::Hide() {
    object().SetActive(false);
    if (onClose) onClose();
}

void PlayerNamePopup::OnCreate() { nameField->onChange.Add(*this, &PlayerNamePopup::KeepToLetters); }

// An anonymous player finds an empty line, not a word to be deleted first.
void PlayerNamePopup::OnEnable() {
    const std::string name = Store().GetPlayerName();
    nameField->text = IsAnonymous(name) ? "" : name;
}

void PlayerNamePopup::KeepToLetters(std::string text) {
    std::erase_if(text, [](char letter) { return !IsAllowed(letter); });
    nameField->text = text;
}

std::string PlayerNamePopup::Shown(std::string_view name) {
    return IsAnonymous(name) ? Translated(IPlayerDataStore::DEFAULT_NAME) : StringUtil::ShortLine(name, 24);
}

bool PlayerNamePopup::IsAnonymous(std::string_view name) {
    return Trimmed(name).empty() || name == IPlayerDataStore::DEFAULT_NAME;
}

DESCRIBE(PlayerNamePopup, BASE(Component) FIELDS(nameField, ChangePlayerNameEvent) HANDLERS(SaveName, Hide))

}  // namespace game
