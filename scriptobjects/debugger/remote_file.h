#pragma once

#include "scriptobjects/linkora/linkora.h"
#include "standins/engine/file_spec.h"

namespace VxObjects {

// Asks another program to run a script as its IDE would: "program" or "program,engine". Without a text the
// file is read, and without an endpoint the program's own asks. False when no program could be asked.
bool runFileRemotely(const VxCore::String& target, const VxCore::FileSpec& file,
    const VxCore::String* source = nullptr, Linkora* endpoint = nullptr);

}
