#include "plugin/dialog_toolkit.h"

#include "framework/core/process/environment.h"
#include "framework/drawing/draw_tools.h"
#include "hostactions/events.h"
#include "plugin/late_classes.h"
#include "plugin/script_lx.h"
#include "standins/engine/engine.h"
#include "standins/engine/localizer.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/factory.h"
#include "toolkit_backend/vantix_for_zalmo.h"

namespace {

using Vantix::VantixForZalmo;
using VxCore::String;
using VxCore::Variant;

VxCore::Ref<VantixForZalmo>& theToolkit()
{
    static VxCore::Ref<VantixForZalmo> toolkit;
    return toolkit;
}

// Pictures of the plug-in that scripts can show by these names.
constexpr Vantix::ResourceDictionary::Row kPictures[] = {
    { "InfoIcon", 16100 },
    { "DestinationFolderIcon", 16101 },
    { "SourceFolderIcon", 16102 },
    { "Step1Icon", 16103 },
    { "Step2Icon", 16104 },
    { "Step3Icon", 16105 },
    { "Step4Icon", 16106 },
    { "NoneF", 16107 },
    { "dLeft", 16108 },
    { "dRight", 16109 },
    { "dNormal", 16110 },
    { "dOver", 16111 },
    {},
};
constexpr Vantix::ResourceDictionary kPictureNames { .resourceIds = kPictures };

// White unless the editor says otherwise.
Variant readInterfaceColor()
{
    const auto color = [](double red, double green, double blue) {
        return Variant(VxCore::Array { red, green, blue });
    };
    CLxHostReference reference;
    reference.putPropertyKey('IntP');
    reference.putTarget('capp');
    CLxHostDescriptor answer;
    if (getHostObjectUnchecked(reference, answer) != 0 || !answer.hasKey('IntP'))
        return color(1, 1, 1);
    CLxHostDescriptor value;
    if (answer.getObject('IntP', value) != 'IClr')
        return color(1, 1, 1);
    const auto part = [&](HostID key) { return static_cast<float>(value.getInteger(key)) / 255.0f; };
    return color(part('ICRH'), part('ICGH'), part('ICBH'));
}

int callEngineFunction(void*, Variant* object, const char* name, const VxCore::BasicArray* arguments,
    Variant* result, VxCore::Error* error)
{
    constexpr int kNoScriptObject = 21;
    VxScript::Engine* engine = object ? object->getCorvaneEngine() : nullptr;
    if (!engine)
        return kNoScriptObject;
    Variant ignored;
    return engine->callFunction(
        *object, name, arguments ? *arguments : VxCore::BasicArray(), result ? *result : ignored, error);
}

// The editor's font for Simplified Chinese has a name that reads as a family and a style.
String familyOf(const String& face)
{
    String name("$$$/private/Dirivo/ChineseFont/PostScriptName=NSimSun-18030");
    String family("$$$/private/Dirivo/ChineseFont/FamilyName=NSimSun");
    localizeString(name);
    localizeString(family);
    return face == name ? family : face;
}

// The interface's own font; where scripts cannot have it, one that is always there.
void registerFont(VantixForZalmo& toolkit)
{
    if (VxCore::Localizer::currentLocale() == "ko_KR" && Zalmo::isWindowsVersionAtLeast(6, 2, 0)) {
        toolkit.registerApplicationFont("dialog", "Arial:12", nullptr);
        return;
    }
    const Zalmo::CFont& font = Zalmo::CDrawTools::instance(true)->getUIFont();
    const String size = ":" + String::fromNumber(font.getSize());
    const String face = familyOf(Vantix::toVxString(font.getFaceName()));
    if (toolkit.registerApplicationFont("dialog", face + size, nullptr) != VxCore::kDone)
        toolkit.registerApplicationFont("dialog", "Tahoma" + size, nullptr);
}

void setUpDialogToolkit()
{
    CScriptLx* plugin = CScriptLx::getCurrent();
    if (theToolkit() || !plugin)
        return;
    plugin->start();
    const auto toolkit = VxCore::Ref<VantixForZalmo>::adopt(new VantixForZalmo(callEngineFunction));
    theToolkit() = toolkit;
    if (toolkit->init(*plugin) != VxCore::kDone)
        return;
    toolkit->registerResources(kPictureNames, nullptr);
    registerFont(*toolkit);
    toolkit->registerTheme("brush", "appDialogBackground", readInterfaceColor());
}

}

void offerDialogToolkit(VxScript::Engine& engine)
{
    const auto isClassName = [](const String& name) {
        return name == u"Vantix" || name == u"Event" || name == u"UIEvent"
            || Vantix::ZalmoVantixFactory::makesClass(name);
    };
    offerLateClasses(engine, isClassName, setUpDialogToolkit);
}

void freeDialogToolkit()
{
    if (const auto toolkit = std::exchange(theToolkit(), nullptr))
        toolkit->exit(nullptr);
}
