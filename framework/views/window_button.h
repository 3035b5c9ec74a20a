#pragma once

namespace Zalmo {

class CPane;

// What a window needs of the push buttons in it. They add themselves to its list (CWindow::addButtonPane).
class WindowButton
{
public:
    virtual CPane& getPane() = 0;
    // As if the user had clicked; false when it cannot be pressed now.
    virtual bool press() = 0;
    // Enter presses the default button, Escape the cancel button.
    virtual bool isDefault() const = 0;
    virtual bool isCancel() const = 0;
    virtual void setDefault(bool isDefault) = 0;
    virtual void setCancel(bool isCancel) = 0;
    // The button that Enter would press now looks so.
    virtual void setDefaultLook(bool isOn) = 0;

protected:
    ~WindowButton() = default;
};

}
