// Objects that destroy, move, copy and switch each other from all of their handlers, and scenes that come and go with
// them. The order of their handlers holds all the same, and with the sanitizers no memory is used after its end.
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::IsEmpty;

namespace {

constexpr std::size_t most = 15;  // objects

// Does anything in each of its handlers.
class Restless : public Component {
public:
    ~Restless() override { EXPECT_EQ(isCreated, isDestroyed) << "it went without a word"; }
    static inline std::vector<Ref<Object>> all;

protected:
    void OnCreate() override {
        EXPECT_FALSE(std::exchange(isCreated, true));
        all.emplace_back(object());
        Act();
    }
    void OnEnable() override {
        EXPECT_TRUE(isCreated && !isDestroyed);
        EXPECT_FALSE(std::exchange(isOn, true));
        if (Random::Range(0, 2) == 0) StartRoutine(ActForAWhile());
        Act();
    }
    void OnStart() override { Live(); }
    void OnFixedStep() override { Live(); }
    void OnFrame() override { Live(); }
    void OnLateFrame() override { Live(); }
    void OnDisable() override {
        EXPECT_TRUE(std::exchange(isOn, false));
        Act();
    }
    void OnDestroy() override {
        EXPECT_TRUE(isCreated && !isOn);
        EXPECT_FALSE(std::exchange(isDestroyed, true));
        Act();
    }

private:
    void Live() {
        EXPECT_TRUE(isOn && !isDestroyed);
        Act();
    }
    Routine ActForAWhile() {
        for (int i = 0; i < 10; ++i) {
            EXPECT_TRUE(object().IsActiveInHierarchy());
            Act();
            co_yield NextFrame();
        }
    }
    Object& AnyObject() {
        std::erase_if(all, [](const Ref<Object>& each) { return !each; });
        const int number = Random::Range(-1, static_cast<int>(all.size()));
        return number < 0 ? object() : *all[static_cast<std::size_t>(number)];
    }
    void Act();

    bool isCreated = false, isOn = false, isDestroyed = false;
};
DESCRIBE(Restless, BASE(Component))

void Restless::Act() {
    static int depth = 0;  // of acts that led to each other
    if (depth > 2 || Random::Range(0, 3) > 0) return;
    ++depth;
    Object &one = Random::Range(0, 3) == 0 ? object() : AnyObject(), &other = AnyObject();
    switch (Random::Range(0, 30)) {
        case 0:
            one.DestroyNow();
            break;
        case 1:
            one.Destroy();
            break;
        case 2:
            one.Destroy(0.03f);
            break;
        case 3:
            one.DestroyChildrenNow();
            break;
        case 4:
            DestroyNow();
            break;
        case 5:
            SetEnabled(!IsEnabled());
            break;
        case 6:
            one.SetParent(nullptr);
            break;
        case 7:
        case 8:
            if (!other.IsBelow(one)) one.SetParent(&other);
            break;
        case 9:
            if (!one.Parent()) one.KeepAcrossScenes();
            break;
        case 10:
            if (Random::Range(0, 50) == 0) Scenes::Load("Restless");
            break;
        case 11:
        case 12:
            one.SetActive(!one.IsActive());
            break;
        default:
            if (all.size() < most) Instantiate(one, &other).Add<Restless>();
    }
    --depth;
    Act();  // perhaps goes on, whatever has become of it
}

TEST(Storm, KeepsTheOrderOfAllHandlers) {
    std::string scene = "<scene>";
    for (int i = 0; i < 10; ++i)
        scene += "<object name=\"a\"><Restless/><object name=\"b\"><Restless/></object></object>";
    World world({{"scenes/Restless.xml", scene + "</scene>"}});
    for (int i = 0; i < 20 && !HasFailure(); ++i) {
        world.Open("Restless");
        world.Step(60);
    }
    EXPECT_THAT(world.problems, IsEmpty());
}

}  // namespace
