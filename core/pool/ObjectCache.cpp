/*
 * Moves objects between an idle list and a list of those in use: getInCache takes the front idle
 * one, and backToCache appends it again. Copies are made when the idle list runs dry, or ahead of
 * time by PreCachedCor. Timed returns wait in a third list, which is looked at only when an object
 * is requested.
 */
#include "core/pool/ObjectCache.h"

#include <algorithm>

#include "core/pool/PoolItemComponent.h"
#include "engine/time/Time.h"

namespace game {

Object* ObjectCache::getInCache() {
    // Due objects come back first, so that they can be reused before a copy is made.
    TakeBackWhatIsDue();
    std::erase_if(cachedObjects, [](const Ref<Object>& object) { return !object; });
    if (cachedObjects.empty() && !Grow()) return nullptr;
    const Ref<Object> object = cachedObjects.front();
    cachedObjects.erase(cachedObjects.begin());
    usingObjects.push_back(object);
    object->SetActive(true);
    return object.Get();
}

bool ObjectCache::Grow() {
    const Ref<Object> first = usingObjects.empty() ? nullptr : usingObjects.front();
    const Ref<Object> original = template_ ? template_ : first;
    // The new copy goes beside the first object in use, even when a template exists; otherwise
    // beside the template.
    const Ref<Object> sibling = first ? first : original;
    if (!original || !sibling->Parent()) return false;
    createInCache(*original, sibling->Parent());
    return true;
}

void ObjectCache::addToUsing(Object& object) { usingObjects.emplace_back(object); }

void ObjectCache::createInCache(Object& original, Object* parent) {
    Object& copy = Instantiate(original, parent);
    copy.SetActive(false);
    cachedObjects.emplace_back(copy);
    usingObjects.reserve(usingObjects.size() + cachedObjects.size());  // handing them out asks for no memory
    // The item learns its pool before the callback runs, and the callback gets the copy inactive.
    if (auto item = copy.Get<PoolItemComponent>()) item->pool = this;
    if (onCreated_) onCreated_(copy);
    template_ = original;
}

void ObjectCache::backToCache(Object& object) {
    // Drops a pending timed return, which would otherwise pull the object back after it was handed
    // out again.
    std::erase_if(returning_, [&](const Returning& each) { return each.object == &object; });
    const auto used = std::ranges::find(usingObjects, Ref(object));
    if (used != usingObjects.end()) usingObjects.erase(used);
    // An object returned twice is listed once, so two callers can't be given the same one.
    if (std::ranges::find(cachedObjects, Ref(object)) == cachedObjects.end()) cachedObjects.emplace_back(object);
}

void ObjectCache::backToCache(Object& object, bool active) {
    object.SetActive(active);
    backToCache(object);
}

void ObjectCache::backToCacheAfter(Object& object, float seconds) {
    // With zero or less nothing is scheduled, and the object stays in use.
    if (seconds > 0) returning_.push_back({object, Time::Now() + seconds});
}

void ObjectCache::TakeBackWhatIsDue() {
    std::erase_if(returning_, [](const Returning& each) { return !each.object; });
    const auto isDue = [](const Returning& each) { return each.time <= Time::Now(); };
    while (true) {
        // The search starts anew each round because backToCache erases from this list, which
        // invalidates the iterator and also lets the loop end.
        const auto due = std::ranges::find_if(returning_, isDue);
        if (due == returning_.end()) return;
        backToCache(*due->object);
    }
}

// The list is emptied first, since objects may return themselves when they are deactivated.
void ObjectCache::backAllToCache() {
    for (const Ref<Object>& object : std::exchange(usingObjects, {})) {
        if (object) backToCache(*object, false);
    }
}

void ObjectCache::destroyAll() {
    backAllToCache();
    for (const Ref<Object>& object : std::exchange(cachedObjects, {})) {
        if (object) object->DestroyNow();
    }
}

Routine ObjectCache::PreCachedCor(Ref<Object> original, Ref<Object> parent, int count) {
    // Checked only once: with 2 idle and a count of 5, five more are made, giving 7.
    if (std::ssize(cachedObjects) >= count) co_return;
    // Both references are tested each round, since either object may be destroyed between frames.
    for (int made = 0; made < count && original && parent; ++made) {
        if (made > 0) co_yield NextFrame{};
        createInCache(*original, parent.Get());
    }
}

}  // namespace game
