/*
 * Base for tests that draw or make colors, fonts and images: it starts a toolkit, offers it to
 * scripts, and ends it with the test.
 */
#pragma once

#include "tests/toolkit/control_test.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/graphics/ui_graphics.h"

// Scripts with the toolkit object and a panel that draws itself: "g" is its graphics.
class GraphicsTest : public ControlTest
{
protected:
    GraphicsTest()
    {
        toolkit->init(nullptr, nullptr, nullptr);
        define("toolkit", toolkit);
        giveDrawingWidget(*root);
        run("var g = root.graphics");
    }
    ~GraphicsTest() override { toolkit->exit(nullptr); }

    DrawingWidget& giveDrawingWidget(Vantix::ElementBase& element)
    {
        // The widget passes to the element, so the returned reference is good until the element
        // gets another widget or loses this one.
        element.setWidget(std::make_unique<DrawingWidget>(element, backEnd.log()));
        return static_cast<DrawingWidget&>(*element.getValidWidget());
    }
    static Vantix::UIGraphics& graphicsOf(Vantix::ElementBase& element)
    {
        return *Vantix::objectAs<Vantix::UIGraphics>(element.readProperty(Vantix::kVnProperty_Graphics));
    }

    const Vantix::Ref<Vantix::VantixBase> toolkit = Vantix::newObject<Vantix::VantixBase>();
};
