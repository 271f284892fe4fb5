/*
 * Lends out copies of a template, which are made as children of this object. GetItem takes from
 * the front of a queue that ReturnItem refills at the back; it is filled on creation and grows by
 * one when empty.
 */
#include "core/pool/Pool.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Describe.h"

namespace game {

void Pool::OnCreate() { Grow(startAmount); }

Object& Pool::GetItem() {
    if (items_.empty()) Grow(1);
    Object& item = *items_.front();
    items_.pop_front();
    item.SetActive(true);
    return item;
}

void Pool::ReturnItem(Object& item) {
    // Undoes any renaming by the user, so an idle item carries the template's name.
    item.name = itemTemplate->name;
    if (auto animator = item.Get<Animator>()) animator->ResetTrigger("Perfect");  // of a hit that came too late
    items_.emplace_back(item);
}

void Pool::ReturnItem(Object& item, bool active) {
    item.SetActive(active);
    ReturnItem(item);
}

void Pool::Grow(int count) {
    for (int i = 0; i < count; ++i) {
        Object& item = Instantiate(*itemTemplate, &object());
        item.SetActive(false);
        items_.emplace_back(item);
    }
}

DESCRIBE(Pool, BASE(Component) FIELDS(startAmount, itemTemplate))

}  // namespace game
