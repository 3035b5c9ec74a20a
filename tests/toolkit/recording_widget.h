/*
 * Keeps the state of a control in public fields, which tests may read or preset without leaving a
 * trace in the log. Calls from the toolkit go through the virtual setters, which store the value
 * and then add a line to the log; the getters only return the fields. The methods type() and
 * click() play the user and send events to the element instead. Subclasses add their interfaces on
 * top and write to the same log through note().
 */
#pragma once

#include "toolkit/peers/ui_widget.h"
#include <string>

// A widget without a screen. It behaves as a control would and notes what it is told:
//
//     ok: text "OK"
//     ok: bounds 10,20,110,40
//
// A line begins with the element's name, or its type when it has none.
class RecordingWidget : public Vantix::UIWidget
{
public:
    using Log = std::vector<std::string>;

    // The log is kept by reference and must outlive the widget, which notes "made" at once and may
    // still note "gone" late.
    RecordingWidget(Vantix::ElementBase& element, Log& log);

    // The user's side: changes the control and reports it as a real one does.
    void type(const char* text);
    void click() { uiElementNotifyEvent({}); }

    void invalidate() override;

    Vantix::Size getPreferredSize() const override { return preferredSize; }
    VxCore::Rect getOutset() const override { return outset; }
    VxCore::Rect getBounds() const override { return bounds; }
    void setBounds(const VxCore::Rect& value) override;

    bool getActive() const override { return isActive; }
    // Like the other setters built on tell(), this logs each call, even when the value stays the
    // same, so a needless update shows up in a test.
    void setActive(bool value) override { tell("active", isActive, value); }
    bool getEnabled() const override { return isEnabled; }
    void setEnabled(bool value) override { tell("enabled", isEnabled, value); }
    bool getVisible() const override { return isVisible; }
    void setVisible(bool value) override { tell("visible", isVisible, value); }
    // Goes through setVisible(), so showing and setting visibility look alike in the log. A
    // subclass can override it to do more.
    void show(bool value) override { setVisible(value); }
    void setLayoutDirection(bool isLTR) override;
    void setTextDirection(bool isLTR) override;

    VxCore::String getHelpTip() override { return helpTip; }
    void setHelpTip(const VxCore::String& value) override { tell("helpTip", helpTip, value); }
    VxCore::String getText() override { return text; }
    void setText(const VxCore::String& value) override { tell("text", text, value); }
    VxCore::String getTitle() override { return title; }
    void setTitle(const VxCore::String& value) override { tell("title", title, value); }
    void setTitleLayout(Vantix::LiveObject& layout) override;
    VxCore::String getTextJustify() override { return justify; }
    void setTextJustify(const VxCore::String& value) override { tell("justify", justify, value); }
    Vantix::TextRange getTextSelection() const override { return selection; }
    void setTextSelection(Vantix::TextRange range) override;
    // Only the fact that an image arrived is noted; the image is not kept, and there is nothing to
    // read back.
    void setImage(const Vantix::UIImage&) override { note("image"); }
    bool getState() const override { return isOn; }
    void setState(bool value) override { tell("state", isOn, value); }
    Vantix::ValueAndLimits getValueAndLimits() const override { return value; }
    // Stores the three numbers as given: a value outside its limits is not clamped.
    void setValueAndLimits(const Vantix::ValueAndLimits& value) override;
    Vantix::ScrollDeltas getScrollDeltas() const override { return deltas; }
    void setScrollDeltas(Vantix::ScrollDeltas value) override;

    void doNotifyWithDetails(const VxCore::String& event, const VxCore::BasicArray& details) override;

    // What the control is like.
    bool isActive = false;
    bool isEnabled = true;
    bool isVisible = true;
    bool isOn = false;
    VxCore::Rect bounds;
    // Set this before a layout runs to give the control another natural size; no setter changes it
    // and no text is measured.
    Vantix::Size preferredSize { 80, 20 };
    VxCore::Rect outset;
    VxCore::String helpTip;
    VxCore::String text;
    VxCore::String title;
    VxCore::String justify = "left";
    Vantix::TextRange selection;
    // Starts at 0 within 0 to 100.
    Vantix::ValueAndLimits value { 0, 0, 100 };
    Vantix::ScrollDeltas deltas;

protected:
    void note(const std::string& what);

private:
    // Field and value share one template type, so both must be of exactly the same type, and it
    // must be one that a Variant can be made from. The field is stored first, then the line is
    // built from the name and the value as text.
    template <class T> void tell(const char* what, T& field, const T& value)
    {
        field = value;
        note(std::string(what) + " " + VxCore::Variant(value).toString().toUtf8());
    }

    Log& m_log;
};
