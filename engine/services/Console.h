#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Format.h"
#include "engine/interface/Text.h"
#include "engine/interface/TextInput.h"

namespace engine {

// Shows the log over a running game and takes commands, such as "coins 500". It stands in assets/ui/Console.xml, to be
// put into any scene, and comes and goes with F1: only where Application::IsInDevelopment, since players would cheat.
class Console : public Component {
public:
    Ref<Object> window;
    Ref<Text> log;
    Ref<TextInput> input;

    // A word that calls a function, with what stands behind it as a number or a text if the function wants one.
    template <class... Argument>
    void AddCommand(std::string word, std::string description, void (*call)(Argument...)) {
        commands_.push_back({std::move(word), std::move(description),
                             [call](std::string_view argument) { return Call(call, argument); }});
    }

    void Run(const std::string& line);  // a word that it does not know lists those that it does
    void Toggle();

protected:
    void OnFrame() override;

private:
    struct Command {
        std::string word, description;
        std::function<bool(std::string_view argument)> call;  // false when the function can't take that
    };

    static bool Call(void (*call)(), std::string_view) {
        call();
        return true;
    }
    template <class Argument>
    static bool Call(void (*call)(Argument), std::string_view text) {
        using Value = std::remove_cvref_t<Argument>;
        if constexpr (std::is_arithmetic_v<Value>) {
            const auto number = ParseNumber<Value>(text);
            if (number) call(*number);
            return number.has_value();
        } else {
            call(Value(text));
            return true;
        }
    }

    std::vector<Command> commands_;
};

}  // namespace engine
