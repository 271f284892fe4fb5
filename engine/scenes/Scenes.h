#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/Event.h"
#include "engine/objects/Object.h"
#include "engine/time/Routine.h"

namespace engine {

class TreeReader;

// A scene that loads while another one plays. It is given up, with a log line, when the load of another one begins.
class SceneLoad : public Operation {
public:
    bool activate = true;  // while false, the loaded scene waits, with a progress of 0.9

    float Progress() const { return progress_; }
    bool IsDone() const override { return done_; }  // once the scene is open, or the load has failed or was given up

private:
    friend class Scenes;
    std::string scene_;
    Shared<TreeReader> reader_;
    float progress_ = 0;
    bool done_ = false;
};

// The scenes of assets/scenes, one of which is open at a time, and the search for what is in them.
class Scenes {
public:
    // Replaces the open scene at the end of the frame. An unknown name is logged, and the open scene stays.
    static void Load(std::string_view name);
    static Shared<SceneLoad> LoadInBackground(std::string_view name);  // where it has begun, it goes on, held no more

    static const std::string& ActiveName();  // already the new one when its components are created
    static bool Exists(std::string_view name);

    // With the scene's name.
    static Event<std::string> onUnloaded;  // after it was destroyed, and before the next one is created
    static Event<std::string> onLoaded;    // after its components were created, and before their first frame

    // In every open scene, objects that survive scene loads included, in the order of the tree.
    template <class T>
    static Found<T> Find(Search search = Search::Active) {
        for (Object* root : Roots()) {
            if (T* found = root->GetInChildren<T>(search)) return found;
        }
        return nullptr;
    }
    template <class T>
    static std::vector<T*> FindAll(Search search = Search::Active) {
        std::vector<T*> found;
        for (Object* root : Roots()) {
            for (T* each : root->GetAllInChildren<T>(search)) found.push_back(each);
        }
        return found;
    }
    static Found<Object> FindObject(std::string_view path);  // active objects only

    // The hidden parents of the objects without parent: of those that survive scene loads, and those of the open scene.
    static std::array<Object*, 2> Roots();

private:
    friend class Engine;
    friend class Object;
    friend class TreeBuilder;
    static void Open();
    static void Close();
    static void SwitchWhenDue();  // at the end of a frame
    static void Drop(Shared<SceneLoad>& load);
    static void Switch(std::string_view name, std::unique_ptr<Object> root);
    static Object& ActiveRoot();
    static Object& PersistentRoot();
};

}  // namespace engine
