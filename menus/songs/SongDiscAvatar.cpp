#include "menus/songs/SongDiscAvatar.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

Shared<Sprite> SongDiscAvatar::getAvatar(std::string_view songId) const {
    if (listAvatar.empty()) return nullptr;
    const auto known =
        std::ranges::find_if(listId, [&](const std::string& part) { return songId.find(part) != songId.npos; });
    const auto place = static_cast<std::size_t>(known - listId.begin());
    return place < listAvatar.size() ? listAvatar[place] : listAvatar.front();
}

DESCRIBE(SongDiscAvatar, BASE(Component) FIELDS(listId, listAvatar))

}  // namespace game
