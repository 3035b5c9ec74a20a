#pragma once

#include "standins/windows/automation.h"

namespace VxCore {
class LiveObject;
}

namespace Plexa {

// The plug-in's objects as other programs hold them. Each script object has one dispatcher as long as another
// program holds it; the caller gets a reference.
IDispatch* getDispatcherFor(VxCore::LiveObject& object);

// The script object behind a dispatcher. Error 2003 for an object of another program.
VxCore::LiveObject* objectBehind(IDispatch& dispatch);

// Dispatchers and enumerators that other programs still hold answer with errors only, and nothing of ours
// stays alive.
void disconnectAll();

}
