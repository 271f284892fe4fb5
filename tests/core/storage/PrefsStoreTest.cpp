#include "core/storage/PrefsStore.h"

#include "engine/base/Date.h"
#include "tests/Game.h"

using namespace game;
using testing::Contains;
using testing::EndsWith;

namespace {

class AnyStore : public PrefsStore {
public:
    using PrefsStore::DeleteValue;
    using PrefsStore::GetValue;
    using PrefsStore::SetValue;
};

template <class Call>
std::string ErrorOf(Call call) {
    try {
        call();
    } catch (const std::invalid_argument& error) {
        return error.what();
    }
    return "none";
}

}  // namespace

TEST(PrefsStore, KeepsIntsFloatsAndTexts) {
    Game game;
    AnyStore store;
    store.SetValue("int", 7);
    EXPECT_THAT(Log::Recent(), EndsWith("typecode: Int32, 9\n"));
    store.SetValue("float", 1.5f);
    EXPECT_THAT(Log::Recent(), EndsWith("typecode: Single, 13\n"));
    store.SetValue("text", std::string("seven"));
    EXPECT_THAT(Log::Recent(), EndsWith("typecode: String, 18\n"));
    EXPECT_EQ(Preferences::GetInt("int"), 7);
    EXPECT_EQ(store.GetValue("int", 0), 7);
    EXPECT_EQ(store.GetValue("float", 0.0f), 1.5f);
    EXPECT_EQ(store.GetValue<std::string>("text", ""), "seven");
    store.DeleteValue("int");
    EXPECT_EQ(store.GetValue("int", 4), 4);
}

TEST(PrefsStore, RefusesAllElse) {
    Game game;
    AnyStore store;
    const auto refuses = [&](auto value, const std::string& type) {
        EXPECT_EQ(ErrorOf([&] { store.SetValue("key", value); }), "Unsupport type: " + type);
        EXPECT_EQ(ErrorOf([&] { store.GetValue("key", value); }), "Unsupport type: " + type + ", " + type);
        EXPECT_FALSE(Preferences::Has("key")) << type;
    };
    refuses(true, "Boolean");
    refuses(1.5, "Double");
    refuses(1u, "UInt32");
    refuses(std::int64_t{1}, "Int64");
    refuses(Date(), "DateTime");
}
