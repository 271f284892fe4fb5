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

// Shows the log over a running game and takes commands, such as "coins 500". Place the template ui/Console in a scene;
// F1 opens and closes it. It works only while Application::IsInDevelopment, so that players can't cheat.
//
//     console.AddCommand("coins", "Give coins", &GiveCoins);  // void GiveCoins(int amount)
class Console : public Component {
public:
    Ref<Object> window;
    Ref<Text> log;
    Ref<TextInput> input;

    // The word calls a function, which can take the rest of the line as a number or a text.
    template <class... Argument>
    void AddCommand(std::string word, std::string description, void (*call)(Argument...)) {
        commands_.push_back({std::move(word), std::move(description),
                             [call](std::string_view argument) { return Call(call, argument); }});
    }

    void Run(std::string line);  // an unknown word lists all commands
    void Toggle();

protected:
    void OnFrame() override;

private:
    struct Command {
        std::string word, description;
        std::function<bool(std::string_view argument)> call;  // false when the argument is not of the function's type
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
