#include "engine/services/Console.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"

namespace engine {

void Console::Run(std::string line) {
    std::string_view argument = Trimmed(line);
    const std::string_view word = argument.substr(0, argument.find(' '));
    argument = Trimmed(argument.substr(word.size()));
    Log::Info("> {0}", line);
    input->text.clear();
    input->Write();

    const auto command = std::find_if(commands_.begin(), commands_.end(), [&](auto& c) { return c.word == word; });
    if (command == commands_.end()) {
        for (const Command& each : commands_) Log::Info("{0}: {1}", each.word, each.description);
    } else if (!command->call(argument)) {
        Log::Info("{0} takes a number, not \"{1}\"", word, argument);
    }
}

void Console::Toggle() {
    if (!Application::IsInDevelopment()) return;
    window->SetActive(!window->IsActive());
    if (window->IsActive()) input->Write();
}

void Console::OnFrame() {
    if (Input::IsKeyDown("F1")) Toggle();
    if (window->IsActive()) log->text = Log::Recent();
}

DESCRIBE(Console, BASE(Component) FIELDS(window, log, input) HANDLERS(Run, Toggle))

}  // namespace engine
