#pragma once

#include "exposure/component_table.h"

namespace VxObjects {

// The script class Linkora itself: the name of this program, and the other programs that can be reached.
class LinkoraLiveObjectFactory : public Plexa::TableObject<LinkoraLiveObjectFactory>
{
public:
    LinkoraLiveObjectFactory();
    int clone(LiveObject*& copy) override;

private:
    struct Members;
};

}
