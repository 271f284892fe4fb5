#include "engine/storage/Json.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>
#include <random>

using namespace engine;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

std::string Rewritten(std::string_view text) { return Json::Parse(text).Write(); }

TEST(Json, ReadsWhatPeopleWrite) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {R"( {"b": [1, 2.50, -3e2], "a": {"x": null}, "c": "" } )", R"({"b":[1,2.5,-300],"a":{"x":null},"c":""})"},
        {"[1, // one, two\n2 // three\r, 3]", "[1,2,3]"},
        {"[TRUE, False, NULL, 007, +1, .5, 1.2.3, yes, NaN, Infinity]",
         R"([true,false,null,7,1,0.5,"1.2.3","yes","NaN","Infinity"])"},
        {R"(["TRUE", "null", "5"])", R"(["TRUE","null","5"])"},
        {R"({"a": 1, "b": 2, "a": 3})", R"({"a":3,"b":2})"},
        {R"({a: 1,, "b": [2,],})", R"({"a":1,"b":[2]})"},
        {R"({"open": [1, {"x": 2)", R"({"open":[1,{"x":2}]})"},
        {R"(["a // no comment, {} : \"quoted\" \/ \u00e9\ud83c\udfb5"])",
         R"(["a // no comment, {} : \"quoted\" / é🎵"])"},
        {"[\"\\\\ \\\" \\b\\t\\n\\f\\r \\u001f\\u0000 \x7F đ\"]",
         "[\"\\\\ \\\" \\b\\t\\n\\f\\r \\u001F\\u0000 \x7F đ\"]"},
        {"\xEF\xBB\xBF{}", "{}"},
        {R"("alone")", R"("alone")"},
        {"[1] 2 [3]", "[1]"},
        {"[1000000, 1234567890123, 0.1, 1e300]", "[1000000,1234567890123,0.1,1e+300]"},
        {"", "null"},
    };
    for (const auto& [written, meant] : cases) {
        EXPECT_EQ(Rewritten(written), meant) << written;
        EXPECT_EQ(Rewritten(meant), meant);
    }
}

TEST(Json, RejectsUnmatchedBracketsAndQuotes) {
    for (const char* text : {"}", "{}]", R"({"a": 1}})", "1]"}) {
        EXPECT_THAT([&] { Json::Parse(text); }, ThrowsMessage<std::exception>("JSON Parse: Too many closing brackets"));
    }
    for (const char* text : {"\"", R"({"a": "b)", R"(["a\"])", "\"\\"}) {
        EXPECT_THAT([&] { Json::Parse(text); },
                    ThrowsMessage<std::exception>("JSON Parse: Quotation marks seems to be messed up."));
    }
    EXPECT_ANY_THROW(Json::Parse(std::string(1000000, '['))) << "the stack ends somewhere";
}

TEST(Json, AnObjectCanBeAskedForAsAWhole) {
    EXPECT_EQ(Json::ParseObject("{\"a\": [1,]} // and a note").Write(), R"({"a":[1]})");
    for (const char* text :
         {"", "null", "[{}]", "<html><style>p {color: red}</style></html>", R"({"a": [1, 2)", R"({"a": [1, 2])"}) {
        EXPECT_THROW(Json::ParseObject(text), std::runtime_error) << text;
    }
}

TEST(Json, ReadingAMissingMemberAddsIt) {
    Json json = Json::Parse(R"({"text": "12.9", "flag": true, "none": null, "zero": 0})");
    EXPECT_FALSE(json.Has("title"));
    EXPECT_EQ(json["title"].Text(), "");
    EXPECT_FALSE(json.Has("title")) << "reading it as text does not add it";
    EXPECT_EQ(json.Size(), 4u);
    EXPECT_EQ(json["int"].Int(), 0);
    EXPECT_EQ(json["float"].Float(), 0);
    EXPECT_FALSE(json["bool"].Bool());
    for ([[maybe_unused]] Json& element : json["array"]) ADD_FAILURE();
    EXPECT_EQ(json["object"]["inner"].Int(), 0);
    EXPECT_EQ(json.Write(), R"({"text":"12.9","flag":true,"none":null,"zero":0,"int":0,"float":0,"bool":false,)"
                            R"("array":[],"object":{"inner":0}})");
    EXPECT_EQ(json["text"].Int(), 12);
    EXPECT_EQ(json["flag"].Text(), "True");
    EXPECT_EQ(json["none"].Text(), "");
    EXPECT_TRUE(json["zero"].Bool()) << "any number";
    EXPECT_THROW(json["text"]["x"], std::runtime_error);
    EXPECT_THROW(json["zero"].begin(), std::runtime_error);
}

TEST(Json, AShortArrayReadsAsAbsentBehindItsEnd) {
    Json note = Json::Parse("[1500, -1]");
    EXPECT_EQ(note[1].Int(), -1);
    EXPECT_EQ(note[2].Text(), "");
    EXPECT_EQ(note[3].Int(), 0);
    EXPECT_EQ(note[9]["a"][2].Float(), 0);
    note[5] = 1;
    EXPECT_EQ(note[5].Text(), "");
    EXPECT_EQ(note.Write(), "[1500,-1]") << "reading makes it no longer";
}

TEST(Json, IsBuiltInOrder) {
    Json event;
    event["note_id"] = 3;
    event["note_tag"] = "Hey \"you\"";
    event["mustHitSection"] = false;
    Json log(Json::Type::Array);
    EXPECT_EQ(log.Write(), "[]");
    log.Add(event)["note_id"] = 4.5;
    log.Add({})["new"] = nullptr;
    EXPECT_EQ(log.Write(), R"([{"note_id":4.5,"note_tag":"Hey \"you\"","mustHitSection":false},{"new":null}])");
    EXPECT_EQ(event["note_id"].Int(), 3) << "a copy is independent";
    std::string names;
    for (Json& member : event) names += member.Name() + " ";
    EXPECT_EQ(names, "note_id note_tag mustHitSection ");
    int members = 0;
    for ([[maybe_unused]] Json& member : event) members += 1 + event[std::to_string(members)].Int();
    EXPECT_EQ(members, 3) << "a missing member may be read during the walk";
}

