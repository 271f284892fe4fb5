#include "engine/tween/Typing.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"

namespace engine {
namespace {

// Calls with each tag and each letter.
template <class Visit>
void EachPiece(std::string_view text, Visit visit) {
    while (!text.empty()) {
        std::string_view rest = text;
        const bool isTag = text.starts_with("<color=") || text.starts_with("</color>");
        if (isTag) {
            rest.remove_prefix(std::min(text.find('>'), text.size() - 1) + 1);
        } else {
            TakeCharacter(rest);
        }
        visit(text.substr(0, text.size() - rest.size()), isTag);
        text = rest;
    }
}

}  // namespace

void TypePart(std::string_view text, float share, std::string& shown) {
    int letters = 0;
    EachPiece(text, [&](std::string_view, bool isTag) { letters += isTag ? 0 : 1; });
    int left = static_cast<int>(std::floor(static_cast<float>(letters) * share));
    shown.clear();
    EachPiece(text, [&](std::string_view piece, bool isTag) {
        if (isTag || left-- > 0) shown += piece;
    });
}

}  // namespace engine
