/*
 * Converts the colours of a document, treats its layers as a whole, makes other documents from it
 * and runs measurements and scripts on it. Most methods check that the document is in front and
 * then play one event; convertProfile, duplicate and suspendHistory name it as their target
 * instead. Flattening is a step of trap, and of changeMode on the way to indexed colour. New
 * documents are found only after the event, by asking which one is active or which IDs have been
 * added.
 */
#include "exposure/arguments.h"
#include "hostactions/active_document.h"
#include "hostactions/enum_ids.h"
#include "hostactions/events.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/binding/script_callback.h"
#include "objectmodel/documents/channel.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/documents.h"
#include "objectmodel/information/measurement_log.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/options/document_conversion_options.h"

using Plexa::throwError;
using VxCore::Array;
using VxCore::String;

// Colours.

namespace {

// BITMAP has no entry in the table. changeMode lets it through only with options, and those take
// the place of this function.
void putMode(CLxHostDescriptor& arguments, ChangeMode mode)
{
    static constexpr HostEnumValue modes[] = {
        { ChangeMode::GRAYSCALE, 'Grys' },
        { ChangeMode::RGB, 'RGBM' },
        { ChangeMode::CMYK, 'CMYM' },
        { ChangeMode::LAB, 'LbCM' },
        { ChangeMode::INDEXEDCOLOR, 'IndC' },
        { ChangeMode::MULTICHANNEL, 'MltC' },
    };
    const HostID classID = toHostValue(modes, mode);
    // Grayscale is sent as an object with a value inside, the other modes as a bare class.
    if (mode != ChangeMode::GRAYSCALE)
        return arguments.putClass('T   ', classID);
    CLxHostDescriptor gray;
    gray.putInteger('Rt  ', 1);
    arguments.putObject('T   ', classID, gray);
}

// The modes from which changeMode goes to indexed colour without options.
bool hasPalette(DocumentMode mode)
{
    return mode == DocumentMode::GRAYSCALE || mode == DocumentMode::INDEXEDCOLOR
        || mode == DocumentMode::DUOTONE;
}

}

void CLxDocument::changeMode(ChangeMode mode, std::optional<CLxDocumentConversionOptions*> options)
{
    requireFrontmostDocument(getDocumentID());
    const bool isBitmap = mode == ChangeMode::BITMAP;
    const bool isIndexed = mode == ChangeMode::INDEXEDCOLOR;
    // Missing options and options given as null are different cases. RGB with any options is an
    // illegal argument, as is BITMAP without them, while BITMAP with null gets as far as the null
    // pointer error. INDEXEDCOLOR may go without options if hasPalette accepts the present mode.
    if (options && !isBitmap && !isIndexed)
        throwError(Fault::IllegalArgument, "Only BITMAP and INDEXEDCOLOR take options");
    if (!options && isBitmap)
        throwError(Fault::IllegalArgument, "BITMAP needs BitmapConversionOptions");
    if (options && !*options)
        throwError(Fault::NullPointer);
    if (!options && isIndexed && !hasPalette(getMode()))
        throwPluginError(Fault::ConvertToIndexedRequiresOptions);

    CLxHostDescriptor arguments;
    // Options describe the whole target, so the mode is not written a second time.
    if (options)
        (*options)->buildDescriptor(arguments);
    else
        putMode(arguments, mode);
    arguments.putBoolean('Fltt', false);

    // Last, since it costs the layers. The editor refuses it where there is nothing to flatten.
    if (isIndexed)
        ignoringErrors([this] { flatten(); });
    playEvent('CnvM', arguments);
}

namespace {

// Four fixed names stand for a mode and are sent as a class under a key of their own; any other
// name goes out as text. The comparison is exact, so "working rgb" is treated as the name of a
// profile.
void putProfile(CLxHostDescriptor& arguments, const String& profile)
{
    static constexpr std::pair<const char*, HostID> workingSpaces[] = {
        { "Working RGB", 'RGBM' },
        { "Working CMYK", 'CMYM' },
        { "Working Gray", 'Grys' },
        { "Lab Color", 'LbCM' },
    };
    for (const auto& [name, mode] : workingSpaces) {
        if (profile == name)
            return arguments.putClass('TMd ', mode);
    }
    arguments.putString('T   ', profile);
}

}

void CLxDocument::convertProfile(const String& profile, Intent intent,
    std::optional<bool> blackPointCompensation, std::optional<bool> dither)
{
    // Nothing is played when the document has this profile already. The type is asked first, so
    // that the name is not read from a document without a profile.
    if (getColorProfileType() != ColorProfile::NONE
        && CLxActionUtils().getString(*this, "profile") == profile)
        return;
    CLxHostDescriptor arguments = argumentsFor(*this);
    putProfile(arguments, profile);
    arguments.putEnumerated('Inte', 'Inte', intentToID(intent));
    // Omitted dithering is sent as true, whereas omitted black point compensation sends no key at
    // all.
    arguments.putBoolean('Dthr', dither.value_or(true));
    if (blackPointCompensation)
        arguments.putBoolean('MpBl', *blackPointCompensation);
    arguments.putBoolean('Fltt', false);
    playEvent("convertToProfile", arguments);
}

