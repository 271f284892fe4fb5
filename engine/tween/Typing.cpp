#include "engine/tween/Typing.h"

#include <cctype>
#include <cmath>

namespace engine {
namespace {

// Calls with each tag and each letter, of however many bytes.
template <class Visit>
void EachPiece(std::string_view text, Visit visit) {
    while (!text.empty()) {
        const std::size_t end = text.find('>');
        const bool isTag = text.size() > 1 && text[0] == '<' && end != std::string_view::npos &&
                           (text[1] == '/' || std::isalpha(static_cast<unsigned char>(text[1])));
        std::size_t size = isTag ? end + 1 : 1;
        while (!isTag && size < text.size() && (text[size] & 0xC0) == 0x80) ++size;
        visit(text.substr(0, size), isTag);
        text.remove_prefix(size);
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
