#pragma once

#include "framework/core/memory/container.h"
#include "framework/platform/files/file_port.h"
#include <memory>

namespace Zalmo {

// A container over an open file.
class CFileContainer : public CContainer
{
public:
    // The port stays its owner's, who closes it.
    explicit CFileContainer(CFilePort& port);
    CFileContainer(const CFile& file, OpenMode mode);

    void flush() override { m_port.flush(); }

protected:
    void setSizeImpl(uint64_t size) override { m_port.setSize(size); }
    void setPositionImpl(uint64_t position) override { m_port.setPosition(position); }
    void readImpl(void* buffer, uint64_t count) override { m_port.readAt(buffer, count, getPosition()); }
    void writeImpl(const void* buffer, uint64_t count) override
    {
        m_port.writeAt(buffer, count, getPosition());
    }

private:
    std::unique_ptr<CFilePort> m_ownPort;
    CFilePort& m_port;
};

}
