#include "standins/engine/ob_interface.h"

namespace VxCore {

OBInterface::OBInterface(uint64_t player, const String& applicationID, VxScript::Engine* engine)
    : LiveObject("OBInterface")
    , m_player(player)
    , m_applicationID(applicationID)
    , m_engine(engine)
{
}

void OBInterface::invalidate()
{
    m_player = 0;
    m_engine = nullptr;
    LiveObject::invalidate();
}

}
