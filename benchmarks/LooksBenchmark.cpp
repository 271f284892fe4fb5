#include <benchmark/benchmark.h>

#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "engine/storage/Resources.h"
#include "menus/looks/SelectCharacterViewUI.h"

using namespace game;

namespace {

// The list of singers, with 200 of them.
struct Looks {
    explicit Looks(int count = 200) {
        Object::Create("Level").Add<LevelController>();
        auto& singers = SelectedCharacterResource::Instance().boyfriends->characterResources;
        const Shared<Sprite> faces[] = {Resources::Load<Sprite>("characters/juno/icon"),
                                        Resources::Load<Sprite>("characters/rook/icon")};
        for (int i = 0; i < count; ++i) {
            auto singer = std::make_shared<CharacterResource>();
            singer->id = Format("singer{0}", i);
            singer->iconSprite = faces[i % 2];
            singers.push_back(singer);
        }
    }
    void Open() {
        if (panel) panel->DestroyNow();
        panel = Instantiate(Resources::Load<Template>("menus/looks/Looks")->Root());
        panel->Get<SelectCharacterViewUI>()->OpenListBoyfriends();
        engine.Step();
    }

    Engine engine{{.headless = true}};
    Ref<Object> panel;
};

void OpenSingers(benchmark::State& state) {
    Looks looks;
    for (auto _ : state) looks.Open();
}
BENCHMARK(OpenSingers)->Unit(benchmark::kMillisecond);

// It has to leave most of 8 ms for drawing, also on a phone.
void ScrollThroughSingers(benchmark::State& state) {
    Looks looks(static_cast<int>(state.range(0)));
    looks.Open();
    for (int i = 0; i < 120; ++i) looks.engine.Step();
    ScrollArea& row = *looks.panel->Get<SelectCharacterViewUI>()->listBoyfriends->scrollRect;
    int frame = 0;
    for (auto _ : state) {
        row.position.x = static_cast<float>(++frame % 500) / 500;
        looks.engine.Step();
        Picture::Draw();
    }
}
BENCHMARK(ScrollThroughSingers)->Unit(benchmark::kMicrosecond)->Arg(6)->Arg(200);

}  // namespace
