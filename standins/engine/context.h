#pragma once

#include "standins/engine/file_spec.h"
#include <functional>

namespace VxScript {
class Engine;
}

namespace VxCore {

class Error;

// What all engines of the process share.
struct STANDIN_API Context
{
    // Asked every 50 ms while scripts run, with the engine whose script it is. False ends the script, with
    // error -34.
    using ExecutionCheck = std::function<bool(VxScript::Engine*)>;

    // Gives back the check that was set before.
    static ExecutionCheck setExecutionCheck(ExecutionCheck check);
    static const ExecutionCheck& getExecutionCheck();

    // The file of the script that runs; empty for a text, and without a script.
    static FileSpec getRunningScript();

    // Gives the last entry of an error the line at which the script that runs has called native code.
    static void locate(Error& error);
};

// The engine's global lock, for the life of the object. A thread may take it again.
class STANDIN_API Lock
{
public:
    Lock();
    Lock(const Lock&) = delete;
    Lock& operator=(const Lock&) = delete;
    ~Lock();
};

struct STANDIN_API Thread
{
    static void sleep(uint32_t milliseconds);
};

}
