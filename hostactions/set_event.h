#pragma once

#include "hostactions/host_descriptor.h"

class CLxHostReference;

// Plays 'setd': gives what the reference names the values, as an object of the class.
void playSetEvent(const CLxHostReference& target, TypeID classID, const CLxHostDescriptor& values);
