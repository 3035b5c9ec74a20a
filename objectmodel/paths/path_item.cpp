/*
 * Lets scripts read, change and use the paths of a document. A CLxPathItem holds no path data,
 * only m_key, which says which path it stands for: getters ask the editor with a PathTarget made
 * from the key, and changes are played as events with that target in their arguments. The tables
 * at the top tie the script names to the methods. Since everything depends on the key, it has to
 * keep up with what the events do: setName moves a renamed work path to a new key, and remove
 * detaches the object.
 */
#include "objectmodel/paths/path_item.h"

#include "exposure/property_binding.h"
#include "hostactions/enum_ids.h"
#include "hostactions/events.h"
#include "hostactions/set_event.h"
#include "hostactions/targets.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/colors/base_color.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/paths/path_items.h"
#include "objectmodel/paths/sub_path_info.h"
#include "objectmodel/paths/sub_path_items.h"

using namespace Plexa;
using VxCore::String;
using VxCore::Variant;

namespace {

// A colour of any class.
struct FillColor
{
    const CLxBaseColor* color = nullptr;
};

}

// Converts the colour argument of fillPath. Without an argument the pointer stays null, which the
// fill takes as no colour given; an object that is not a CLxBaseColor is an IllegalArgument error.
// FillColor exists so that this conversion can be chosen by type. The pointer is borrowed and
// nothing here releases it.
template <> struct Plexa::ParameterValue<FillColor>
{
    ParameterValue(const VxCore::BasicArray& arguments, uint32_t index)
    {
        const VariantArg argument(arguments, index, kOptional);
        if (!argument.get())
            return;
        value.color = liveCast<CLxBaseColor>(argument.get()->getLiveObject());
        if (!value.color)
            throwError(Fault::IllegalArgument, "Color expected");
    }
    FillColor get() const { return value; }

    FillColor value;
};

