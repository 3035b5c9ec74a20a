#pragma once

#include "standins/engine/engine.h"

// One engine of the engine wrapper, given back at the end.
class EngineHolder
{
public:
    // The name is made unique by as many "1" as it takes.
    explicit EngineHolder(const VxCore::String& wantedName);
    EngineHolder(const EngineHolder&) = delete;
    EngineHolder& operator=(const EngineHolder&) = delete;
    ~EngineHolder();

    VxScript::Engine& getEngine() const { return *m_engine; }
    void rename(const VxCore::String& wantedName);

private:
    VxScript::Engine* m_engine;
};
