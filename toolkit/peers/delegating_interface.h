#pragma once

#include "toolkit/peers/ui_widget.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

// An ability of some widgets beside what all can do. The widget class of a back end derives from it too and
// gives it out under its number. What it does not override goes to the same ability of its delegate; without
// one it is error -36.
template <class Interface, class Element, UIWidget::UIWidgetInterfaceID ID> class DelegatingInterface
{
public:
    explicit DelegatingInterface(Element& element)
        : m_element(element)
    {
    }
    DelegatingInterface(const DelegatingInterface&) = delete;
    DelegatingInterface& operator=(const DelegatingInterface&) = delete;
    virtual ~DelegatingInterface() = default;

protected:
    void initDelegation(const UIWidget& delegate)
    {
        m_delegate = static_cast<Interface*>(delegate.getInterface(ID));
    }
    Interface* delegate() const { return m_delegate; }
    Interface& backEnd() const
    {
        if (!m_delegate)
            throw RuntimeError(VxCore::kNotAvailable);
        return *m_delegate;
    }
    Element& element() const { return m_element; }

private:
    Element& m_element;
    Interface* m_delegate = nullptr;
};

}
