/*
 * Gives tests fonts, images and a drawing widget with fixed, predictable results. The font and the
 * image answer questions of size without any platform, and the widget writes its drawing calls
 * into the log it shares with RecordingWidget. Its two switches let a test take the graphics away
 * or make drawing fail at the start.
 */
#pragma once

#include "tests/toolkit/recording_widget.h"
#include "toolkit/graphics/ui_font.h"
#include "toolkit/graphics/ui_image.h"
#include "toolkit/peers/graphics_interface.h"
#include "toolkit/peers/ui_widget_gstate.h"

// A font whose letters are as wide as half its size.
class RecordingFont : public Vantix::UIFont
{
public:
    explicit RecordingFont(const VxCore::BasicArray& arguments)
        : UIFont(arguments)
    {
    }
    RecordingFont(const VxCore::String& family, const VxCore::String& style, double size)
        : UIFont(family, style, size)
    {
    }

    VxCore::Point measureString(
        const Vantix::UIWidget&, const VxCore::String& text, double width) const override;
};

// A picture of 16 by 12 pixels, whatever it shows.
class RecordingImage : public Vantix::UIImage
{
public:
    explicit RecordingImage(const VxCore::BasicArray& states);

    // The same for each state, so layouts can be calculated without looking at the picture.
    Vantix::Size getImageSize(std::size_t) const override { return { 16, 12 }; }
};

// A widget that can draw. It notes that as well:
//
//     group: fill 1,0,0,1 M 0,0 L 5,5 Z
class DrawingWidget : public RecordingWidget, public Vantix::UIWidgetGraphicsInterface
{
public:
    using RecordingWidget::RecordingWidget;

    void* getInterface(UIWidgetInterfaceID id) const override;
    Vantix::UIWidgetGState& getGState() const override { return m_state; }

    void beginDrawing() override;
    void endDrawing() override { note("end"); }
    // Saving and restoring leave no note, so a log cannot show whether the two were balanced.
    void saveState() override { }
    void restoreState() override { }
    void strokePath(const Vantix::UIPath& path, const Pen& pen) override;
    void fillPath(const Vantix::UIPath& path, const Brush& brush) override;
    void drawImage(const Vantix::UIImage& image, int state, const VxCore::Rect& bounds) override;
    void drawString(
        const VxCore::String& text, const Pen& pen, VxCore::Point place, const Vantix::UIFont& font) override;
    // Not noted either: a title drawn with its mnemonic is missing from the log, unlike one drawn
    // by drawString.
    void drawStringWithMnemonic(
        const VxCore::String&, const Pen&, VxCore::Point, const Vantix::UIFont&) override
    {
    }
    void drawFocusRing(const VxCore::Rect& bounds) override;
    void drawOSControl() override { note("control"); }

    // When false, getInterface answers null for graphics, as a widget without them would.
    bool canDraw = true;
    // When true, beginDrawing throws an internal error before anything is noted.
    bool failsToBegin = false;

private:
    // Mutable so that the const getGState can hand it out for changing.
    mutable Vantix::DummyWidgetGState m_state;
};
