#include "battle/charts/Chart.h"

#include "engine/storage/Json.h"

namespace game {

std::string ReadNoteTag(const Json& value) {
    if (value.GetType() == Json::Type::Absent || value.GetType() == Json::Type::Null) return {};
    std::string tag = value.Write();
    std::erase(tag, '"');
    return tag;
}

}  // namespace game
