#pragma once

#include <functional>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Objects that are copied from a template once and used again and again. Its owner keeps it as a field.
class ObjectCache {
public:
    std::vector<Ref<Object>> cachedObjects;  // idle, the oldest first
    std::vector<Ref<Object>> usingObjects;   // handed out, in that order

    explicit ObjectCache(std::function<void(Object&)> onCreated = {});
    ~ObjectCache();

    // An idle object, made active. The cache grows by copying its template or an object in use; nothing when it has
    // neither.
    Object* getInCache();
    void addToUsing(Object& object);  // one that the owner has made
    void createInCache(Object& original, Object* parent);

    void backToCache(Object& object);
    void backToCache(Object& object, bool active);
    void backToCacheAfter(Object& object, float seconds);  // of game time
    void backAllToCache();
    void destroyAll();

    Routine PreCachedCor(Ref<Object> original, Ref<Object> parent, int count);  // one copy a frame
};

}  // namespace game
