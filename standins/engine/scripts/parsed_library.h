#pragma once

#include <js/Initialization.h>

namespace VxScript {

// The engine's own scripts take most of its start. The build parses them once and keeps the result beside the
// library; without that file, or with one of another version, the engine parses them itself.
JS::SelfHostedCache openParsedLibrary();

// Makes that file. False when it could not be written.
bool writeParsedLibrary(const char* path);

}
