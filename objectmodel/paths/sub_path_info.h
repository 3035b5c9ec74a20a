#pragma once

#include "objectmodel/paths/path_info.h"

// A component of a path, for the path that a script adds.
class CLxSubPathInfo : public PathInfo
{
public:
    static constexpr ClassNumber kClassNumber = 25089;
    static constexpr FourCharID classID = 'PT54';

    CLxSubPathInfo();
    // As a component for the editor. Error 1280 when a value was never written.
    CLxHostDescriptor describe();
};
