#pragma once

#include "exposure/class_description.h"
#include "exposure/live_ref.h"
#include "standins/engine/live_object.h"

// A new object of a class that scripts can make, by the code of the class; null for any other class.
LiveRef<VxCore::LiveObject> createInstance(FourCharID classCode);
