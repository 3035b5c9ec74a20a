/*
 * Adds windows to the control tests: the toolkit object is started, window elements get recording
 * widgets, and scripts can reach the toolkit by name. The two helpers lead from a script
 * expression to its window and from there to the widget.
 */
#pragma once

#include "tests/toolkit/control_test.h"
#include "tests/toolkit/recording_window.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/elements/windows/proxy_window_element.h"

// Scripts with windows, and all controls in them.
class WindowTest : public ControlTest
{
protected:
    WindowTest()
    {
        toolkit->init(nullptr, nullptr, nullptr);
        backEnd.addClass<Vantix::WindowElement, RecordingWindow>();
        define("toolkit", toolkit);
    }
    // Runs before the base classes are torn down.
    ~WindowTest() override { toolkit->exit(nullptr); }

    Vantix::WindowElement& window(const char* script)
    {
        VxCore::Variant found;
        engine->evaluate(script, found);
        // The script must give a window, as the result is not checked.
        return *Vantix::elementAs<Vantix::WindowElement>(found);
    }
    RecordingWindow& widgetOf(Vantix::WindowElement& element)
    {
        // The cast relies on the class registered in the constructor, and the window must have a
        // valid widget.
        return static_cast<RecordingWindow&>(*element.getValidWidget());
    }

    const Vantix::Ref<Vantix::VantixBase> toolkit = Vantix::newObject<Vantix::VantixBase>();
};
