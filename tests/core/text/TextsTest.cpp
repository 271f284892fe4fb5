#include "core/settings/SettingController.h"
#include "core/text/FormatUtil.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "tests/Game.h"

using namespace game;

TEST(Texts, GroupThousandsOnEveryDevice) {
    const std::pair<double, const char*> cases[] = {{0, "0"},          {999, "999"},
                                                    {1000, "1,000"},   {1234567, "1,234,567"},
                                                    {-1500, "-1,500"}, {2147483647, "2,147,483,647"}};
    const Game game;
    for (const auto& [number, text] : cases) EXPECT_EQ(FormatUtil::FormatThousands(number), text);
}

TEST(Texts, WriteNumbersAndLabelsAsEachLanguageDoes) {
    const Game game({}, World::Assets::OfTheGame);
    const char* const expected[] = {"Punkte: 12.345 | 97,25",    "Score: 12,345 | 97.25",
                                    "Puntos: 12.345 | 97,25",    "Score\u00A0: 12\u202F345 | 97,25",
                                    "Punti: 12.345 | 97,25",     "スコア：12,345 | 97.25",
                                    "점수: 12,345 | 97.25",      "Pontos: 12.345 | 97,25",
                                    "Очки: 12\u00A0345 | 97,25", "Điểm: 12.345 | 97,25",
                                    "得分：12,345 | 97.25"};
    for (int language = 0; const char* text : expected) {
        SettingController::SetCurrentLanguage(language++);
        EXPECT_EQ(
            Labelled("Score", StringUtil::FormatGroupedNumber(12345)) + " | " + StringUtil::FormatNumber(97.25, "0.##"),
            text);
    }
}

TEST(Texts, FoldVietnameseLettersForTheSearch) {
    const std::pair<const char*, const char*> cases[] = {{"Đường phố", "Duong pho"},
                                                         {"ÁNH Sáng", "ANH Sang"},
                                                         {"Ỷ lại, kỹ", "Y lai, ky"},
                                                         {"Für Elise 🎵 \xFF", "Für Elise 🎵 \xFF"},
                                                         {"", ""}};
    for (const auto& [text, plain] : cases) EXPECT_EQ(StringUtil::RemoveVietnameseDiacritics(text), plain);
}

TEST(Texts, TellAMailAddress) {
    for (const char* good : {"juno@duelody.example", "Juno.K+news@mail.duelody.example", "a@b.c", "a@1-2.x\n"}) {
        EXPECT_TRUE(StringUtil::IsValidEmail(good)) << good;
    }
    for (const char* bad : {"", "@", "juno", "juno@duelody", "@b.c", "a@", "a..b@c.d", ".a@b.c", "a.@b.c", "a@b.c.",
                            "a@.b.c", "a@-b.c", "a@b-.c", "a@b@c.d", " a@b.c", "a@b.c ", "a@b.c\n\n", "ü@b.c"}) {
        EXPECT_FALSE(StringUtil::IsValidEmail(bad)) << bad;
    }
    EXPECT_FALSE(StringUtil::IsValidEmail(std::string(1'000'000, 'a') + "@" + std::string(1'000'000, 'a')));
}

TEST(Texts, ShowTimes) {
    struct Case {
        int seconds;
        const char *clock, *duration;
    };
    const Case cases[] = {{-5, "00", "0sec"},
                          {0, "00", "0sec"},
                          {59, "59", "59sec"},
                          {60, "01:00", "1m 0sec"},
                          {600, "10:00", "10m 0sec"},
                          {3605, "1:05", "1h 5sec"},  // no minutes
                          {3725, "1:02:05", "1h 2m 5sec"},
                          {86400, "1:00", "1d 0sec"},
                          {2 * 86400 + 3725, "2:1:02:05", "2d 1h 2m 5sec"}};
    for (const auto& [seconds, clock, duration] : cases) {
        EXPECT_EQ(FormatUtil::FormatClock(seconds), clock);
        EXPECT_EQ(FormatUtil::FormatDuration(seconds), duration);
    }
}

TEST(Texts, FindAnEntryInAnyCase) {
    const std::vector<std::string> songs{"Neon", "ĐƯỜNG"};
    EXPECT_TRUE(FormatUtil::ContainsIgnoreCase(songs, "neoN"));
    EXPECT_TRUE(FormatUtil::ContainsIgnoreCase(songs, "đường"));
    EXPECT_FALSE(FormatUtil::ContainsIgnoreCase(songs, "neo"));
}
