#pragma once

#include "standins/engine/string.h"
#include "standins/host/types.h"
#include <exception>

// A script text that the editor runs by calling back, such as one piece of a longer work:
//     ScriptCallback work(script);
//     return work.check(hostSuites().progress->runTask(length, ScriptCallback::run, &work));
// No exception may cross the editor's frames, so what the script throws waits until the editor has returned.
class ScriptCallback
{
public:
    explicit ScriptCallback(VxCore::String script)
        : m_script(std::move(script))
    {
    }

    static HostResult run(void* callback) noexcept;

    // Raises what the script threw, or what the editor refused. False when the work was cancelled: by the
    // user, or by a script whose value is "cancel".
    bool check(HostResult result) const;

private:
    HostResult evaluate() const;

    VxCore::String m_script;
    std::exception_ptr m_failure;
};
