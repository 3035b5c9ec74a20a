#pragma once

#include "tests/toolkit/recording_widget.h"
#include "toolkit/peers/window_interface.h"

// A window without a screen. The loop of a dialog is its handler "onLoop", in which a test does what the user
// would do; what that throws leaves the loop.
class RecordingWindow : public RecordingWidget, public Vantix::UIWidgetWindowInterface
{
public:
    // The frame is 8 wide, with a title of 30.
    static constexpr int kFrame = 8;
    static constexpr int kTitle = 30;

    RecordingWindow(Vantix::ElementBase& element, Log& log);

    void* getInterface(UIWidgetInterfaceID id) const override;
    void show(bool isVisible) override;

    // A window takes them one by one, and reports where it is.
    void setLocation(Vantix::Place location) override;
    void setSize(Vantix::Size size) override;

    VxCore::Rect getFrameBounds() const override;
    Vantix::Place getFrameLocation() const override;
    void setFrameLocation(Vantix::Place location) override;
    void setDefaultWidget(const UIWidget* widget) override { noteButton("default", widget); }
    void setCancelWidget(const UIWidget* widget) override { noteButton("cancel", widget); }
    bool getMaximized() const override { return isMaximized; }
    void setMaximized(bool value) override;
    double getOpacity() const override { return opacity; }
    void setOpacity(double value) override;
    void setMinimized(bool) override { }

    int runModal() override;
    void exitModal(int) override;
    void close() override;
    void update() override { note("update"); }

    bool isMaximized = false;
    double opacity = 1;

private:
    void noteButton(const char* role, const UIWidget* widget);
};
