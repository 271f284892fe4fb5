#include "engine/objects/Event.h"

#include "engine/base/Log.h"
#include "engine/objects/Component.h"
#include "engine/objects/Nesting.h"
#include "engine/objects/Types.h"

namespace engine {
namespace {

const Object& ObjectOf(const Tracked& target) {
    const auto* component = dynamic_cast<const Component*>(&target);
    return component ? component->object() : dynamic_cast<const Object&>(target);
}

}  // namespace

AuthoredCalls::AuthoredCalls(const AuthoredCalls& other) = default;
AuthoredCalls& AuthoredCalls::operator=(const AuthoredCalls& other) = default;
AuthoredCalls::~AuthoredCalls() = default;

void AuthoredCalls::SetAuthoredEnabled(bool enabled) {
    for (AuthoredCall& call : calls) call.enabled = enabled;
}

void AuthoredCalls::RaiseAuthored(const Value& value) const {
    for (const AuthoredCall& call : calls) {
        if (!call.enabled || !call.target || !call.handler) continue;
        const bool hasConstant = !std::holds_alternative<std::monostate>(call.constant);
        Tracked& target = *call.target;  // which the call may destroy
        try {
            const Nesting nesting;
            call.handler->call(target, hasConstant ? call.constant : value);
        } catch (const std::exception& error) {
            Log::Exception(Format("{0} of \"{1}\"", call.handler->name, ObjectOf(target).name), error);
        }
    }
}

void AuthoredCalls::LogError(const std::exception& error) { Log::Exception("A listener ended with an error", error); }

}  // namespace engine
