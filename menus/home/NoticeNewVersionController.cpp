#include "menus/home/NoticeNewVersionController.h"

#include <algorithm>

#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "ui/CommonPopup.h"

namespace game {
namespace {

std::string Message(const Song& song) {
    const auto coloured = [](const std::string& name) { return Format("<color=#FF8000>{0}</color>", name); };
    const std::string named =
        Replaced(Translated(GameConstants::NEW_VERSION_MESSAGE), "{song_name}", coloured(song.songName));
    return Replaced(named, "{week_name}", coloured(song.singer));
}

}  // namespace

bool NoticeNewVersionController::HasNewVersionOfWeek(std::string_view weekId) const {
    const std::string& weeks = GameConstants::NEW_VERSION_WEEK_IDS;
    return !weeks.empty() && std::ranges::count(Split(weeks, ','), weekId) > 0;
}

void NoticeNewVersionController::CheckAndShowNewGameVersionPopup(Shared<Song> song, std::string newGameUrl,
                                                                 Action onDone) {
    if (!song || !HasNewVersionOfSong(*song) || !CommonPopup::ins) {
        if (onDone) onDone();
        return;
    }
    const auto open = [newGameUrl] { Application::OpenAddress(newGameUrl); };
    const auto goOn = [onDone] {
        CommonPopup::ins->Hide();
        if (onDone) onDone();
    };
    CommonPopup::ins->Show(Translated("New Version"), Message(*song), Translated("Yes"), open, Translated("No"), goOn,
                           false);
}

DESCRIBE(NoticeNewVersionController, BASE(Component))

}  // namespace game
