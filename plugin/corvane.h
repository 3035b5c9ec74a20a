#pragma once

#include "scriptobjects/network/socket_object.h"
#include "standins/engine/file_disp.h"

namespace Plexa {

// The plug-in's way to the engine library: hands out engines that know the plug-in's objects, and runs texts
// in them.
class Corvane
{
public:
    // For the engines that run scripts. They say something to the maker's own engine alone.
    static constexpr uint32_t kEngineOptions = 0xC0000;

    // A new engine, or the one of a host feature that runs scripts by itself, named "OrnixEngine".
    VxScript::Engine& getEngine();
    // Deletes the engine unless it belongs to the host feature.
    static void releaseEngine(VxScript::Engine* engine);
    static bool isHostFeatureEngine(const VxScript::Engine& engine);

    VxScript::FileDisp& getFileDispatcher() { return m_fileDispatcher; }

    // Answers whether the script failed. The message becomes its result as text, or the text of its error.
    bool runScript(VxScript::Engine* engine, const VxCore::String& text, const VxCore::BasicArray& arguments,
        int debugLevel, const VxCore::String& fileName, VxCore::String& message);

    static void formatErrorAlert(const VxCore::Error& error, VxCore::String& text);

private:
    VxScript::FileDisp m_fileDispatcher;
    VxObjects::SocketDispatcher m_socketDispatcher;
};

}

Plexa::Corvane& getCorvaneSingleton();
