#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/file_spec.h"
#include <functional>

namespace VxScript {

// Several script files that are run one after the other as one script.
class STANDIN_API ScriptContainer
{
public:
    // Reads a file and looks at its syntax. Answers 0 or the code of the error; the callback is told of each
    // file before.
    int compile(
        const VxCore::FileSpec& file, const std::function<void(const VxCore::FileSpec&)>& callback = {});

    // Stops at the first file that fails, with the code of its error.
    int execute(Engine& engine);

    // The last failure, and its text.
    const VxCore::Error& getError() const { return m_error; }
    VxCore::String errorMessage() const { return m_error.getFullText(); }

private:
    struct Script
    {
        VxCore::String fileName;
        VxCore::String text;
    };
    std::vector<Script> m_scripts;
    VxCore::Error m_error;
};

}
