#include "content/profile/ServiceRegistry.h"

#include "core/storage/FileStore.h"

namespace game {

ServiceRegistry& ServiceRegistry::Instance() {
    static ServiceRegistry registry;
    return registry;
}

IFileStore& ServiceRegistry::FileStorage() {
    static FileStore store;
    return store;
}

}  // namespace game
