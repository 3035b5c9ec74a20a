#pragma once

#include "standins/engine/file_spec.h"
#include "standins/windows/active_script.h"

namespace Plexa {

// Runs files with the languages that the system has for them.
class ActiveScriptRunner
{
public:
    ActiveScriptRunner();
    ActiveScriptRunner(const ActiveScriptRunner&) = delete;
    ActiveScriptRunner& operator=(const ActiveScriptRunner&) = delete;
    ~ActiveScriptRunner();

    // A ".vbs" script or an ".exe" program. Answers 0, 1200 when the system refuses, 5001 when the script
    // fails, and 5002 for other files.
    int runWindowsScriptFile(const VxCore::FileSpec& file);
    // Of the last script.
    const VxCore::String& getErrorText() const;
    // Ends a script that runs.
    HRESULT stop();

private:
    class ActiveScriptSite;

    int runActiveScript(const VxCore::FileSpec& file);
    void close();

    ActiveScriptSite* m_site;
    IActiveScript* m_script = nullptr;
};

}
