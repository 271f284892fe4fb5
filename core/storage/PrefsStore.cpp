#include "core/storage/PrefsStore.h"

#include <cstdint>

namespace game {
namespace {

constexpr std::string_view timePattern = "MM/dd/yyyy HH:mm";

}  // namespace

void PrefsStore::SetTime(const std::string& key, const Date& time) { SetValue(key, time.Text(timePattern)); }

std::optional<Date> PrefsStore::GetTime(const std::string& key) const {
    return Date::Parse(GetValue<std::string>(key, ""), timePattern);
}

PrefsStore::Kind PrefsStore::KindOf(const std::type_info& type) {
    static const std::pair<const std::type_info&, Kind> kinds[] = {
        {typeid(bool), {"Boolean", 3}},        {typeid(char), {"Char", 4}},
        {typeid(std::int8_t), {"SByte", 5}},   {typeid(std::uint8_t), {"Byte", 6}},
        {typeid(std::int16_t), {"Int16", 7}},  {typeid(std::uint16_t), {"UInt16", 8}},
        {typeid(std::int32_t), {"Int32", 9}},  {typeid(std::uint32_t), {"UInt32", 10}},
        {typeid(std::int64_t), {"Int64", 11}}, {typeid(std::uint64_t), {"UInt64", 12}},
        {typeid(float), {"Single", 13}},       {typeid(double), {"Double", 14}},
        {typeid(Date), {"DateTime", 16}},      {typeid(std::string), {"String", 18}},
    };
    for (const auto& [known, kind] : kinds) {
        if (known == type) return kind;
    }
    return {"Object", 1};
}

}  // namespace game
