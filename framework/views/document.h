#pragma once

#include "framework/core/process/executable.h"

namespace Zalmo {

// What a document window shows. Asked to quit, it may refuse, and the window stays open.
class CDocument : public CExecutableMessenger
{
public:
    using CExecutableMessenger::CExecutableMessenger;
};

}
