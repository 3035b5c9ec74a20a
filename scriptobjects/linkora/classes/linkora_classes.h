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

// Whether scripts of the engine still wait for answers to their messages.
bool hasPendingResponses(const VxScript::Engine& engine);

}
