#pragma once

#include <string>
#include <vector>

#include "content/cosmetics/CustomObjectResource.h"

namespace game {

template <class T>
class IObjectCollection {
public:
    virtual ~IObjectCollection() = default;
    virtual const std::vector<T>& Collection() const = 0;  // in the order in which they are shown
};

// All things of one kind.
template <class T>
class BaseCustomObjectCollection : public Asset, public ICloudAsset, public IObjectCollection<Shared<T>> {
public:
    std::vector<Shared<T>> collection;
    std::string _cloudAssetUrl;  // of a newer list
    std::vector<CloudAssetItem> cloudAssetItems;

    const std::vector<Shared<T>>& Collection() const override { return collection; }
    std::string Id() const override { return this->name; }
    const std::string& CloudAssetUrl() const override { return _cloudAssetUrl; }
    const std::vector<CloudAssetItem>& CloudAssetItems() const override { return cloudAssetItems; }
};

class CustomObjectCollection : public BaseCustomObjectCollection<CustomObjectResource> {};
class HealthBarCollection : public CustomObjectCollection {};
class TouchEffectCollection : public BaseCustomObjectCollection<TouchEffectResource> {};
class ComboTextCollection : public BaseCustomObjectCollection<ComboTextResource> {};

// Names one collection of each kind, for tools.
class CustomObjectCollectionManager : public Asset {
public:
    Shared<CustomObjectCollection> healthbarsCollection, touchEffectsCollection, comboTextCollection;
};

}  // namespace game
