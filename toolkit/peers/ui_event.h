#pragma once

namespace Vantix {

// An event of the window system on its way through the widgets, and who may still handle it.
class UIEvent
{
public:
    explicit UIEvent(bool mayCallDefaultHandler = true)
        : m_mayCallDefaultHandler(mayCallDefaultHandler)
    {
    }
    virtual ~UIEvent() = default;

    virtual bool mayCallDefaultHandler() const { return m_mayCallDefaultHandler; }
    virtual bool mayCallAppRegisteredHandler() const { return m_mayCallAppRegisteredHandler; }
    virtual void preventCallingAppRegisteredHandler() { m_mayCallAppRegisteredHandler = false; }

private:
    bool m_mayCallDefaultHandler;
    bool m_mayCallAppRegisteredHandler = true;
};

}
