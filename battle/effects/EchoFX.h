#pragma once

#include "core/pool/ObjectCache.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

// Leaves coloured echoes of a picture behind it, which stay where it was and fade. While this is not active, no new
// ones come.
class EchoFX : public Component {
public:
    float timeBtwSpawns = 0;     // seconds from one echo to the next
    float timeExist = 0;         // seconds until an echo has faded
    Color colorChange;           // of all echoes; the picture's own colours are multiplied by it
    Blend blend = Blend::Alpha;  // with Add, they glow, for players who want flashing lights
    Ref<Object> subject;         // has a SpriteRenderer; a figure leaves the pose that it is in
    float timer = 0;             // seconds since the last echo
    ObjectCache echoPool;

protected:
    void OnFrame() override;

private:
    void SpawnEcho();
    Object& GetEchoObject();
    Object& MakeFirstEcho();
};

}  // namespace game
