#pragma once

#include "standins/engine/live_object.h"

namespace VxScript {
class Engine;
}

namespace VxCore {

// Stands for the embedded player whose scripts an engine runs. It lets go of player and engine when it
// becomes invalid.
class STANDIN_API OBInterface : public LiveObject
{
public:
    OBInterface(uint64_t player, const String& applicationID, VxScript::Engine* engine);

    void invalidate() override;

    uint64_t getPlayer() const { return m_player; }
    const String& getApplicationID() const { return m_applicationID; }
    VxScript::Engine* getEngine() const { return m_engine; }

private:
    uint64_t m_player;
    String m_applicationID;
    VxScript::Engine* m_engine;
};

}
