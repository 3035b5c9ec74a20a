/*
 * Reads and changes the properties of one open document through keyed requests and events to the
 * editor. The getters pass the document itself as the target and turn the answer into a script
 * value. The setters come in two kinds: those whose event names no document, or just the active
 * one, call requireFrontmostDocument before they play it, while the colour profile setters put
 * this document into the arguments. Nothing is cached here, so a value read after a change comes
 * from the editor again.
 */
#include "exposure/arguments.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/set_event.h"
#include "hostactions/units.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/documents.h"

using Plexa::throwError;
using VxCore::FileSpec;
using VxCore::String;

namespace {

// Puts the property before the document that owns it, as a host reference is built from the inside
// out. The document goes in without an ID, so callers must have called requireFrontmostDocument.
CLxHostReference propertyOfActiveDocument(TypeID key)
{
    CLxHostReference reference;
    reference.putPropertyKey(key);
    reference.putTarget('Dcmn');
    return reference;
}

}

void CLxDocument::getWidth(UnitValue& width) const
{
    const HostUnitDouble length = CLxActionUtils().getUnitDouble(*this, 'Wdth');
    hostDoubleToUnitValue(length, UnitAxis::Horizontal, getDocumentID(), width);
}

void CLxDocument::getHeight(UnitValue& height) const
{
    const HostUnitDouble length = CLxActionUtils().getUnitDouble(*this, 'Hght');
    hostDoubleToUnitValue(length, UnitAxis::Vertical, getDocumentID(), height);
}

double CLxDocument::getResolution() const
{
    return CLxActionUtils().getUnitDouble(*this, 'Rslt').value;
}

DocumentMode CLxDocument::getMode() const
{
    // Several host values can stand for one mode: 'RGBC' and 'RGBF' both give DocumentMode::RGB.
    // The table therefore serves for reading only; from mode to host value it would be ambiguous.
    static constexpr HostEnumValue modes[] = {
        { DocumentMode::GRAYSCALE, 'GryX' },
        { DocumentMode::GRAYSCALE, 'Gryc' },
        { DocumentMode::RGB, 'RGBC' },
        { DocumentMode::RGB, 'RGBF' },
        { DocumentMode::CMYK, 'ECMY' },
        { DocumentMode::CMYK, 'CMSF' },
        { DocumentMode::LAB, 'LbCl' },
        { DocumentMode::LAB, 'LbCF' },
        { DocumentMode::BITMAP, 'Btmp' },
        { DocumentMode::INDEXEDCOLOR, 'Indl' },
        { DocumentMode::MULTICHANNEL, 'Mlth' },
        { DocumentMode::DUOTONE, 'Dtn ' },
    };
    return DocumentMode(fromHostValue(modes, CLxActionUtils().getEnumerated(*this, 'Md  ', 'ClrS')));
}

BitsPerChannelType CLxDocument::getBitsPerChannel() const
{
    // The integer is cast as it is, so the enumerators must carry the editor's own numbers.
    // setBitsPerChannel relies on the same match in the other direction.
    return BitsPerChannelType(CLxActionUtils().getInteger(*this, 'Dpth'));
}

void CLxDocument::setBitsPerChannel(BitsPerChannelType bits)
{
    // The 'CnvM' event below carries no document, so the right one has to be in front first.
    requireFrontmostDocument(getDocumentID());
    // One bit is accepted just as a no-op: a document that already has that depth stays as it is,
    // and another one gets an error. No event is played either way.
    if (bits == BitsPerChannelType::ONE) {
        if (getBitsPerChannel() != BitsPerChannelType::ONE)
            throwPluginError(Fault::CannotSetDepthTo1Bit);
        return;
    }
    // 32 bits go with grayscale and RGB alone. A CMYK document, for example, fails here before the
    // editor is asked to convert anything.
    if (bits == BitsPerChannelType::THIRTYTWO) {
        const DocumentMode mode = getMode();
        if (mode != DocumentMode::GRAYSCALE && mode != DocumentMode::RGB)
            throwPluginError(Fault::CannotSetDepthTo32Bit);
    }
    CLxHostDescriptor arguments;
    arguments.putInteger('Dpth', static_cast<int32_t>(bits));
    playEvent('CnvM', arguments);
}

