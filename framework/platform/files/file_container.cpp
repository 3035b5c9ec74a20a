#include "framework/platform/files/file_container.h"

namespace Zalmo {

CFileContainer::CFileContainer(CFilePort& port)
    : m_port(port)
{
    resetSize(m_port.getSize());
    m_port.setPosition(0);
}

CFileContainer::CFileContainer(const CFile& file, OpenMode mode)
    : m_ownPort(std::make_unique<CFilePort>(file, mode))
    , m_port(*m_ownPort)
{
    resetSize(m_port.getSize());
}

}
