/*
 * Turns the text of a conversation into a list of lines, in their order. The first character
 * decides which of two readers gets it. Only the JSON reader fills in boxState and sound; plain
 * lines leave them empty.
 */
#include "ui/Conversation.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/storage/Json.h"

namespace game {
namespace {

std::vector<ConversationLine> ReadEntries(std::string_view text) {
    std::vector<ConversationLine> conversation;
    Json root = Json::ParseObject(text);
    for (Json& entry : root["dialogue"]) {
        conversation.push_back({.speaker = entry["portrait"].Text(),
                                .expression = entry["expression"].Text(),
                                .text = entry["text"].Text(),
                                .boxState = entry["boxState"].Text(),
                                .sound = entry["sound"].Text()});
    }
    return conversation;
}

std::vector<ConversationLine> ReadPlainLines(std::string_view text) {
    auto lines = Split(text, '\n');
    for (std::string& line : lines) line = Trimmed(line);
    // Blank lines go first, since a single one, having no colons, would make hasExpression false
    // for the whole text.
    std::erase(lines, "");
    // One line with fewer than three colons is enough to read all of them as lines without an
    // expression.
    const bool hasExpression =
        std::ranges::all_of(lines, [](const auto& line) { return std::ranges::count(line, ':') >= 3; });
    const std::size_t textField = hasExpression ? 2 : 1;

    std::vector<ConversationLine> conversation;
    for (const std::string& line : lines) {
        // The colon at the start is cut off, so ":juno:You again?" gives "juno" and "You again?".
        const auto fields = Split(std::string_view(line).substr(1), ':');
        if (fields.size() <= textField || line.size() <= textField + 1) continue;
        // The text may hold colons itself: "Me again" and " with a better song." are joined with
        // one again.
        conversation.push_back({.speaker = fields[0],
                                .expression = hasExpression ? fields[1] : "",
                                .text = Join({fields.begin() + static_cast<long>(textField), fields.end()}, ':')});
    }
    return conversation;
}

}  // namespace

std::vector<ConversationLine> ReadConversation(std::string_view text) {
    // The brace must be the very first character; even a space before it makes the text plain
    // lines.
    if (!text.starts_with('{')) return ReadPlainLines(text);
    try {
        return ReadEntries(text);
    } catch (const std::exception& error) {
        Log::Exception("A conversation can't be read", error);
        return {};
    }
}

}  // namespace game
