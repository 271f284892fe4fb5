#include "engine/web/Uri.h"

#include <gmock/gmock.h>

using engine::Uri;
using testing::AnyOf;

TEST(Uri, EscapesTheValuesOfAQuery) {
    EXPECT_EQ(Uri::WithQuery("http://h/", {{"a", "x y"}, {"b c", "1&2"}, {"d", "ü~/"}}),
              "http://h/?a=x%20y&b c=1%262&d=%C3%BC~%2F");
    EXPECT_EQ(Uri::WithQuery("http://h/", {}), "http://h/?");
}

TEST(Uri, HidesSecretsFromTheLog) {
    const std::pair<const char*, const char*> cases[] = {
        {"https://cdn.org/a/b.bundle?token=secret#top", "https://cdn.org/a/b.bundle"},
        {"https://me:secret@cdn.org:80/a@b", "https://cdn.org:80/a@b"},
        {"https://me:se@cret@cdn.org", "https://cdn.org"},
        {"no address", "no address"},
        {"", ""},
    };
    for (const auto& [address, shown] : cases) EXPECT_EQ(Uri::ForLog(address), shown);
}

TEST(Uri, KnowsAHostHoweverItIsWritten) {
    const std::pair<const char*, const char*> cases[] = {
        {"http://CDN.Example.org/A", "cdn.example.org"},
        {"http://cdn.example.org:80/", "cdn.example.org"},
        {"HTTPS://kit:secret@cdn.example.org:443", "cdn.example.org"},
        {"https://cdn.example.org:80/", "cdn.example.org:80"},
        {"http://cdn.example.org:8080/", "cdn.example.org:8080"},
        {"http://[::1]:80/", "[::1]"},
    };
    for (const auto& [address, host] : cases) EXPECT_EQ(Uri::Parse(address)->host, host) << address;
}

TEST(Uri, GivesThePathAsItIsEscaped) {
    const struct {
        std::string address, scheme, path;
    } cases[] = {
        {"HTTPS://host:80/packs/a b/ü%20.bundle?v=1#top", "https", "/packs/a%20b/%C3%BC%20.bundle"},
        {"http://host", "http", "/"},
        {"http://host/a/../../../etc/passwd", "http", "/etc/passwd"},
        {"http://host/a/..%2F..%2Fb", "http", "/a/..%2F..%2Fb"},
        {"file:///etc/passwd", "file", "/etc/passwd"},
    };
    for (const auto& [address, scheme, path] : cases) {
        const auto uri = Uri::Parse(address);
        ASSERT_TRUE(uri) << address;
        EXPECT_EQ(uri->scheme, scheme);
        EXPECT_EQ(uri->path, path);
    }
    EXPECT_THAT(Uri::Parse("http://host/a/%2e%2e/b")->path, AnyOf("/a/%2e%2e/b", "/b")) << "newer curls resolve it";
    for (const char* none : {"", "/only/a/path", "www.host/a", "http://", "javascript:alert(1)"}) {
        EXPECT_FALSE(Uri::Parse(none)) << none;
    }
}
