// Packs what players download into one file:
//
//     build/pack assets FILE NAME...    all of assets/ that has one of these names, as tools/copy finds them
//     build/pack FOLDER FILE            a whole folder that is laid out like assets/

#include <iostream>

#include "engine/storage/FileSet.h"

int main(int count, char** arguments) try {
    if (count < 3) {
        std::cerr << "build/pack assets FILE NAME... packs what has these names, for players to download.\n";
        return 2;
    }
    const std::string folder = arguments[1], file = arguments[2];
    engine::FileSet::Pack(folder, file, {arguments + 3, arguments + count});
    for (const std::string& name : engine::FileSet(file).Names()) std::cout << name << "\n";
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
