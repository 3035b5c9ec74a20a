#pragma once

#include "standins/windows/types.h"

namespace Zalmo {

// What only one program at a time may do. The rest wait a while; the turn of one that dies is over.
class ProgramTurn
{
public:
    explicit ProgramTurn(const char* name);
    ~ProgramTurn();
    ProgramTurn(const ProgramTurn&) = delete;
    ProgramTurn& operator=(const ProgramTurn&) = delete;

private:
    // Only one at a time can serve a name.
    HANDLE m_mailslot;
};

}
