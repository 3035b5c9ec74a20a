#pragma once

#include "standins/engine/engine.h"

namespace VxScript {

// The script classes File and Folder.
class STANDIN_API FileDisp : public Dispatcher
{
public:
    void attach(Engine& engine) override;

    uint32_t flags = 0;
};

}
