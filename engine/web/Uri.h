#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// Names and values in the order in which they are sent.
using WebFields = std::vector<std::pair<std::string, std::string>>;

// The parts of an absolute address such as "https://host/path?query".
struct Uri {
    std::string scheme;  // in lower case
    std::string host;    // in lower case, with its port unless that is the usual one
    std::string path;    // escaped, begins with "/", ".." is resolved

    static std::optional<Uri> Parse(std::string_view address);

    // The address as the log may show it: without its user, password and query, which may be secrets.
    static std::string ForLog(std::string_view address);

    // Makes a text fit for a part of an address: everything but letters, digits and "-._~" becomes %XX.
    static std::string Escape(std::string_view text);

    // The address followed by "?name=value&name=value". Only values are escaped. Without fields it ends in "?".
    static std::string WithQuery(std::string address, const WebFields& query);
};

}  // namespace engine
