#include "core/CommonUtils.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

bool IsNameCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c == '.';
}

}  // namespace

bool CommonUtils::Compare(CompareMode mode, double actual, double target) {
    switch (mode) {
        case CompareMode::MORE_THAN:
            return actual > target;
        case CompareMode::LESS_THAN:
            return actual < target;
        default:
            return actual == target;
    }
}

std::string CommonUtils::CompareModeText(CompareMode mode, std::string_view color) {
    const char* sign = mode == CompareMode::LESS_THAN ? "<" : mode == CompareMode::MORE_THAN ? ">" : "=";
    return color.empty() ? sign : Format("<color={0}>{1}</color>", color, sign);
}

std::string CommonUtils::OrdinalText(int number) {
    if (number < 1) throw std::invalid_argument(Format("number {0} is invalid order", number));
    return std::to_string(number) + (number == 1 ? "st" : number == 2 ? "nd" : number == 3 ? "rd" : "th");
}

std::string CommonUtils::DateText(const Date& date) { return date.Text("yyyy-MM-dd HH:mm:ss"); }

std::string CommonUtils::KeepNameCharacters(std::string_view text) {
    std::string kept;
    std::ranges::copy_if(text, std::back_inserter(kept), IsNameCharacter);
    return kept;
}

std::string CommonUtils::DifficultySuffix(DifficultMode difficulty) {
    switch (difficulty) {
        case DifficultMode::easy:
            return "-easy";
        case DifficultMode::hard:
            return "-hard";
        case DifficultMode::hell:
            return "-hell";
        default:
            return "";
    }
}

void CommonUtils::AttachResetScale(Object& child, Object* parent) {
    child.SetParent(parent);
    child.scale = {1, 1, 1};
}

void CommonUtils::DestroyChildren(Object& object) {
    for (const auto& child : object.Children()) child->Destroy();
}

void CommonUtils::ClearButtonListeners(Button& button) {
    button.onClick.SetAuthoredEnabled(false);
    button.onClick.RemoveAllAdded();
}

DESCRIBE_ENUM(CompareMode, MEMBERS(EQUALS, LESS_THAN, MORE_THAN))

}  // namespace game
