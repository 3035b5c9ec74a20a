#pragma once

#include "framework/views/view.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit_backend/framework_gstate.h"
#include "toolkit_backend/graphics/zalmo_graphics.h"

namespace Vantix {

class ZalmoUIFont;

// A widget over a view of the framework, be it a control or a window.
class FrameworkWidget : public UIWidget
{
public:
    ~FrameworkWidget() override;

    // The view that shows the element, and the one into which the controls of its children go. Both are null
    // without one.
    virtual Zalmo::CView* getFrameworkView() const = 0;
    virtual Zalmo::CView* getContentView() const { return getFrameworkView(); }
    // The controls of a kind have one id, under which they send their messages.
    Zalmo::CObjID getObjectID() const { return m_objectID; }

    // Clicks and values that the view sends up, brought back by the dispatcher of the toolkit object: a
    // window may take them first, as a dialog does with the click that closes it. Of keys, the mouse and the
    // focus the control itself tells its widget (see WidgetControl), since those above hear only of what the
    // control has left. They answer whether the widget took it.
    virtual bool handleCommand(const Zalmo::CCommandMessage&) { return false; }
    virtual bool handleValue(const Zalmo::CValueMessage&) { return false; }

    // Tells the listeners of a key, when the view has the keyboard. True when one of them wants it not to
    // have the key.
    bool notifyKey(const Zalmo::CKeyboardMessage& message);

    // Of the element, or of another one.
    static FrameworkWidget* of(const ElementBase* element);

    void* getInterface(UIWidgetInterfaceID id) const override;
    UIWidgetGState& getGState() const override { return m_gstate; }
    // The script has chosen another one for the element.
    virtual void fontChanged(const Zalmo::CFont& font) { }
    Zalmo::CFont getFrameworkFont() const;

protected:
    // With the application's font of that name. Error 1 when there is none.
    FrameworkWidget(ElementBase& element, const char* objectID, const String& fontName,
        const FrameworkGState::Theme& theme);

    void registerSource(Zalmo::CMessenger& source);
    void unregisterSource(const Zalmo::CMessenger& source);
    static FrameworkWidget* findWidget(const Zalmo::CMessenger* source);
    ZalmoGraphics& getGraphics() const { return m_graphics; }

private:
    const Zalmo::CObjID m_objectID;
    mutable FrameworkGState m_gstate;
    mutable ZalmoGraphics m_graphics;
};

}
