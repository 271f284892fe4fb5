#pragma once

#include <iterator>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

namespace engine {

// A JSON text as a tree of nodes. It forgives what people write, such as comments behind "//" and a comma too many, and
// nodes convert to what they are read as:
//
//     Json chart = Json::Parse(text);
//     for (Json& section : chart["song"]["notes"]) times.push_back(section[0].Float());
//
// A member that is missing reads as 0, false or empty, and is a member from then on; only reading it as text leaves no
// trace. Asking a text, a number or a bool for members or elements throws, and so does asking an array for members.
class Json {
public:
    enum class Type { Absent, Null, Bool, Number, Text, Array, Object };

    Json() = default;                          // absent, until something is put into it
    explicit Json(Type type) : type_(type) {}  // an empty array or object
    Json(std::nullptr_t) : type_(Type::Null) {}
    template <class T>
        requires std::is_arithmetic_v<T>
    Json(T value) : type_(std::is_same_v<T, bool> ? Type::Bool : Type::Number), number_(static_cast<double>(value)) {}
    template <class T>
        requires std::is_convertible_v<T, std::string_view>
    Json(const T& text) : type_(Type::Text), text_(std::string_view(text)) {}
    Json(const Json& other);
    Json(Json&& other) noexcept { Swap(other); }
    Json& operator=(Json other) noexcept;

    static Json Parse(std::string_view text);        // throws when brackets or quotation marks don't match
    static Json ParseObject(std::string_view text);  // throws, too, when that is no object, or one that is cut off
    std::string Write() const;                       // compact, with members in the order in which they came

    Type GetType() const { return type_; }
    int Int();  // towards zero
    float Float() { return static_cast<float>(Number()); }
    double Number();           // also of a text that is one
    bool Bool();               // true for any number, and for any text but "false" and ""
    std::string Text() const;  // without quotation marks; "" for null, arrays and objects

    // Of objects.
    bool Has(std::string_view key) const;
    Json& operator[](std::string_view key);
    const std::string& Name() const { return name_; }  // the key under which this node is a member

    // Of arrays, and of the members of objects. An index past the end gives an absent node, and adds none.
    std::size_t Size();
    Json& operator[](std::size_t index);
    Json& Add(Json value);

    class Iterator;
    Iterator begin();
    std::default_sentinel_t end() const { return {}; }

private:
    static Json& Beyond();            // what stands behind the end of any array; it stays absent
    void Swap(Json& other) noexcept;  // all but the name, which belongs to the place in the tree
    void ReadAs(Type type);
    Json* Find(std::string_view key) const;
    void WriteTo(std::string& text) const;

    Type type_ = Type::Absent;
    double number_ = 0;
    std::string text_, name_;
    using Children = std::vector<std::unique_ptr<Json>>;
    Children children_;  // with absent ones for members that were asked for and not set
    using Index = std::unordered_map<std::string_view, Json*>;
    mutable std::unique_ptr<Index> byName_;  // of an object with many members
};

// Goes by number, since the loop may read members that are missing, and so add them.
class Json::Iterator {
public:
    Json& operator*() const { return *children_[at_]; }
    Iterator& operator++() {
        ++at_;
        SkipAbsent();
        return *this;
    }
    bool operator==(std::default_sentinel_t) const { return at_ == end_; }

private:
    friend class Json;
    explicit Iterator(const Children& children) : children_(children), end_(children.size()) { SkipAbsent(); }
    void SkipAbsent() {
        while (at_ != end_ && children_[at_]->type_ == Type::Absent) ++at_;
    }

    const Children& children_;
    std::size_t at_ = 0, end_;
};

}  // namespace engine
