#pragma once

#include "hostactions/host_descriptor.h"
#include "standins/engine/array.h"
#include "standins/engine/file_spec.h"
#include "standins/host/types.h"
#include <optional>

// One play of the plug-in's event "Scripts": what the editor asks for, and what it gets back.
struct Job
{
    enum class Mode {
        None = 0,
        ScriptFile = 1,
        ScriptText = 2,
        PendingMessages = 3,
        SetUp = 4,
        ModelFile = 5, // "u3d": read, not run
        NumericFile = 6, // "m": read, not run
        FixedAnswer = 7,
        QuietScriptText = 8,
    };

    // Reads the descriptor, and makes its options object the current playback parameters.
    static Job read(const HostActionParameters& parameters);

    bool runsScript() const
    {
        return mode == Mode::ScriptFile || mode == Mode::ScriptText || mode == Mode::QuietScriptText;
    }

    // Puts the result descriptor in the place of the job's. The mode says which of the job's keys come back.
    void writeResult(HostActionParameters& parameters, Mode resultMode, const VxCore::String& message) const;

    Mode mode = Mode::None;
    VxCore::FileSpec file;
    VxCore::String name;
    VxCore::String text;
    VxCore::Array arguments;
    int debugLevel = 0;
    std::optional<bool> dontRecord;
    std::optional<bool> forceRecording;
};

// The whole text of a script file. What goes wrong is thrown with the file's path.
void readScript(const VxCore::FileSpec& file, VxCore::String& text);

// Runs a script in an engine of its own, which lives on while the script waits for messages. (With an engine
// at hand it is Corvane::runScript.) A failure is thrown as error 5001 with the message.
void runScript(const VxCore::String& text, const VxCore::String& includePath,
    const VxCore::BasicArray& arguments, int debugLevel, const VxCore::String& fileName,
    VxCore::String& message);
