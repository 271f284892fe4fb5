#include "core/pool/ObjectCache.h"

#include "core/pool/PoolItemComponent.h"
#include "engine/objects/Describe.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;

namespace {

// Goes back to its cache when it is hidden, as a note does.
class PooledNote : public PoolItemComponent {
protected:
    void OnDisable() override {
        if (pool) pool->backToCache(object());
    }
};
DESCRIBE(PooledNote, BASE(PoolItemComponent))

class Notes : public testing::Test {
protected:
    Game game;
    Object& lane = Object::Create("Lane");
    Object& original = Object::Create("Note", &lane);
    std::optional<ObjectCache> cache{std::in_place};

    Object& Take() { return *cache->getInCache(); }
};

}  // namespace

TEST_F(Notes, AreCopiedFromTheFirstInUseAndUsedAgain) {
    EXPECT_EQ(cache->getInCache(), nullptr);
    cache->addToUsing(original);
    Object& copy = Take();
    EXPECT_EQ(copy.Parent(), &lane);
    EXPECT_TRUE(copy.IsActive());
    cache->backToCache(original, false);
    cache->backToCache(copy);
    cache->backToCache(copy);
    EXPECT_THAT(cache->cachedObjects, ElementsAre(&original, &copy));
    EXPECT_TRUE(copy.IsActive());  // nobody said otherwise
    EXPECT_EQ(&Take(), &original);
    EXPECT_TRUE(original.IsActive());
}

TEST_F(Notes, ThatWereDestroyedAreForgotten) {
    cache->createInCache(original, &lane);
    cache->createInCache(original, &lane);
    const Ref<Object> second = cache->cachedObjects[1];
    cache->cachedObjects[0]->DestroyNow();
    EXPECT_EQ(&Take(), second.Get());
    second->DestroyNow();
    cache->backAllToCache();
    EXPECT_NE(cache->getInCache(), nullptr);
    cache->destroyAll();
    EXPECT_EQ(lane.Children().size(), 1u);
}

TEST_F(Notes, ReturnInTheOrderOfTheirUseAlsoWhenTheyDoItThemselves) {
    original.Add<PooledNote>();
    for (int i = 0; i < 3; ++i) cache->createInCache(original, &lane);
    Object &a = Take(), &b = Take(), &c = Take();
    b.SetActive(false);
    cache->backAllToCache();
    EXPECT_THAT(cache->cachedObjects, ElementsAre(&b, &a, &c));
    EXPECT_TRUE(cache->usingObjects.empty());
    Take();
    cache->destroyAll();
    EXPECT_EQ(cache->getInCache()->Get<PooledNote>()->pool, &*cache);  // from the template
    cache.reset();
    lane.DestroyNow();
}

TEST_F(Notes, ReturnLaterUnlessTheyWereReturnedBefore) {
    cache->createInCache(original, &lane);
    Object& note = Take();
    cache->backToCacheAfter(note, 0);
    cache->backToCacheAfter(note, 0.5f);
    game.Step(20);
    cache->backToCache(note);
    EXPECT_EQ(&Take(), &note);  // somebody else has it now
    game.Step(20);
    EXPECT_THAT(cache->usingObjects, ElementsAre(&note));

    cache->backToCacheAfter(note, 0.5f);
    game.Step(31);
    EXPECT_EQ(&Take(), &note);
}

TEST_F(Notes, AreMadeAheadOneAFrame) {
    PooledNote& owner = lane.Add<PooledNote>();
    owner.StartRoutine(cache->PreCachedCor(original, lane, 3));
    EXPECT_EQ(cache->cachedObjects.size(), 1u);
    game.Step(10);
    EXPECT_EQ(cache->cachedObjects.size(), 3u);
    owner.StartRoutine(cache->PreCachedCor(original, lane, 3));
    owner.StartRoutine(cache->PreCachedCor(original, lane, 4));
    game.Step(10);
    EXPECT_EQ(cache->cachedObjects.size(), 7u);
}
