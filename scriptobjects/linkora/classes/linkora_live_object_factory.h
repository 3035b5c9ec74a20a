#pragma once

#include "exposure/component_table.h"

namespace VxObjects {

// The script class Linkora itself: what this program is to others, and which others there are.
class LinkoraLiveObjectFactory : public Plexa::TableObject<LinkoraLiveObjectFactory>
{
public:
    LinkoraLiveObjectFactory();
    int clone(LiveObject*& copy) override;

private:
    struct Members;
};

}
