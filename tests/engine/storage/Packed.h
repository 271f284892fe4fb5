#pragma once

#include "engine/storage/Bundle.h"
#include "engine/storage/Files.h"
#include "tests/engine/World.h"

// The bytes of a bundle file with these files in it.
inline std::string Packed(const World::Files& files) {
    using engine::Files;
    const std::string source = Files::DataFolder() + "/source", bundle = Files::DataFolder() + "/packed";
    std::filesystem::remove_all(source);
    for (const auto& [path, text] : files) Files::Write(Files::Path(source, path), text);
    engine::Bundle::Pack(source, bundle);
    return Files::ReadText(bundle);
}
