#pragma once

#include "plugin/engine_holder.h"
#include <memory>
#include <vector>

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
