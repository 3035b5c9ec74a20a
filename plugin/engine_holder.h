#pragma once

#include "standins/engine/engine.h"
#include <memory>
#include <vector>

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

// Engines in which scripts have left handlers for messages live on until the handlers are gone.
class KeptEngines
{
public:
    static KeptEngines& instance();

    void keep(std::unique_ptr<EngineHolder> engine);
    void prune();
    void clear() { m_engines.clear(); }
    std::size_t count() const { return m_engines.size(); }

private:
    std::vector<std::unique_ptr<EngineHolder>> m_engines;
};
