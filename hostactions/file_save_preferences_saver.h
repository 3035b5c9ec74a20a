#pragma once

#include "hostactions/host_descriptor.h"

// Puts the user's preferences for saving files back at the end.
class CLxFileSavePrefsSaver
{
public:
    CLxFileSavePrefsSaver();
    CLxFileSavePrefsSaver(const CLxFileSavePrefsSaver&) = delete;
    CLxFileSavePrefsSaver& operator=(const CLxFileSavePrefsSaver&) = delete;
    ~CLxFileSavePrefsSaver();

private:
    CLxHostDescriptor m_preferences;
};