namespace {

// Stands between the method table and the member function: bind finds the converter above by the
// FillColor parameter, while the member takes a plain pointer.
void fillPath(CLxPathItem& path, FillColor fill, std::optional<ColorBlendMode> mode,
    std::optional<double> opacity, std::optional<bool> preserveTransparency, std::optional<double> feather,
    std::optional<bool> antiAlias, std::optional<bool> wholePath)
{
    path.fillPath(fill.color, mode, opacity, preserveTransparency, feather, antiAlias, wholePath);
}

constexpr ParameterDescription kDuplicate[] = { parameter("Name", 0, 'utxt').optional() };
constexpr ParameterDescription kMakeSelection[] = {
    parameter("Feather", 0, 'doub').optional(),
    parameter("AntiAlias", 0, 'bool').optional(),
    parameter("Operation", 0, 'enum', 'e630').optional(),
};
// The default given as text only describes the parameter. The value that takes effect is the
// value_or in CLxPathItem::fillPath, so the two have to be changed together; the same goes for
// SimulatePressure.
constexpr ParameterDescription kFillPath[] = {
    parameter("FillColor", 0, '****').optional(),
    parameter("Mode", 0, 'enum', 'e925').optional(),
    parameter("Opacity", 0, 'doub').optional(),
    parameter("PreserveTransparency", 0, 'bool').optional(),
    parameter("Feather", 0, 'doub').optional(),
    parameter("AntiAlias", 0, 'bool').optional(),
    parameter("WholePath", 0, 'bool').optional("true"),
};
constexpr ParameterDescription kStrokePath[] = {
    parameter("Tool", 0, 'enum', 'PT23').optional(),
    parameter("SimulatePressure", 0, 'bool').optional("false"),
};
constexpr ParameterDescription kMakeClippingPath[] = { parameter("Flatness", 0, 'doub').optional() };

// Rows with one function can only be read. The kind has a writer, but setKind accepts just two of
// its values.
constexpr PropertyRow<CLxPathItem> kProperties[] = {
    { property("name", 'pnam', Kind::ReadWrite, 'utxt'), reading<&CLxPathItem::getName>,
        writingOrTypeError<&CLxPathItem::setName> },
    { property("kind", 'Kind', Kind::ReadWrite, 'enum', 'PT21')
            .help("only NORMALPATH and CLIPPINGPATH can be set; a \"Work Path\" needs another name before it "
                  "can clip"),
        reading<&CLxPathItem::getKind>, writingOrTypeError<&CLxPathItem::setKind> },
    { elements("subPathItems", 'PT43', 'PT44').names("sub path items"),
        reading<&CLxPathItem::getSubPathItems> },
    { property("", 'PT52', Kind::ReadOnly, 'objD', 'PT54').names("entire path").onlyInTerminology().list(),
        reading<&CLxPathItem::getEntirePath> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu'), reading<&CLxPathItem::getParent> },
    { kIndexMember, reading<&CLxPathItem::getIndex> },
};
constexpr MethodRow<CLxPathItem> kMethods[] = {
    { method("duplicate", 'clon', kDuplicate).returns('obj ', 'PT03'), bind<&CLxPathItem::duplicate> },
    { method("makeSelection", 'PT13', kMakeSelection), bind<&CLxPathItem::makeSelection> },
    { method("fillPath", 'PT14', kFillPath), bind<fillPath> },
    { method("strokePath", 'PT15', kStrokePath), bind<&CLxPathItem::strokePath> },
    { method("makeClippingPath", 'PT17', kMakeClippingPath), bind<&CLxPathItem::makeClippingPath> },
    { method("select", 'slct'), bind<&CLxPathItem::select> },
    { method("deselect", 'Dslt'), bind<&CLxPathItem::deselect> },
    { method("remove", 'delo'), bind<&CLxPathItem::remove> },
};
const TScriptClass<CLxPathItem> kClass(
    { "PathItem", "A path of a document" }, kProperties, kMethods, kUsualMembers);

}

CLxPathItem::CLxPathItem(const Key& key)
    : TElementProxy(kClass, key)
{
}

String CLxPathItem::getName() const
{
    return CLxActionUtils().getString(PathTarget(m_key), 'PthN');
}

void CLxPathItem::setName(const String& name)
{
    CLxHostDescriptor arguments = argumentsFor(PathTarget(m_key));
    arguments.putString('T   ', name);
    if (m_key.place != PathPlace::WorkPath)
        return playEvent('Rnm ', arguments);

    // It becomes a saved path, under the id that it has.
    const Key saved = { CLxActionUtils().getInteger(PathTarget(m_key), 'Idnt'), m_key.documentID };
    // The id has to be read before this event. Afterwards the path is no longer the work path, and
    // the old key would not lead to it.
    playEvent('Rnm ', arguments);
    // From here on the object is known by its id, so that scripts holding it go on using the same
    // path under its new name.
    rekey(saved);
}

namespace {

constexpr HostEnumValue kKinds[] = {
    { PathKind::NORMALPATH, 'NrmP' },
    { PathKind::CLIPPINGPATH, 'ClpP' },
    { PathKind::WORKPATH, 'WrkP' },
    { PathKind::VECTORMASK, "vectorMask" },
    { PathKind::TEXTMASK, "textShape" },
};

}

PathKind CLxPathItem::getKind() const
{
    return PathKind(fromHostValue(kKinds, CLxActionUtils().getEnumerated(PathTarget(m_key), 'Knd ', 'PthK')));
}

void CLxPathItem::setKind(PathKind kind)
{
    // The empty argument leaves the flatness out of the event.
    if (kind == PathKind::CLIPPINGPATH)
        return makeClippingPath({});
    if (kind != PathKind::NORMALPATH)
        throwError(Fault::IllegalArgument, "NORMALPATH or CLIPPINGPATH expected");
    // Played whatever kind the path has at present. WORKPATH, VECTORMASK and TEXTMASK can be read
    // but have ended in the error above.
    playEvent('Cler', argumentsFor(PathTarget(m_key)));
}

LiveRef<CLxSubPathItems> CLxPathItem::getSubPathItems()
{
    return newProxy<CLxSubPathItems>(*this);
}

VxCore::Array CLxPathItem::getEntirePath()
{
    // The result is an array of new info objects, one for each sub path, filled by copyFrom.
    return describeAll<CLxSubPathInfo>(*getSubPathItems());
}

LiveRef<CLxDocument> CLxPathItem::getParent() const
{
    // Needs only the key and asks the editor nothing, so it also works when the path is gone.
    return CLxDocument::getOrCreate(m_key.documentID);
}

int32_t CLxPathItem::getIndex() const
{
    // The editor counts from 1 and scripts from 0: an 'ItmI' of 1 gives index 0.
    return CLxActionUtils().getInteger(PathTarget(m_key), 'ItmI') - 1;
}

LiveRef<CLxPathItem> CLxPathItem::duplicate(const std::optional<String>& name)
{
    CLxHostDescriptor arguments = argumentsFor(PathTarget(m_key));
    if (name)
        arguments.putString('Nm  ', *name);
    playEvent('Dplc', arguments);
    // The result of the event is not used to find the copy. It is taken to be the last saved path,
    // so this has to be asked right after the event, before another path is added.
    return CLxPathItems::create(*getParent())->getLastSavedPath();
}

void CLxPathItem::makeSelection(
    std::optional<double> feather, std::optional<bool> antiAlias, std::optional<SelectionType> operation)
{
    static constexpr HostEnumValue kEvents[] = {
        { SelectionType::REPLACE, 'setd' },
        { SelectionType::EXTEND, 'AddT' },
        { SelectionType::DIMINISH, 'SbtF' },
        { SelectionType::INTERSECT, 'IntW' },
    };
    // The operation is not an argument but decides which event is played. Without one it is
    // REPLACE, and so 'setd'.
    const HostID event = toHostValue(kEvents, operation.value_or(SelectionType::REPLACE));
    CLxHostDescriptor arguments = argumentsFor(SelectionTarget());
    // The selection is what the event changes; the path is only the source, which is why it goes
    // under 'T   ' and not into the target.
    arguments.putReference('T   ', referenceTo(PathTarget(m_key)));
    // Only an argument that was left out gets no key. A feather of 0 is a value and is written.
    if (feather)
        arguments.putUnitDouble('Fthr', '#Pxl', *feather);
    if (antiAlias)
        arguments.putBoolean('AntA', *antiAlias);
    playEvent(event, arguments);
}

void CLxPathItem::fillPath(const CLxBaseColor* color, std::optional<ColorBlendMode> mode,
    std::optional<double> opacity, std::optional<bool> preserveTransparency, std::optional<double> feather,
    std::optional<bool> antiAlias, std::optional<bool> wholePath)
{
    CLxHostDescriptor arguments = argumentsFor(PathTarget(m_key));
    arguments.putBoolean('WhPt', wholePath.value_or(true));
    // Without a colour neither 'Usng' nor 'Clr ' is written, and the event does not say what to
    // fill with.
    if (color) {
        arguments.putEnumerated('Usng', 'FlCn', 'Clr ');
        CLxHostDescriptor values;
        // The colour writes its own components and returns the class they belong to, so any kind
        // of colour fits here without a conversion.
        const HostID colorClass = color->putToDescriptor(values);
        arguments.putObject('Clr ', colorClass, values);
    }
    if (opacity)
        arguments.putUnitDouble('Opct', '#Prc', *opacity);
    if (mode)
        arguments.putEnumerated('Md  ', 'BlnM', blendModeToID(*mode));
    if (preserveTransparency)
        arguments.putBoolean('PrsT', *preserveTransparency);
    if (feather)
        arguments.putUnitDouble('Rds ', '#Pxl', *feather);
    if (antiAlias)
        arguments.putBoolean('AntA', *antiAlias);
    playEvent('Fl  ', arguments);
}

void CLxPathItem::strokePath(std::optional<ToolType> tool, std::optional<bool> simulatePressure)
{
    static constexpr HostEnumValue kTools[] = {
        { ToolType::PENCIL, 'PcTl' },
        { ToolType::BRUSH, 'PbTl' },
        { ToolType::ERASER, 'ErTl' },
        { ToolType::BACKGROUNDERASER, 'SETl' },
        { ToolType::CLONESTAMP, 'ClTl' },
        { ToolType::PATTERNSTAMP, 'PaTl' },
        { ToolType::HEALINGBRUSH, "magicStampTool" },
        { ToolType::HISTORYBRUSH, 'HBTl' },
        { ToolType::ARTHISTORYBRUSH, 'ABTl' },
        { ToolType::SMUDGE, 'SmTl' },
        { ToolType::BLUR, 'BlTl' },
        { ToolType::SHARPEN, 'ShTl' },
        { ToolType::DODGE, 'DdTl' },
        { ToolType::BURN, 'BrTl' },
        { ToolType::SPONGE, 'SrTl' },
        { ToolType::COLORREPLACEMENTTOOL, "colorReplacementBrushTool" },
    };
    CLxHostDescriptor arguments = argumentsFor(PathTarget(m_key));
    // The tool is named by its class, PENCIL if the script gives none. Both keys are always
    // written, unlike the optional ones of fillPath.
    arguments.putClass('Usng', toHostValue(kTools, tool.value_or(ToolType::PENCIL)));
    arguments.putBoolean('Prs ', simulatePressure.value_or(false));
    playEvent('Strk', arguments);
}

void CLxPathItem::makeClippingPath(std::optional<double> flatness)
{
    // The event sets the 'ClPt' property of the 'Path' class, not something in this path. The path
    // is therefore part of the value, as a reference inside the 'ClpP' object, together with the
    // flatness if there is one.
    CLxHostDescriptor clipping;
    clipping.putReference('Path', referenceTo(PathTarget(m_key)));
    if (flatness)
        clipping.putDouble('Fltn', *flatness);
    CLxHostReference clippingPath;
    clippingPath.putProperty('Path', 'ClPt');
    playSetEvent(clippingPath, 'ClpP', clipping);
}

void CLxPathItem::select()
{
    playEvent('slct', argumentsFor(PathTarget(m_key)));
}

void CLxPathItem::deselect()
{
    // The target is the class and not this path, so the event is the same whichever path object it
    // is called on.
    playEvent('Dslc', argumentsFor(ClassTarget('Path')));
}

void CLxPathItem::remove()
{
    playEvent('Dlt ', argumentsFor(PathTarget(m_key)));
    // The next work path would be found by the same key.
    const int32_t documentID = m_key.documentID;
    // The document number is carried over the detaching, so that getParent still leads to the
    // document after the path has been removed.
    detach();
    m_key.documentID = documentID;
}
