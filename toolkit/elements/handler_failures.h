#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

// For the code of a notification. An element needs no handler.
inline bool hasFailed(int code)
{
    return code != VxCore::kDone && code != VxCore::kUnknownMethod;
}

// Tells the user what a handler or a listener of the element has failed with, where no caller would get the
// error.
void tellFailure(ElementBase& element, const String& event, const Error& error);

}
