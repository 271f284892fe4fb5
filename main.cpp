#include "engine/Engine.h"
#include "engine/scenes/Scenes.h"

int main() {
    engine::Engine engine;
    engine::Scenes::Load("Title");
    engine.Run();
}
