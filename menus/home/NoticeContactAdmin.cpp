#include "menus/home/NoticeContactAdmin.h"

#include <algorithm>

#include "core/GameConstants.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "menus/home/PopupQueue.h"
#include "online/GeoCountry.h"

namespace game {

void NoticeContactAdmin::OnStart() {
    StartRoutine(GeoCountry::GetCurrentGeoCountry([this](bool isKnown, const std::string& country) {
        const auto countries = Split(GameConstants::CONTACT_ADMIN_COUNTRIES, ',');
        const bool isMeant = isKnown && !country.empty() && std::ranges::count(countries, country) > 0;
        if (isMeant) PopupQueue::Join(PopupTurn::Notice, *bg);
    }));
}

DESCRIBE(NoticeContactAdmin, BASE(Component) FIELDS(bg))

}  // namespace game
