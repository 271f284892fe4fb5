#include "battle/events/EventScriptReader.h"

#include <algorithm>
#include <optional>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game::EventScriptReader {
namespace {

bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }

// What stands behind the first `mark`; nothing without one.
std::optional<std::string_view> After(std::string_view text, std::string_view mark) {
    const auto at = text.find(mark);
    return at == std::string_view::npos ? std::nullopt : std::optional(text.substr(at + mark.size()));
}

std::vector<std::string_view> SplitAt(std::string_view text, std::string_view mark) {
    std::vector<std::string_view> parts;
    while (const auto rest = After(text, mark)) {
        parts.push_back(text.substr(0, text.size() - rest->size() - mark.size()));
        text = *rest;
    }
    parts.push_back(text);
    return parts;
}

// The numbers of "if curStep == 64 or curStep == 128 then", each once; none when it is written in another way.
std::vector<int> ReadCondition(std::string_view line) {
    std::string condition(After(line, "if").value_or(""));
    if (!Contains(condition, "then")) return {};
    condition.erase(condition.find("then"));
    std::erase(condition, ' ');
    std::vector<int> numbers;
    for (const std::string_view part : SplitAt(condition, "or")) {
        const auto number = ParseNumber<int>(After(part, "==").value_or(""));
        if (!number) return {};
        if (std::ranges::count(numbers, *number) == 0) numbers.push_back(*number);
    }
    return numbers;
}

// What a call says. Its moment is still to be set.
std::optional<NoteEventData> ReadCall(std::string_view line) {
    const auto event = [](std::string tag, std::string name, std::string data1, std::string data2, std::string data3) {
        return NoteEventData(-1, std::move(tag), std::move(name), std::move(data1), std::move(data2), std::move(data3),
                             true, -1, -1, -1);
    };
    const bool isText = Contains(line, "makeLuaText") || Contains(line, "setTextString");
    const bool isTrigger = Contains(line, "triggerEvent");
    if (!isText && !isTrigger && !(Contains(line, "(") && Contains(line, ")"))) return std::nullopt;

    const std::vector<std::string> words = CallArguments(line);
    const std::string first = words.empty() ? "" : words[0], third = words.size() > 2 ? words[2] : "";
    const bool isLyric = first == "Lyric" || first == "lyric", isCharacter = first == "Change Character";
    const std::size_t needed = isText ? 2 : isTrigger && (isLyric || isCharacter) ? 3 : 1;
    if (words.size() < needed) {
        Log::Warning("An event script has a call that can't be read: {0}", Trimmed(line));
        return std::nullopt;
    }
    if (isText) {
        const bool isPlace = first == "set" || first == "sung";
        return event("makeLuaText-" + words[1], "Lyric", isPlace ? first : "", words[1], third);
    }
    if (isTrigger && isLyric) {
        return event("makeLuaText-" + words[1] + "-" + third, "Lyric", words[1], third,
                     words.size() > 3 ? words[3] : "");
    }
    if (isTrigger && isCharacter) {
        const auto name = [](const std::string& word) { return std::string(After(word, " ").value_or(word)); };
        return event(first + "-" + words[1] + "-" + third, first, name(words[1]), name(third), "");
    }
    const std::string whole(Trimmed(line));
    return event(whole, whole, "", "", "");
}

std::vector<NoteEventData> ReadBlocks(std::string_view script, std::string_view keyword, bool isSteps) {
    std::vector<NoteEventData> events;
    const std::string text = NormalizeSpaces(script);
    const std::vector<std::string_view> blocks = SplitAt(text, keyword);
    for (auto block = blocks.begin() + 1; block != blocks.end(); ++block) {
        const std::vector<std::string> lines = Split(*block, '\n');
        const std::string condition = std::string(keyword) + (lines.empty() ? "" : lines[0]);
        const std::vector<int> numbers = ReadCondition(condition);
        if (numbers.empty()) {
            Log::Warning("An event script has a condition that can't be read: {0}", Trimmed(condition));
            continue;
        }
        const std::span<const int> none;
        for (auto line = lines.begin() + 1; line != lines.end(); ++line) {
            const auto more = isSteps ? ReadStatement(*line, numbers, none) : ReadStatement(*line, none, numbers);
            events.insert(events.end(), more.begin(), more.end());
        }
    }
    return events;
}

}  // namespace

std::vector<NoteEventData> ReadStepEvents(std::string_view script) { return ReadBlocks(script, "if curStep", true); }
std::vector<NoteEventData> ReadBeatEvents(std::string_view script) { return ReadBlocks(script, "if curBeat", false); }

std::vector<NoteEventData> ReadStatement(std::string_view line, std::span<const int> steps,
                                         std::span<const int> beats) {
    const auto call = ReadCall(line);
    if (!call) return {};
    std::vector<NoteEventData> events;
    const auto addAll = [&](std::span<const int> moments, int NoteEventData::* moment) {
        for (const int at : moments) events.emplace_back(*call).*moment = at;
    };
    addAll(steps, &NoteEventData::curStep);
    addAll(beats, &NoteEventData::curBeat);
    return events;
}

std::string NormalizeSpaces(std::string_view text) {
    std::string result;
    for (const char letter : Trimmed(text)) {
        const bool isSpace = letter == ' ' || letter == '\t' || letter == '\v' || letter == '\f';
        if (!isSpace) {
            result += letter;
        } else if (!result.ends_with(' ')) {
            result += ' ';
        }
    }
    return result;
}

std::vector<std::string> CallArguments(std::string_view line) {
    const auto open = line.find('('), close = line.find(')');
    if (open == std::string_view::npos || close == std::string_view::npos || close < open) return {};
    std::string words(line.substr(open + 1, close - open - 1));
    std::erase_if(words, [](char letter) { return letter == '"' || letter == '\''; });
    return words.empty() ? std::vector<std::string>{""} : Split(words, ',');
}

}  // namespace game::EventScriptReader
