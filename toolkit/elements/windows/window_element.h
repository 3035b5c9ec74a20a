#pragma once

#include "toolkit/elements/windows/window_element_base.h"

namespace Vantix {

// Bits of a window's style word, from its creation properties.
enum WindowStyle : uint32_t {
    kIsBorderless = 0x10,
    kHasCloseButton = 0x20,
    kHasCloseOnKey = 0x40,
    kIsIndependent = 0x80,
    kHasMaximizeButton = 0x100,
    kHasMinimizeButton = 0x200,
    kIsResizeable = 0x400,
};

// The scripts' "Window": a dialog, a palette or a plain window.
class WindowElement : public WindowElementBase
{
public:
    static const ElementClass kClass;

    WindowElement();
    explicit WindowElement(WidgetCreator creator);

    int clone(LiveObject*& copy) override;
    std::size_t getHeldMemory() const override;
    // As long as the user sees it.
    bool isInUse() const override;
    Variant getInheritedValue(uint32_t id, const Variant& defaultValue) override;
    void applyCreationProperties() override;

    // For a dialog the value that it was closed with: 2 when none was given. For other windows 0, at once.
    int show() override;
    void hide() override;
    // A dialog gives the value to the script that waits in show().
    void close(const Variant& value);

    void prepareToShow() override;
    void layoutWindow() override;
    // A later "show" makes new ones.
    void destroyWidget();
    void activationChanged(bool isActive) override;

protected:
    explicit WindowElement(const String& type);
    void applyArguments(const BasicArray& arguments) override;

private:
    class ModalRun;

    void makeWidgets();
    void keepOnScreen();

    bool m_isPrepared = false;
    bool m_isOpening = false;
    bool m_isModal = false;
    bool m_isHidden = false;
};

}
