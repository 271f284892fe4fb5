#include "engine/objects/Event.h"

#include "engine/base/Log.h"
#include "engine/objects/Component.h"
#include "engine/objects/Nesting.h"
#include "engine/objects/Types.h"

namespace engine {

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
        try {
            const Nesting nesting;
            call.handler->call(*call.target, hasConstant ? call.constant : value);
        } catch (const std::exception& error) {
            Log::Exception(call.handler->name, error);
        }
    }
}

void AuthoredCalls::LogError(const std::exception& error) { Log::Exception("A listener ended with an error", error); }

}  // namespace engine
