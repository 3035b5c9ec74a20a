#include "exposure/arguments.h"
#include "exposure/conversions.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/host_suites.h"
#include "hostactions/set_event.h"
#include "hostactions/targets.h"
#include "objectmodel/actions/action_descriptor.h"
#include "objectmodel/application/application.h"
#include "objectmodel/application/playback.h"
#include "objectmodel/colors/solid_color.h"
#include "objectmodel/documents/document.h"
#include "standins/engine/array.h"
#include <algorithm>

using VxCore::Array;
using VxCore::FileSpec;
using VxCore::String;

namespace {

constexpr HostResult kCancelled = -128;

}

// Settings that were read from a file and changed have no name.
String CLxApplication::getColorSettings() const
{
    CLxHostDescriptor settings;
    CLxActionUtils().getObject(*this, "colorSettings", settings);
    return settings.hasKey('Nm  ') ? settings.getString('Nm  ') : "Custom";
}

namespace {

void setColorSettings(const CLxApplication& application, const CLxHostDescriptor& settings)
{
    CLxHostDescriptor arguments = argumentsFor(referenceTo(application, "colorSettings"));
    arguments.putObject('T   ', "colorSettings", settings);
    HostResult result = tryPlayEventSilently('setd', arguments);
    if (result != kCancelled)
        checkHostResult(result);
}

}

void CLxApplication::changeColorSettings(const String& name)
{
    CLxHostDescriptor settings;
    settings.putString('Nm  ', name);
    setColorSettings(*this, settings);
}

void CLxApplication::changeColorSettings(const FileSpec& file)
{
    CLxHostDescriptor settings;
    settings.putPath('Usng', file);
    setColorSettings(*this, settings);
}

LiveRef<CLxDocument> CLxApplication::getActiveDocument() const
{
    return CLxDocument::getOrCreate(getActiveDocumentID());
}

void CLxApplication::setActiveDocument(CLxDocument* document)
{
    if (!document)
        Plexa::throwError(Fault::NullPointer);
    selectDocument(document->getDocumentID());
}

LiveRef<CLxSolidColor> CLxApplication::getColor(HostID which) const
{
    CLxHostDescriptor values;
    const HostID colorClass = CLxActionUtils().getObject(*this, which, values);
    return createSolidColorFromDescriptor(values, colorClass);
}

void CLxApplication::setColor(HostID which, CLxSolidColor* color)
{
    Plexa::requireObject(color);
    CLxHostReference target;
    target.putProperty('Clr ', which);
    CLxHostDescriptor values;
    const HostID colorClass = color->putToDescriptor(values);
    playSetEvent(target, colorClass, values);
}

FileSpec CLxApplication::getFolder() const
{
    FileSpec folder = CLxActionUtils().getPath(*this, 'Path').getParent();
    if (folder.isEmpty())
        Plexa::throwError(Fault::Internal);
    return folder;
}

String CLxApplication::getVersion() const
{
    CLxHostDescriptor version;
    CLxActionUtils().getObject(*this, 'HstV', version);
    String text;
    for (HostID part : { 'VrsM', 'VrsN', 'VrsF' }) {
        if (!text.isEmpty())
            text += u'.';
        text += String::fromNumber(version.getInteger(part));
    }
    return text;
}

double CLxApplication::getFreeMemory() const
{
    uint64_t bytes = 0;
    checkHostResult(hostSuites().buffer->getFreeSpace(&bytes));
    return static_cast<double>(bytes);
}

LiveRef<CLxActionDescriptor> CLxApplication::getPlaybackParameters() const
{
    auto parameters = newProxy<CLxActionDescriptor>();
    Playback::current().parameters.copyTo(parameters->getHostDescriptor());
    return parameters;
}

void CLxApplication::setPlaybackParameters(CLxActionDescriptor* parameters)
{
    CLxHostDescriptor kept;
    if (parameters)
        parameters->getHostDescriptor().copyTo(kept);
    Playback::current().parameters = std::move(kept);
}

namespace {

// "*.PNG;*.PNS" as its extensions.
void appendExtensions(std::string_view patterns, Array& extensions)
{
    constexpr std::size_t kAsteriskAndDot = 2;
    while (!patterns.empty()) {
        std::string_view pattern = patterns.substr(0, patterns.find(';'));
        extensions.append(String(pattern.substr(std::min(kAsteriskAndDot, pattern.size()))));
        patterns.remove_prefix(std::min(pattern.size() + 1, patterns.size()));
    }
}

}

Array CLxApplication::getWindowsFileTypes() const
{
    Array extensions;
    constexpr uint32_t kCapacity = 6000;
    // Two more end the last text and the list, whatever the editor writes.
    char texts[kCapacity + 2] = {};
    if (hostSuites().fileList->getWindowsFileTypes(texts, kCapacity) != 0)
        return extensions;
    for (std::string_view text = texts; !text.empty(); text = text.data() + text.size() + 1) {
        if (text.front() == '*')
            appendExtensions(text, extensions);
    }
    return extensions;
}

Array CLxApplication::getMacintoshFileTypes() const
{
    Array types;
    HostID codes[400] = {};
    uint32_t count = 0;
    if (hostSuites().fileList->getMacintoshFileTypes(codes, &count) != 0)
        return types;
    for (HostID code : std::span(codes).first(std::min<std::size_t>(count, std::size(codes))))
        types.append(String(Plexa::swapFourCharID(code)));
    return types;
}

Array CLxApplication::getRecentFiles() const
{
    Array files;
    CLxHostList list;
    try {
        list = CLxActionUtils().getList(*this, 'Rcnf');
    } catch (const VxCore::Error&) {
        // An editor without such a list has no recent files.
    }
    for (uint32_t index = 0; index < list.getCount(); ++index) {
        FileSpec file;
        list.getPath(index, file);
        files.append(file);
    }
    return files;
}

// The tool is the type of the value, not the value.
String CLxApplication::getCurrentTool() const
{
    const CLxHostDescriptor arguments = argumentsFor(referenceTo(*this, 'Tool'));
    CLxHostDescriptor answer;
    playEventInto(answer, 'getd', arguments);
    String name;
    if (answer.hasKey('Tool'))
        hostTypeIDToStringID(answer.getEnumerated('Tool').type, name);
    return name;
}

void CLxApplication::setCurrentTool(const String& name)
{
    playEvent('slct', argumentsFor(ClassTarget(hostStringIDToTypeIDFromString(name))));
}
