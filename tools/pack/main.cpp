// Packs a folder that is laid out like assets/ into one file, as the game downloads them:
//
//     build/pack FOLDER FILE

#include <iostream>

#include "engine/storage/Bundle.h"

int main(int count, char** arguments) try {
    if (count != 3) {
        std::cerr << "build/pack FOLDER FILE makes a bundle of a folder that is laid out like assets/.\n";
        return 2;
    }
    engine::Bundle::Pack(arguments[1], arguments[2]);
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