TEST(Json, FindsTheMembersOfLargeObjects) {
    std::string text = "{";
    for (int i = 0; i < 100000; ++i) text += "\"" + std::to_string(i % 50000) + "\":" + std::to_string(i) + ",";
    Json json = Json::Parse(text);
    EXPECT_EQ(json.Size(), 50000u);
    for (int i = 0; i < 50000; i += 7) ASSERT_EQ(json[std::to_string(i)].Int(), i + 50000);
    EXPECT_FALSE(json.Has("50000"));
}

// Texts with random changes: what can be read at all can be written, and read again.
TEST(Json, SurvivesAnyText) {
    const std::string valid = R"({"song": {"notes": [{"sectionNotes": [[1000, 1, 250.0, "Hey\n\u00e9", 62], []],
        "mustHitSection": true}], "bpm": 1.5e2, "x": null}, "a": "b//c"})";
    std::mt19937 chance(7);
    const auto below = [&](std::size_t end) { return chance() % end; };
    int parsed = 0;
    const int rounds = std::getenv("FUZZ_ROUNDS") ? std::atoi(std::getenv("FUZZ_ROUNDS")) : 2000;
    for (int round = 0; round < rounds; ++round) {
        std::string text = valid;
        for (std::size_t changes = 1 + below(6); changes > 0; --changes) {
            const std::size_t at = below(text.size());
            const std::size_t length = below(20);
            switch (below(4)) {
                case 0:
                    text[at] = static_cast<char>(below(256));
                    break;
                case 1:
                    text.erase(at, length);
                    break;
                case 2:
                    text.insert(at, text.substr(below(text.size()), length));
                    break;
                default:
                    text[at] = "{}[]\",:\\/u0 "[below(12)];
            }
            if (text.empty()) text = " ";
        }
        try {
            Json json = Json::Parse(text);
            ++parsed;
            const std::string written = json.Write();
            EXPECT_EQ(Rewritten(written), written) << text;
            for (Json& section : json["song"]["notes"]) section["sectionNotes"][0][2].Float();
        } catch (const std::runtime_error&) {
        }
    }
    EXPECT_GT(parsed, rounds / 10);
}

TEST(Json, ReadsValidJsonAsOthersDo) {
    const std::string texts[] = {
        R"({"a":[1,-2.5,1e-7,123456789012],"b":{"c":["x",true,false,null]},"":"","d":[[],{}]})",
        R"("\u0041\ud834\udd1e\\n\/")",
        "[0,-0,1.7976931348623157e308,5e-324]",
    };
    for (const std::string& text : texts) {
        EXPECT_EQ(nlohmann::json::parse(Rewritten(text)), nlohmann::json::parse(text)) << text;
    }
}

}  // namespace
