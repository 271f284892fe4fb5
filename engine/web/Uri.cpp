/*
 * Takes addresses apart with libcurl's parser and puts escaped ones together by hand. Parse and
 * Escape share one escaping function and differ in the characters they let through. ForLog only
 * cuts text, so it also gives a result for an address that can't be parsed.
 */
#include "engine/web/Uri.h"

#include <curl/curl.h>

#include <memory>

#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr std::string_view reserved = ":/?#[]@!$&'()*+,;=%";  // what has a meaning in a whole address

// Works byte by byte, so a letter of several UTF-8 bytes gives several groups: "é" becomes
// "%C3%A9", and a space "%20".
std::string Escaped(std::string_view text, std::string_view kept = {}) {
    constexpr std::string_view free = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    constexpr char digits[] = "0123456789ABCDEF";
    std::string escaped;
    for (const char c : text) {
        if (free.find(c) != std::string_view::npos || kept.find(c) != std::string_view::npos) {
            escaped += c;
        } else {
            // A plain char may be negative, which would give an index outside of digits.
            const auto byte = static_cast<unsigned char>(c);
            escaped += {'%', digits[byte >> 4], digits[byte & 15]};
        }
    }
    return escaped;
}

}  // namespace

std::optional<Uri> Uri::Parse(std::string_view address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), curl_url_cleanup);
    // Spaces and other characters unfit for an address are escaped first. "%" is kept, so what is
    // already escaped isn't escaped twice.
    const std::string escaped = Escaped(address, reserved);
    if (curl_url_set(parsed.get(), CURLUPART_URL, escaped.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK) return {};
    const auto part = [&](CURLUPart which) {
        char* text = nullptr;
        curl_url_get(parsed.get(), which, &text, CURLU_NO_DEFAULT_PORT);
        const std::unique_ptr<char, decltype(&curl_free)> owner(text, curl_free);
        return std::string(text ? text : "");
    };
    const std::string port = part(CURLUPART_PORT);
    return Uri{.scheme = part(CURLUPART_SCHEME),
               .host = LowerCase(part(CURLUPART_HOST)) + (port.empty() ? "" : ":" + port),
               .path = part(CURLUPART_PATH)};
}

std::string Uri::ForLog(std::string_view address) {
    std::string shown(address.substr(0, address.find_first_of("?#")));
    const auto scheme = shown.find("://");
    const auto host = scheme == std::string::npos ? 0 : scheme + 3;
    const auto user = shown.substr(host, shown.find('/', host) - host).rfind('@');
    return user == std::string::npos ? shown : shown.erase(host, user + 1);
}

std::string Uri::Escape(std::string_view text) { return Escaped(text); }

std::string Uri::WithQuery(std::string address, const WebFields& query) {
    char before = '?';
    if (query.empty()) address += before;
    for (const auto& [name, value] : query) {
        address += before + name + '=' + Escape(value);
        before = '&';
    }
    return address;
}

}  // namespace engine
