#include "core/storage/DataFileSaver.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/storage/Files.h"

namespace game {

void DataFileSaver::Write(const std::string& text, std::string_view name) {
    if (!Files::IsPlainName(name)) throw std::invalid_argument(Format("\"{0}\" is no name for a file", name));
    Files::Write(Files::DownloadFolder() + "/" + std::string(name) + ".dat", text);
}

}  // namespace game
