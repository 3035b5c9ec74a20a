#pragma once

namespace Zalmo {

// The root of everything that one can draw on.
class CGraphicsPort
{
public:
    CGraphicsPort() = default;
    CGraphicsPort(const CGraphicsPort&) = delete;
    CGraphicsPort& operator=(const CGraphicsPort&) = delete;
    virtual ~CGraphicsPort() = default;
};

class CSystemPort;

// What draws itself: frames, button faces.
class CGraphic
{
public:
    virtual ~CGraphic() = default;
    virtual void draw(CSystemPort& port) = 0;
};

}
