#pragma once

#include "scriptobjects/debugger/ide_backend_data.h"

namespace VxObjects {

// How a script of the IDE runs. A script that stands still is asked in its selected frame, where only the
// text and the time count.
struct EvaluationOptions
{
    int32_t debugLevel = 0;
    int32_t profilingLevel = 0;
    uint32_t flags = 0;
    // In milliseconds; 0 is for ever.
    int32_t timeout = 0;
};

struct EvaluationResult
{
    VxCore::String type;
    VxCore::String text;
};

// A failure is thrown.
EvaluationResult evaluateScript(IDEEngineData& engine, const VxCore::String& source, const VxCore::String& id,
    const EvaluationOptions& options);

// The bits that the IDE may change; the others stay.
void setDebugFlags(VxScript::Engine& engine, uint32_t flags);

// Scripts on disk are known by their paths.
bool isFileID(const VxCore::String& id);

}
