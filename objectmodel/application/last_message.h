#pragma once

#include "standins/engine/string.h"

// A script job leaves its message in the editor's descriptor registry, since the editor hands no result back
// for a play that failed. The script that played the job takes it from there.
void keepLastMessage(const VxCore::String& message);
// Empty when there is none.
VxCore::String takeLastMessage();
void eraseLastMessage();
