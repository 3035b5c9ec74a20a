#pragma once

#include "scriptobjects/linkora/linkora.h"

namespace VxScript {
class Engine;
}

namespace VxObjects {

// The script classes Linkora and ProxyObject. With them messaging begins for a program of that name, unless
// it is up already.
void initLinkoraClasses(std::string_view specifier, Linkora::SetUp setUp);
// After the last endpoint.
void exitLinkoraClasses();

// Whether answers would still find their scripts in the engine.
bool hasPendingResponses(const VxScript::Engine& engine);
// Whether the program should go on for one: the time that the script has given is not over, and the receiver
// runs.
bool areResponsesAwaited(const VxScript::Engine& engine);

}
