#pragma once

#include <string>
#include <vector>

#include "common/enabling/ObjectEnableCondition.h"
#include "core/remote/ObjectEnableKey.h"

namespace game {

// Shows its object while a remote switch is above 0 and all conditions hold. It decides before the object's first
// frame, and again when the remote values come.
class ObjectEnableController : public Component {
public:
    ObjectEnableKey name = ObjectEnableKey::DEFAULT;  // the switch
    int DEFAULT = 1;                                  // its value as long as there is no remote one;
    std::string defaultVariableName;                  // or the name of the constant that holds it
    std::vector<Ref<BaseObjectEnableCondition>> othersObjectEnableCondition;

    bool Evaluate() const;
    void Refresh();

protected:
    virtual bool IsOn(int value) const { return value > 0; }
    void OnStart() override;
};

// The same for a switch with several positions: shows its object in these.
class GroupObjectEnableController : public ObjectEnableController {
public:
    std::vector<int> objectEnableConfigValues;
    std::string note;  // for whoever edits the scene

protected:
    bool IsOn(int value) const override;
};

// Shows its object when all conditions hold before its first frame.
class ObjectEnableManager : public Component {
public:
    std::vector<Ref<BaseObjectEnableCondition>> objectEnables;

    bool Evaluate() const;

protected:
    void OnStart() override { object().SetActive(Evaluate()); }
};

}  // namespace game
