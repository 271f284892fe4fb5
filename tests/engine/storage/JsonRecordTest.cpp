#include "engine/storage/JsonRecord.h"

#include <gmock/gmock.h>

#include "engine/objects/Describe.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

enum class Genre { Waltz, Polka = 7 };

struct Opponent {
    std::string name = "Anonymous";
    bool isLocal = false;
};
DESCRIBE(Opponent, FIELDS(name, isLocal))

struct Request {
    std::string os = "android";
    virtual ~Request() = default;
};
DESCRIBE(Request, FIELDS(os))

struct ScoreRequest : Request {
    int score = 30;
    float accuracy = 0.1f;
    Genre genre = Genre::Waltz;
    Opponent player;
    std::vector<Opponent> others;
    std::vector<std::string> tags;
    Ref<Object> stage;
};
DESCRIBE(ScoreRequest, BASE(Request) FIELDS(score, accuracy, genre, player, others, tags, stage))

TEST(JsonRecord, WritesFieldsInOrder) {
    ScoreRequest request;
    request.others.resize(1);
    request.others[0].name = "Zoë \"Z\"";
    request.tags = {"a", ""};
    const Request& asBase = request;
    EXPECT_EQ(ToJson(asBase), R"({"os":"android","score":30,"accuracy":0.1,"genre":0,)"
                              R"("player":{"name":"Anonymous","isLocal":false},)"
                              R"("others":[{"name":"Zoë \"Z\"","isLocal":false}],"tags":["a",""]})");
}

TEST(JsonRecord, TakesWhatFitsAndKeepsTheRest) {
    const auto read = FromJson<ScoreRequest>(R"({"score": 1e20, "genre": 7, "accuracy": "2.5", "unknown": [{}],
        "player": {"isLocal": true}, "others": [{"name": "Ann", "isLocal": "true"}, null], "tags": 5, "os": null})");
    EXPECT_EQ(read.score, std::numeric_limits<int>::max());
    EXPECT_EQ(read.genre, Genre::Polka);
    EXPECT_EQ(read.accuracy, 2.5f);
    EXPECT_EQ(read.player.name, "Anonymous");
    EXPECT_TRUE(read.player.isLocal);
    ASSERT_EQ(read.others.size(), 2u);
    EXPECT_EQ(read.others[0].name, "Ann");
    EXPECT_TRUE(read.others[0].isLocal);
    EXPECT_EQ(read.os, "android");
    EXPECT_EQ(ToJson(FromJson<ScoreRequest>(ToJson(read))), ToJson(read));
}

TEST(JsonRecord, RejectsWhatIsNoJsonObject) {
    const std::string nested = R"({"player":)";
    std::string deep;
    for (int i = 0; i < 100000; ++i) deep += nested;
    for (const std::string& text : {std::string("<html>{\"score\": 1}</html>"), std::string(), std::string("[]"),
                                    std::string("{\"score\": 1"), deep + "{}" + std::string(100000, '}')}) {
        EXPECT_ANY_THROW(FromJson<ScoreRequest>(text)) << text.substr(0, 40);
    }
    EXPECT_THAT([] { FromJson<Opponent>("<!DOCTYPE html>"); },
                ThrowsMessage<std::runtime_error>(HasSubstr("<!DOCTYPE")));
}

}  // namespace
