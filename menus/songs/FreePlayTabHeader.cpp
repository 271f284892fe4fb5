/*
 * Stands for one list of songs among the tabs, and loads that list through the controller above it
 * when it is opened.
 */
#include "menus/songs/FreePlayTabHeader.h"

#include "engine/objects/Describe.h"
#include "menus/songs/FreePlayTabHeaderController.h"
#include "ui/ImageUtil.h"

namespace game {

void FreePlayTabHeader::SetIcon(Shared<Sprite> sprite) {
    if (sprite) icon->sprite = std::move(sprite);
    // Also done without a new sprite, so that the present one fits.
    ImageUtil::FitHeightToSprite(*icon);
}

void FreePlayTabHeader::Open() {
    setActive(true);
    ListSongController& songs = *object().GetInParents<FreePlayTabHeaderController>()->listSongController;
    // All week tabs share one constant, so the week has to be told as well.
    if (list == ListSongController::WEEK_SONGS) {
        songs.LoadListSongWeek(week);
    } else {
        songs.loadListSong(list, true);
    }
}

DESCRIBE(FreePlayTabHeader, BASE(TabHeader) FIELDS(icon) HANDLERS(Open))

}  // namespace game
