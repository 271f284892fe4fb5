#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

namespace engine {

class Json;

namespace detail {
std::string WriteJson(const std::type_info& type, const void* record);
void ReadJson(std::string_view text, const std::type_info& type, void* record);
void ReadJson(Json& object, const std::type_info& type, void* record);
}  // namespace detail

// A described record or asset as a compact JSON object: a member for each field, those of its base first. References,
// assets, vectors and colours have no JSON form and are left out.
template <class T>
std::string ToJson(const T& record) {
    if constexpr (std::is_polymorphic_v<T>) {
        return detail::WriteJson(typeid(record),
                                 dynamic_cast<const void*>(&record));  // as what it is, not as what it is seen
    } else {
        return detail::WriteJson(typeid(T), &record);
    }
}

// A new record with the members of a JSON object. Fields that it does not name keep their defaults, and unknown members
// are ignored. Throws when the text is no whole JSON object, such as the error page of a server.
template <class T>
T FromJson(std::string_view text) {
    T record;
    detail::ReadJson(text, typeid(T), &record);
    return record;
}

// The same from a text that is parsed already.
template <class T>
T FromJson(Json& object) {
    T record;
    detail::ReadJson(object, typeid(T), &record);
    return record;
}

}  // namespace engine
