#include "engine/storage/Json.h"

#include <strings.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr std::size_t few = 16;       // members, which are found without an index
constexpr std::size_t deepest = 500;  // brackets in each other; more would only exhaust the stack

bool IsWord(const std::string& text, const char* word) { return strcasecmp(text.c_str(), word) == 0; }

// Goes through a text once, and hangs every value into the innermost bracket that is open.
class Parser {
public:
    Json Read(std::string_view text);
    bool IsComplete() const { return open_.empty(); }

private:
    void ReadQuoted(std::string_view& text);
    void HangToken();
    Json& Hang(Json value);

    Json root_, ignored_;  // ignored: what follows the root
    std::vector<Json*> open_;
    std::string name_, token_;
    bool isQuoted_ = false;  // the token had quotation marks: it is a text, whatever it says
};

Json Parser::Read(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    while (!text.empty()) {
        if (text.starts_with("//")) {
            text.remove_prefix(std::min(text.find_first_of("\r\n"), text.size()));
            continue;
        }
        const char c = text.front();
        text.remove_prefix(1);
        switch (c) {
            case '"':
                ReadQuoted(text);
                break;
            case '{':
            case '[':
                if (open_.size() == deepest) throw std::runtime_error("JSON Parse: Too many opening brackets");
                HangToken();
                open_.push_back(&Hang(Json(c == '{' ? Json::Type::Object : Json::Type::Array)));
                break;
            case '}':
            case ']':
                if (open_.empty()) throw std::runtime_error("JSON Parse: Too many closing brackets");
                HangToken();
                open_.pop_back();
                break;
            case ',':
                HangToken();
                break;
            case ':':
                name_ = std::exchange(token_, {});
                isQuoted_ = false;
                break;
            case ' ':
            case '\t':
            case '\r':
            case '\n':
                break;
            default:
                token_ += c;
        }
    }
    HangToken();
    return std::move(root_);
}

void Parser::ReadQuoted(std::string_view& text) {
    isQuoted_ = true;
    while (true) {
        const std::size_t next = text.find_first_of("\"\\");
        if (next == std::string_view::npos) {
            throw std::runtime_error("JSON Parse: Quotation marks seems to be messed up.");
        }
        token_ += text.substr(0, next);
        const bool isEnd = text[next] == '"';
        text.remove_prefix(next + 1);
        if (isEnd) return;
        if (!text.empty()) AppendCharacter(token_, TakeEscaped(text));
    }
}

void Parser::HangToken() {
    if (isQuoted_) {
        Hang(token_);
    } else if (IsWord(token_, "true") || IsWord(token_, "false")) {
        Hang(IsWord(token_, "true"));
    } else if (IsWord(token_, "null")) {
        Hang(nullptr);
    } else if (const auto number = ParseNumber<double>(token_)) {
        Hang(*number);
    } else if (!token_.empty()) {
        Hang(token_);
    }
    token_.clear();
    isQuoted_ = false;
}

Json& Parser::Hang(Json value) {
    const std::string name = std::exchange(name_, {});
    if (!open_.empty() && open_.back()->GetType() == Json::Type::Array) return open_.back()->Add(std::move(value));
    const bool isRoot = open_.empty() && root_.GetType() == Json::Type::Absent;
    Json& place = isRoot ? root_ : open_.empty() ? ignored_ : (*open_.back())[name];
    place = std::move(value);
    return place;
}

void WriteQuoted(std::string& text, std::string_view plain) {
    constexpr std::string_view escaped = "\\\"\b\t\n\f\r", names = "\\\"btnfr", digits = "0123456789ABCDEF";
    text += '"';
    for (const char c : plain) {
        if (const std::size_t name = escaped.find(c); name != std::string_view::npos) {
            (text += '\\') += names[name];
        } else if (static_cast<unsigned char>(c) < 0x20) {
            ((text += "\\u00") += digits[c / 16]) += digits[c % 16];
        } else {
            text += c;
        }
    }
    text += '"';
}

}  // namespace

Json::Json(const Json& other) : type_(other.type_), number_(other.number_), text_(other.text_) {
    children_.reserve(other.children_.size());
    for (const auto& child : other.children_) {
        children_.push_back(std::make_unique<Json>(*child));
        children_.back()->name_ = child->name_;
    }
}

Json& Json::operator=(Json other) noexcept {
    if (this != &Beyond()) Swap(other);
    return *this;
}

void Json::Swap(Json& other) noexcept {
    std::swap(type_, other.type_);
    std::swap(number_, other.number_);
    text_.swap(other.text_);
    children_.swap(other.children_);
    byName_.swap(other.byName_);
}