void CLxDocument::trap(int32_t width)
{
    // Also checks that the document is in front, which is why there is no check of its own here.
    // The event below names no document and relies on it.
    flatten();
    CLxHostDescriptor arguments;
    arguments.putUnitDouble('Wdth', '#Pxl', width);
    playEvent('Trap', arguments);
}

// Layers.

namespace {

// For events that take no arguments and therefore act on whatever document is in front.
void playOnActiveDocument(uint32_t documentID, TypeID event)
{
    requireFrontmostDocument(documentID);
    playEventNoArgs(event);
}

}

void CLxDocument::flatten()
{
    playOnActiveDocument(getDocumentID(), 'FltI');
}

void CLxDocument::mergeVisibleLayers()
{
    playOnActiveDocument(getDocumentID(), 'MrgV');
}

void CLxDocument::rasterizeAllLayers()
{
    playOnActiveDocument(getDocumentID(), "rasterizeAll");
}

void CLxDocument::revealAll()
{
    playOnActiveDocument(getDocumentID(), 'RvlA');
}

LiveRef<CLxArtLayer> CLxDocument::paste(std::optional<bool> intoSelection)
{
    requireFrontmostDocument(getDocumentID());
    CLxHostDescriptor arguments;
    arguments.putEnumerated('AntA', 'Annt', 'Anno');
    playEvent(intoSelection.value_or(false) ? 'PstI' : 'past', arguments);
    // The event answers nothing that is used here. The layer that is active afterwards is taken
    // for the pasted one, so nothing may change the active layer in between.
    return liveCast<CLxArtLayer>(getActiveLayer().get());
}

// Other documents.

LiveRef<CLxDocument> CLxDocument::duplicate(std::optional<String> name, std::optional<bool> mergesLayers)
{
    CLxHostDescriptor arguments = argumentsFor(*this);
    if (name)
        arguments.putString('Nm  ', *name);
    // False is expressed by leaving the key out.
    if (mergesLayers.value_or(false))
        arguments.putBoolean('Mrgd', true);
    playEvent('Dplc', arguments);
    // The copy is recognized by being the active document after the event, so this must follow it
    // directly.
    return getOrCreate(getActiveDocumentID());
}

namespace {

// A snapshot by position, counted from 0. The IDs, unlike positions, can be compared before and
// after an event.
std::vector<uint32_t> getOpenDocumentIDs()
{
    std::vector<uint32_t> ids(getOpenDocumentCount());
    for (uint32_t position = 0; position < ids.size(); ++position)
        ids[position] = getDocumentIDAtIndex(position);
    return ids;
}

}

Array CLxDocument::splitChannels()
{
    requireFrontmostDocument(getDocumentID());
    // Has to be taken before the split, as the new documents are those whose IDs are not in it.
    // With 3 and 7 open, splitting 7 might leave 3, 8, 9 and 10; the answer is then 8, 9 and 10.
    const std::vector<uint32_t> before = getOpenDocumentIDs();
    playEventNoArgs('SplC');
    // The ID is needed for the check above, so it is given up only once the split has succeeded.
    forget();

    Array documents;
    for (const uint32_t id : getOpenDocumentIDs()) {
        if (std::ranges::find(before, id) == before.end())
            documents.append(getOrCreate(id));
    }
    return documents;
}

// Measurements and history.

void CLxDocument::recordMeasurements(
    std::optional<MeasurementSource> source, const std::optional<Array>& dataPoints)
{
    static constexpr HostEnumValue sources[] = {
        { MeasurementSource::MEASURESELECTION, "selection" },
        { MeasurementSource::MEASURECOUNTTOOL, "countTool" },
        { MeasurementSource::MEASURERULERTOOL, "rulerTool" },
    };
    requireFrontmostDocument(getDocumentID());
    CLxHostDescriptor arguments;
    // Whatever is omitted leaves its key out. An empty array of data points counts as given and
    // still goes to putDataPoints.
    if (source)
        arguments.putEnumerated("source", "measurementSource", toHostValue(sources, *source));
    if (dataPoints)
        putDataPoints(arguments, *dataPoints);
    playEvent("recordMeasurements", arguments);
}

void CLxDocument::autoCount(CLxChannel* channel, int32_t threshold)
{
    requireFrontmostDocument(getDocumentID());
    Plexa::requireRange(threshold, 0, 255);
    if (!channel)
        Plexa::throwWrongClass(Plexa::kNoArgument, CLxChannel::kClassNumber);
    // The event wants the channel by name, not by index, so the name is read through the property
    // that scripts use.
    VxCore::Variant name;
    channel->getProperty('pnam', name);
    CLxHostDescriptor arguments;
    arguments.putInteger('Thsh', threshold);
    arguments.putString('ChnN', name.toString());
    playEvent("countAuto", arguments);
}

void CLxDocument::suspendHistory(const String& stateName, const String& script)
{
    // The editor gets the address of this local object and calls run with it, so the script has to
    // be finished before suspendHistory returns. Only then does check look at the result.
    ScriptCallback work(script);
    work.check(hostSuites().actionControl->suspendHistory(
        referenceTo(*this).getHandle(), ScriptCallback::run, &work, makeHostText(stateName).get()));
}
