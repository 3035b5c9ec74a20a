#pragma once

struct JSContext;

// Memory that is kept for the end of a script that has used up all the rest, and lent to collections until
// then. The first allocation that fails, in native code or in the script's own, gets it and stops the script
// with an error.
namespace VxScript::MemoryReserve {

void start(JSContext* context);

// Takes the reserve again when it has been given. False when there is no memory for it.
bool fill();

}