Json& Json::Beyond() {
    static Json beyond;
    return beyond;
}

Json Json::Parse(std::string_view text) { return Parser().Read(text); }

Json Json::ParseObject(std::string_view text) {
    Parser parser;
    Json json = parser.Read(text);
    if (json.type_ != Type::Object || !parser.IsComplete()) {
        const std::size_t shown = std::min<std::size_t>(text.find_first_of("\r\n"), 80);
        throw std::runtime_error("JSON Parse: This is no whole object: " + std::string(text.substr(0, shown)));
    }
    return json;
}

int Json::Int() { return Truncate<int>(Number()); }

double Json::Number() {
    if (type_ == Type::Absent) *this = 0;
    return type_ == Type::Text ? ParseNumber<double>(text_).value_or(0) : number_;
}

bool Json::Bool() {
    if (type_ == Type::Absent) *this = false;
    if (type_ == Type::Text) return !text_.empty() && !IsWord(text_, "false");
    return type_ == Type::Number || number_ != 0;
}

std::string Json::Text() const {
    if (type_ == Type::Bool) return FormatValue(number_ != 0).Text();
    return type_ == Type::Number ? FormatValue(number_).Text() : text_;
}

bool Json::Has(std::string_view key) const {
    const Json* member = Find(key);
    return member && member->type_ != Type::Absent;
}

Json& Json::operator[](std::string_view key) {
    ReadAs(Type::Object);
    if (type_ == Type::Absent) return Beyond();
    if (Json* member = Find(key)) return *member;
    Json& member = *children_.emplace_back(std::make_unique<Json>());
    member.name_ = key;
    return member;
}

std::size_t Json::Size() {
    if (type_ != Type::Object) ReadAs(Type::Array);
    if (type_ == Type::Array) return children_.size();
    return static_cast<std::size_t>(std::count_if(children_.begin(), children_.end(),
                                                  [](const auto& child) { return child->type_ != Type::Absent; }));
}

Json& Json::operator[](std::size_t index) {
    if (type_ != Type::Object) ReadAs(Type::Array);
    if (type_ == Type::Array && index < children_.size()) return *children_[index];
    for (Json& child : *this) {
        if (index-- == 0) return child;
    }
    return Beyond();
}

Json& Json::Add(Json value) {
    ReadAs(Type::Array);
    if (type_ == Type::Absent) return Beyond();
    if (value.type_ == Type::Absent) value = nullptr;
    return *children_.emplace_back(std::make_unique<Json>(std::move(value)));
}

Json::Iterator Json::begin() {
    if (type_ != Type::Object) ReadAs(Type::Array);
    return Iterator(children_);
}

// An absent or null node becomes what it is read as.
void Json::ReadAs(Type type) {
    if (type_ == type || this == &Beyond()) return;
    if (type_ != Type::Absent && type_ != Type::Null) {
        throw std::runtime_error("JSON: \"" + name_ + "\" is no " + (type == Type::Array ? "array" : "object"));
    }
    type_ = type;
}

Json* Json::Find(std::string_view key) const {
    if (type_ != Type::Object) return nullptr;
    if (children_.size() <= few) {
        for (const auto& child : children_) {
            if (child->name_ == key) return child.get();
        }
        return nullptr;
    }
    if (!byName_) byName_ = std::make_unique<Index>();
    for (std::size_t i = byName_->size(); i < children_.size(); ++i) {
        byName_->emplace(children_[i]->name_, children_[i].get());
    }
    const auto found = byName_->find(key);
    return found == byName_->end() ? nullptr : found->second;
}

std::string Json::Write() const {
    std::string text;
    WriteTo(text);
    return text;
}

void Json::WriteTo(std::string& text) const {
    if (type_ == Type::Text) {
        WriteQuoted(text, text_);
    } else if (type_ == Type::Bool) {
        text += number_ != 0 ? "true" : "false";
    } else if (type_ == Type::Number && std::isfinite(number_)) {
        text += Text();
    } else if (type_ == Type::Array || type_ == Type::Object) {
        const bool isObject = type_ == Type::Object;
        text += isObject ? '{' : '[';
        const std::size_t start = text.size();
        for (const auto& child : children_) {
            if (child->type_ == Type::Absent) continue;
            if (text.size() > start) text += ',';
            if (isObject) {
                WriteQuoted(text, child->name_);
                text += ':';
            }
            child->WriteTo(text);
        }
        text += isObject ? '}' : ']';
    } else {
        text += "null";
    }
}

}  // namespace engine
