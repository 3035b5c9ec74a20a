#pragma once

#include "tests/toolkit/recording_graphics.h"
#include "toolkit/events/key_state.h"
#include "toolkit/peers/factory.h"

// The platform of the tests.
class RecordingFrameworkInfo : public Vantix::FrameworkInfo
{
public:
    VxCore::String getFrameworkName() const override { return "Recording"; }
    VxCore::Rect getMainScreenBounds() const override { return { 0, 0, 1920, 1080 }; }
    Vantix::KeyState getKeyState() const override { return keys; }

    Vantix::KeyState keys;
};

class RecordingResourceNames : public Vantix::ResourceNameService
{
public:
    bool loadResourceText(const Vantix::ResourceReference&, VxCore::String&) override { return false; }
};

// A back end without a screen: its factory, and a prototype for each class of elements. There is one at a
// time.
class RecordingBackEnd : public Vantix::Factory
{
public:
    RecordingBackEnd();
    ~RecordingBackEnd() override;

    // Registers a class of elements, whose widgets are recording ones, or of a class derived from them.
    template <class Element, class Widget = RecordingWidget> void addClass()
    {
        Vantix::newObject<Element>(makeWidget<Widget>);
    }

    uint32_t getVersion(Version version) const override
    {
        return version == Version::Core ? 0x10000 : 0x30209;
    }
    Vantix::Ref<Vantix::UIFont> newFont(const VxCore::BasicArray& arguments) override
    {
        return Vantix::newObject<RecordingFont>(arguments);
    }
    Vantix::Ref<Vantix::UIImage> newImage(const VxCore::BasicArray& arguments) override
    {
        return Vantix::newObject<RecordingImage>(arguments);
    }
    Vantix::Ref<Vantix::UIBrush> newBrush(const VxCore::BasicArray& arguments) override
    {
        return Vantix::newObject<Vantix::UIBrush>(arguments);
    }
    Vantix::Ref<Vantix::UIPen> newPen(const VxCore::BasicArray& arguments) override
    {
        return Vantix::newObject<Vantix::UIPen>(arguments);
    }
    // The user reads them, and takes the default.
    void alert(const VxCore::String& message, const VxCore::String& title, bool hasErrorIcon) override
    {
        m_log.push_back((hasErrorIcon ? "error " : "alert ") + (title + ": " + message).toUtf8());
    }
    bool confirm(const VxCore::String& message, const VxCore::String& title, bool isYesDefault) override
    {
        m_log.push_back("confirm " + (title + ": " + message).toUtf8());
        return isYesDefault;
    }
    VxCore::LiveObject* findFrameworkWindow(const VxCore::String&, const VxCore::String&) override
    {
        return nullptr;
    }

    void press(const Vantix::KeyState& keys) { m_info.keys = keys; }

    // What the widgets were told, and what they were told since the last call.
    RecordingWidget::Log& log() { return m_log; }
    RecordingWidget::Log takeLog() { return std::exchange(m_log, {}); }

private:
    template <class Widget>
    static std::unique_ptr<Vantix::UIWidget> makeWidget(Vantix::ElementBase& element, int)
    {
        return std::make_unique<Widget>(element, static_cast<RecordingBackEnd*>(getFactory())->m_log);
    }

    RecordingFrameworkInfo m_info;
    RecordingResourceNames m_names;
    RecordingWidget::Log m_log;
};
