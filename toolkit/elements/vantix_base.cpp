#include "toolkit/elements/vantix_base.h"

namespace Vantix {

namespace {
constinit VantixBase* theInstance = nullptr;
}

VantixBase::VantixBase()
    : LiveObject("Vantix")
{
    if (!theInstance)
        theInstance = this;
}

VantixBase::~VantixBase()
{
    if (theInstance == this)
        theInstance = nullptr;
}

VantixBase* VantixBase::getInstance()
{
    return theInstance;
}

}
