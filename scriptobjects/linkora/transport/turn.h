#pragma once

#include "standins/windows/types.h"

namespace VxObjects {

// What only one program at a time may do. The others wait a while; the turn of one that dies is over.
class Turn
{
public:
    explicit Turn(const char* name);
    ~Turn();
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

private:
    // Only one at a time can serve a name.
    HANDLE m_mailslot;
};

}
