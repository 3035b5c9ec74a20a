#pragma once

#include "objectmodel/paths/path_info.h"

// A point of a path, for the path that a script adds.
class CLxPathPointInfo : public PathInfo
{
public:
    static constexpr ClassNumber kClassNumber = 25090;
    static constexpr FourCharID classID = 'PT53';

    CLxPathPointInfo();
    // As a point for the editor, which finds the kind itself. Error 1280 when a value was never written.
    CLxHostDescriptor describe();
};
