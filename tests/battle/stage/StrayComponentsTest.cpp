#include "engine/objects/Types.h"
#include "tests/Game.h"

using namespace engine;

namespace {

// A stage may hold any component, forget whatever that needs, and call it at any time with any value. What would fail
// here is the program itself: then the last line of its log names the component.
TEST(StrayComponents, EndNothing) {
    const std::string stage = R"(<scene>
        <object name="Camera" tag="MainCamera"><Camera/></object>
        <object name="Screen"><Canvas/><object name="Stray" size="10 10"><{0}/></object></object>
    </scene>)";
    Game game;
    for (const TypeInfo* type : Types::All()) {
        if (!type->createComponent) continue;
        Log::Info("There is a stray {0}", type->name);
        game.Write("scenes/Stage.xml", Format(stage, type->name));
        game.Open("Stage");
        game.Step();
        for (const TypeInfo* each = type; each; each = each->Base()) {
            for (const HandlerInfo& handler : each->handlers) {
                for (const Value& value : {Value(), Value(1), Value("x")}) {
                    if (!Scenes::FindObject("Screen/Stray")) game.Open("Stage");  // it has closed or left the last one
                    const Ref<Object> stray = Scenes::FindObject("Screen/Stray");
                    if (!stray) continue;
                    Event<> call;
                    call.Add(*stray, [&] { stray->Send(handler.name, value); });
                    call.Raise();
                    game.Step();
                }
            }
        }
    }
}

}  // namespace