ColorProfile CLxDocument::getColorProfileType() const
{
    static constexpr HostEnumValue kinds[] = {
        { ColorProfile::NONE, 'None' },
        { ColorProfile::WORKING, "workingSpaceCode" },
        { ColorProfile::CUSTOM, 'Cst ' },
    };
    return ColorProfile(fromHostValue(kinds, CLxActionUtils().getEnumerated(*this, "manage", "manage")));
}

void CLxDocument::setColorProfileType(ColorProfile type)
{
    // Which custom profile it is only a name can say.
    if (type == ColorProfile::CUSTOM)
        throwPluginError(Fault::DontSetColorProfileCustom);
    CLxHostDescriptor arguments = argumentsFor(*this);
    // With CUSTOM ruled out above, one flag carries the choice: true for WORKING, false for NONE.
    arguments.putBoolean("manage", type == ColorProfile::WORKING);
    playEvent("assignProfile", arguments);
}

String CLxDocument::getColorProfileName() const
{
    // The type is asked first because a document without a profile has no name to give; the script
    // then gets NoSuchElement.
    if (getColorProfileType() == ColorProfile::NONE)
        throwError(Fault::NoSuchElement);
    return CLxActionUtils().getString(*this, "profile");
}

void CLxDocument::setColorProfileName(const String& name)
{
    // Plays the same event as setColorProfileType, with a name in place of the flag. This is the
    // way to choose a custom profile.
    CLxHostDescriptor arguments = argumentsFor(*this);
    arguments.putString("profile", name);
    playEvent("assignProfile", arguments);
}

void CLxDocument::setPixelAspectRatio(double ratio)
{
    requireFrontmostDocument(getDocumentID());
    CLxHostDescriptor value;
    value.putDouble("value", ratio);
    playSetEvent(propertyOfActiveDocument("pixelScaleFactor"), 'null', value);
}

void CLxDocument::setQuickMaskMode(bool isOn)
{
    requireFrontmostDocument(getDocumentID());
    const CLxHostDescriptor arguments = argumentsFor(propertyOfActiveDocument('QucM'));
    // Both events take the same reference and no value: on sets the property, off clears it.
    playEvent(isOn ? 'setd' : 'Cler', arguments);
}

// Compares IDs position by position, so the third document in the editor's order gives 2. If this
// document is no longer among the open ones, the loop runs out and NoSuchElement is thrown.
int32_t CLxDocument::getIndex() const
{
    const uint32_t count = getOpenDocumentCount();
    for (uint32_t index = 0; index < count; ++index) {
        if (getDocumentIDAtIndex(index) == getDocumentID())
            return static_cast<int32_t>(index);
    }
    throwError(Fault::NoSuchElement);
}

bool CLxDocument::isDirty() const
{
    return CLxActionUtils().getBoolean(*this, 'IsDr');
}

bool CLxDocument::isManaged() const
{
    CLxHostDescriptor workflow;
    // The flag is nested: the "workflow" object has to be fetched before "workflowIsManaged" can
    // be read from it.
    CLxActionUtils().getObject(*this, "workflow", workflow);
    return workflow.getBoolean("workflowIsManaged");
}

VxCore::Array CLxDocument::getHistogram() const
{
    VxCore::Array levels;
    CLxActionUtils().getList(*this, 'Hstg').toScriptArray(levels);
    return levels;
}

FileSpec CLxDocument::getFullName() const
{
    CLxHostDescriptor answer;
    CLxActionUtils().getObjectDescriptor(*this, 'FilR', answer);
    // Without a path in the answer, file stays as constructed and goes through the same test as a
    // real path. A document whose file has since been deleted thus also ends in
    // DocumentNotYetSaved.
    FileSpec file;
    if (answer.hasKey('FilR'))
        answer.getPath('FilR', file);
    if (!file.exists())
        throwPluginError(Fault::DocumentNotYetSaved);
    return file;
}

FileSpec CLxDocument::getPath() const
{
    // Errors of getFullName pass through, so an unsaved document fails before its folder is looked
    // at.
    const FileSpec folder = getFullName().getParent();
    if (folder.isEmpty())
        throwError(Fault::ExistingFileExpected);
    return folder;
}
