#pragma once

#include "toolkit/graphics/ui_brush.h"
#include "toolkit/graphics/ui_font.h"
#include "toolkit/graphics/ui_image.h"
#include "toolkit/graphics/ui_pen.h"
#include "toolkit/peers/framework_info.h"
#include "toolkit/peers/resource_name_service.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

// How the toolkit reaches the back end beside the widgets. There is one in the process: the one that was made
// last and still lives.
class Factory
{
public:
    Factory(ResourceNameService& names, FrameworkInfo& info);
    Factory(const Factory&) = delete;
    Factory& operator=(const Factory&) = delete;
    virtual ~Factory();

    // Null before the toolkit's start.
    static Factory* getFactory();

    ResourceNameService& getResourceNameService() const { return m_names; }
    FrameworkInfo& getFrameworkInfo() const { return m_info; }

    enum class Version { Toolkit, Core };
    virtual uint32_t getVersion(Version version) const = 0;

    // From the arguments that a script gives.
    virtual Ref<UIFont> newFont(const BasicArray& arguments) = 0;
    virtual Ref<UIImage> newImage(const BasicArray& arguments) = 0;
    virtual Ref<UIBrush> newBrush(const BasicArray& arguments) = 0;
    virtual Ref<UIPen> newPen(const BasicArray& arguments) = 0;
    virtual Ref<UIBrush> newThemeBrush(int themeID) { return nullptr; }
    virtual Ref<UIPen> newThemePen(int themeID, double lineWidth) { return nullptr; }

    // A window of the framework that is no element yet; null for none.
    virtual LiveObject* findFrameworkWindow(const String& type, const String& title) = 0;

    // Boxes for scripts, which wait for the user. An empty title gets a general one.
    virtual void alert(const String& message, const String& title, bool hasErrorIcon);
    virtual bool confirm(const String& message, const String& title, bool isYesDefault);
    // False, and the text as it was, when the user cancels.
    virtual bool prompt(const String& message, String& text, const String& title);

private:
    ResourceNameService& m_names;
    FrameworkInfo& m_info;
};

// The factory's, or the defaults without one.
FrameworkInfo& frameworkInfo();

// What the factory makes of a script's arguments: makeNative<&Factory::newFont>(arguments). Error -33 when it
// makes nothing.
template <auto Make> auto makeNative(const BasicArray& arguments)
{
    Factory* factory = Factory::getFactory();
    decltype((factory->*Make)(arguments)) made;
    if (factory)
        made = (factory->*Make)(arguments);
    if (!made)
        throw RuntimeError(VxCore::kInternalError, "Factory");
    return made;
}

}
