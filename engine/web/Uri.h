#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// Names and values in the order in which they are sent.
using WebFields = std::vector<std::pair<std::string, std::string>>;

// An absolute address, "https://host/path?query", taken apart.
struct Uri {
    std::string scheme;  // in lower case
    std::string path;    // escaped, without "..", from its first "/" on

    static std::optional<Uri> Parse(std::string_view address);

    // A text as it may stand inside of an address: everything but letters, digits and "-._~" becomes %XX.
    static std::string Escape(std::string_view text);

    // The address with "?" and the fields behind it, their values escaped; "?" alone for none.
    static std::string WithQuery(std::string address, const WebFields& query);
};

}  // namespace engine
