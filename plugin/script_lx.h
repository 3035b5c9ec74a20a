#pragma once

#include "framework/core/host/lumivorex_automate.h"
#include "hostactions/events.h"
#include "standins/host/types.h"

namespace VxCore {
class FileSpec;
class String;
}

// The plug-in as the editor's process sees it. The editor's calls arrive here as operations.
class CScriptLx : public Zalmo::CLumivorexAutomate
{
public:
    CScriptLx();
    ~CScriptLx() override;

    // The live plug-in object, or null.
    static CScriptLx* getCurrent();

    // While a modal dialog of the editor is open, other programs may not change anything.
    static bool isHostModal();
    // Whether the editor goes on after the scripts that it was started with, for a user or for other
    // programs.
    static bool isHostStaying();
    // Whether some of those scripts still run, or are to run.
    static bool hasHostScripts();

    const char* getWindowClassName(int32_t kind) const override;
    int32_t reload() override;
    int32_t unload() override;
    int32_t startup() override;
    int32_t doIt() override;

    // Makes a script file the result of the job that runs, if there is one.
    void recordScript(const VxCore::FileSpec& file, const VxCore::String& message);

private:
    int32_t runJob(struct Job& job);

    uint32_t m_playMode = kNoDialogs;
    HostActionParameters* m_actionParameters = nullptr;
};
