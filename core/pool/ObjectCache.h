#pragma once

#include <functional>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Objects that are copied from a template once and used again and again. Its owner keeps it as a field.
class ObjectCache : public Tracked {
public:
    std::vector<Ref<Object>> cachedObjects;  // idle, the oldest first
    std::vector<Ref<Object>> usingObjects;   // handed out, in that order; returning one changes the list

    explicit ObjectCache(std::function<void(Object&)> onCreated = {}) : onCreated_(std::move(onCreated)) {}

    // An idle object, made active. When there is none, the cache copies its template, or else the first object in use;
    // nothing when it has neither, or when that has no parent.
    Object* getInCache();
    void addToUsing(Object& object);                       // one that the owner has made
    void createInCache(Object& original, Object* parent);  // an idle copy; `original` becomes the template

    void backToCache(Object& object);
    void backToCache(Object& object, bool active);
    // After so many seconds of game time, when the next object is taken; unless it has come back before.
    void backToCacheAfter(Object& object, float seconds);
    void backAllToCache();  // inactive
    void destroyAll();

    // Makes so many idle copies, one a frame, unless there are as many already.
    Routine PreCachedCor(Ref<Object> original, Ref<Object> parent, int count);

private:
    struct Returning {
        Ref<Object> object;
        double time;
    };

    bool Grow();
    void TakeBackWhatIsDue();

    std::function<void(Object&)> onCreated_;
    Ref<Object> template_;
    std::vector<Returning> returning_;
};

}  // namespace game
