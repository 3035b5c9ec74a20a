#include "exposure/script_enums.h"
#include "hostactions/events.h"
#include "hostactions/host_suites.h"
#include "objectmodel/application/application.h"
#include "objectmodel/colors/solid_color.h"
#include "standins/windows/message_box.h"
#include <memory>

using VxCore::FileSpec;
using VxCore::String;

void CLxApplication::doAction(const String& action, const String& set)
{
    CLxHostReference reference;
    reference.putName('Actn', action);
    reference.putName('ASet', set);
    playEvent('Ply ', argumentsFor(reference));
}

namespace {

bool isAnyDocumentOpen()
{
    CLxHostReference reference;
    reference.putPropertyKey('NmbD');
    reference.putClass('capp');
    CLxHostDescriptor answer;
    getHostObject(reference, answer);
    return answer.getInteger('NmbD') > 0;
}

}

void CLxApplication::purge(PurgeTarget target)
{
    static constexpr HostID kItems[] = { 'Und ', 'Hsty', 'Clpb', 'Al  ' };
    if (target == PurgeTarget::UNDOCACHES && !isAnyDocumentOpen())
        return;
    CLxHostDescriptor arguments;
    arguments.putEnumerated(
        'null', 'PrgI', kItems[static_cast<int>(target) - static_cast<int>(PurgeTarget::UNDOCACHES)]);
    playEvent('Prge', arguments);
}

void CLxApplication::quit()
{
    playEventNoArgs('quit');
}

void CLxApplication::bringToFront()
{
    playEventNoArgs("bringToFront");
}

void CLxApplication::refresh()
{
    CLxHostDescriptor arguments;
    arguments.putEnumerated('Stte', 'Stte', 'RdCm');
    playEvent('Wait', arguments);
}

void CLxApplication::togglePalettes()
{
    playEventNoArgs("togglePalettes");
}

void CLxApplication::runMenuItem(int32_t menuID)
{
    CLxHostReference item;
    item.putEnumerated('Mn  ', 'MnIt', HostID(menuID));
    playEvent('slct', argumentsFor(item));
}

int32_t CLxApplication::system(const String& command)
{
    constexpr int32_t kNotRun = -1;
    CLxHostDescriptor call;
    call.putString("command", command);
    CLxHostDescriptor arguments = argumentsFor(referenceTo(*this, "systemCall"));
    arguments.putObject('T   ', "command", call);

    CLxHostDescriptor answer;
    playEventSilentlyUnchecked(answer, "systemCall", arguments);
    return answer.hasKey('Vl  ') ? answer.getInteger('Vl  ') : kNotRun;
}

void CLxApplication::beep()
{
    MessageBeep(0);
}

bool CLxApplication::showColorPicker(std::optional<bool> picksForeground)
{
    CLxHostDescriptor arguments;
    arguments.putBoolean('T   ', picksForeground.value_or(true));
    CLxHostDescriptor answer;
    playEventInto(answer, "showColorPicker", arguments);
    return answer.getBoolean('Vl  ', IfMissing::Ignore);
}

// Tools and styles.

namespace {

// Another tool for the time being.
class ToolScope
{
public:
    ToolScope(CLxApplication& application, const String& tool)
        : m_application(application)
        , m_former(application.getCurrentTool())
        , m_isOther(!(m_former == tool))
    {
        if (m_isOther)
            application.setCurrentTool(tool);
    }
    ToolScope(const ToolScope&) = delete;
    ToolScope& operator=(const ToolScope&) = delete;
    ~ToolScope()
    {
        try {
            if (m_isOther)
                m_application.setCurrentTool(m_former);
        } catch (const VxCore::Error&) {
            // What was asked about the tool matters more.
        }
    }

private:
    CLxApplication& m_application;
    String m_former;
    bool m_isOther;
};

}

bool CLxApplication::toolSupportsBrushes(const String& tool)
{
    ToolScope scope(*this, tool);
    return CLxActionUtils().getBoolean(*this, "toolSupportsBrushes");
}

void CLxApplication::saveToolBrushToFile(const FileSpec& file)
{
    CLxHostDescriptor arguments;
    arguments.putPath('T   ', file);
    playEvent("saveBrushFile", arguments);
}

void CLxApplication::applyToolBrushFromFile(const FileSpec& file)
{
    CLxHostDescriptor arguments;
    arguments.putPath('From', file);
    playEvent("applyBrushFile", arguments);
}

void CLxApplication::thumbnailStyleFile(const FileSpec& file, const FileSpec& destination,
    std::optional<int32_t> size, std::optional<double> background)
{
    CLxHostDescriptor arguments;
    arguments.putPath('From', file);
    arguments.putPath("thumbnail", destination);
    if (size)
        arguments.putInteger("thumbnailSize", *size);
    if (background)
        arguments.putDouble("backgroundColor", *background);
    playEvent("thumbnailStyleFile", arguments);
}

void CLxApplication::thumbnailText(const FileSpec& destination, const std::optional<String>& text,
    const std::optional<String>& font, std::optional<int32_t> size, std::optional<CLxSolidColor*> color)
{
    CLxHostDescriptor arguments;
    arguments.putPath('T   ', destination);
    if (text)
        arguments.putString("text", *text);
    if (font)
        arguments.putString("fontPostScriptName", *font);
    if (size)
        arguments.putInteger("fontSize", *size);
    if (color && *color) {
        CLxHostDescriptor values;
        const HostID colorClass = (*color)->putToDescriptor(values);
        arguments.putObject("color", colorClass, values);
    }
    playEvent("textThumbnail", arguments);
}

void CLxApplication::changeNamedColorSettings(
    const std::optional<String>& name, const std::optional<FileSpec>& file)
{
    if (name && file)
        throwPluginError(Fault::WinColorSettingsTooManyArgs);
    if (name)
        changeColorSettings(*name);
    else if (file)
        changeColorSettings(*file);
    else
        Plexa::throwError(Fault::IllegalArgument, "Name or file expected");
}

// What the editor can do.

bool CLxApplication::featureEnabled(const String& name)
{
    constexpr int32_t kVersion = 1;
    const void* acquired = nullptr;
    if (getBasicSuite()->acquire(HostFeatureSuite::kName, kVersion, &acquired) != 0)
        Plexa::throwError(Fault::SuiteNotFound);
    const bool isEnabled = static_cast<const HostFeatureSuite*>(acquired)->isEnabled(name.toUtf8().c_str());
    getBasicSuite()->release(HostFeatureSuite::kName, kVersion);
    return isEnabled;
}

bool CLxApplication::isQuicktimeAvailable()
{
    return CLxActionUtils().getBoolean(*this, "quickTimeInstalled");
}

int32_t CLxApplication::compareWithNumbers(const String& first, const String& second)
{
    return hostSuites().utilities->compareWithNumbers(first.data(), second.data());
}
