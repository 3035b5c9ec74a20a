#pragma once

#include "scriptobjects/linkora/targets/linkora_connector.h"

namespace VxObjects {

// Knows what "Oxbel/Linkora/Targets.xml" lists, in the folder of files that all programs share. No file means
// that nothing is installed.
class IRXConnector : public LinkoraConnector
{
private:
    VoString getName() const override { return "IRX"; }
    Targets load() override;
    bool hasChanged() const override;

    // When the file was written that has been read; 0 without a file.
    uint64_t m_time = 0;
};

// "IRX", also called "default" or nothing at all, becomes the registry of this process unless it is already.
// "refresh" and "removeAll" make the current one look at its file again. False when there is none such.
bool selectRegistry(std::string_view name);

}
