/*
 * Lets scripts read, make, change and transform the selected area of a document, and exchange it
 * with channels. Most methods first call requireFrontmostDocumentOf, because the references and
 * events they then use carry no document ID; next they check their arguments, fill a descriptor
 * and play one event. Small helpers hold what several methods share: one for lengths, one for
 * tolerances and one for combining a selection with a channel. The tables at the top connect
 * script names and parameters to these methods.
 */
#include "objectmodel/documents/selection.h"

#include "exposure/property_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/enum_ids.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "hostactions/transform.h"
#include "hostactions/units.h"
#include "objectmodel/documents/channel.h"
#include "objectmodel/documents/document.h"

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::UnitValue;
using VxCore::Variant;
using Selection = CLxSelection;

namespace {

constexpr PropertyRow<Selection> kProperties[] = {
    { property("bounds", 'Bnds', Kind::ReadOnly, 'URct')
            .help("fails with \"No such element\" while nothing is selected, as solid does"),
        reading<&Selection::getBounds> },
    { property("solid", 'Slid', Kind::ReadOnly, 'bool'), reading<&Selection::isSolid> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').notInTerminology(),
        reading<lookupDocumentOfTarget> },
};

}

// Transformations have much in common.

namespace {

// The target is a template parameter so that each instance is a plain function that bind can take.
// One body thus serves both translate and translateBoundary.
template <TransformTarget target>
void translate(Selection& selection, std::optional<UnitValue> right, std::optional<UnitValue> down)
{
    selection.transform(target, { .horizontalOffset = right, .verticalOffset = down });
}

template <TransformTarget target>
void rotate(Selection& selection, double angle, std::optional<AnchorPosition> anchor)
{
    selection.transform(target, { .anchor = anchor, .angle = angle });
}

// The sizes are percentages, and one left out counts as 100. A horizontal value of 50 alone halves
// the width and keeps the height.
template <TransformTarget target>
void resize(Selection& selection, std::optional<double> horizontal, std::optional<double> vertical,
    std::optional<AnchorPosition> anchor)
{
    selection.transform(
        target, { .anchor = anchor, .width = horizontal.value_or(100), .height = vertical.value_or(100) });
}

// These two tell the paired script methods apart: the plain ones move, turn or scale the layer's
// pixels, those with Boundary in their name the outline of the selection.
constexpr auto kPixels = TransformTarget::CurrentLayer;
constexpr auto kBoundary = TransformTarget::Selection;

// Parameters that recur in several methods are defined once here and copied into the arrays below.
// A changed default then reaches fill and stroke alike.
constexpr ParameterDescription kCombination = parameter("Combination", 0, 'enum', 'e630').optional("REPLACE");
constexpr ParameterDescription kMode = parameter("Mode", 0, 'enum', 'e925').optional("NORMAL");
constexpr ParameterDescription kOpacity = parameter("Opacity", 0, 'long').optional("100");
constexpr ParameterDescription kPreserve = parameter("PreserveTransparency", 0, 'bool').optional();
constexpr ParameterDescription kAnchor = parameter("Anchor", 0, 'enum', 'e160').optional("MiddleCenter");

// The order in each array must be that of the bound function's parameters, as in select: region,
// type, feather, antiAlias.
constexpr ParameterDescription kSelect[] = {
    parameter("Region", 0, '****').list(),
    parameter("Type", 0, 'enum', 'e630').optional("REPLACE"),
    parameter("Feather", 0, 'doub').optional("0"),
    parameter("AntiAlias", 0, 'bool').optional("true"),
};
constexpr ParameterDescription kMerge[] = { parameter("Merge", 0, 'bool').optional() };
constexpr ParameterDescription kWidth[] = { parameter("Width", 0, 'Ulen') };
constexpr ParameterDescription kBy[] = { parameter("By", 0, 'Ulen') };
constexpr ParameterDescription kRadius[] = { parameter("Radius", 0, 'long') };
constexpr ParameterDescription kTolerance[] = { parameter("Tolerance", 0, 'long'),
    parameter("AntiAlias", 0, 'bool') };
constexpr ParameterDescription kFill[] = { parameter("FillType", 0, '****'), kMode, kOpacity, kPreserve };
constexpr ParameterDescription kStroke[] = { parameter("StrokeColor", 0, '****'),
    parameter("Width", 0, 'long'), parameter("Location", 0, 'enum', 'e920').optional("CENTER"), kMode,
    kOpacity, kPreserve };
constexpr ParameterDescription kStore[] = { parameter("Into", 0, 'obj ', 'cCHn'), kCombination };
constexpr ParameterDescription kLoad[] = { parameter("From", 0, 'obj ', 'cCHn'), kCombination,
    parameter("Inverting", 0, 'bool').optional("false") };
constexpr ParameterDescription kOffset[] = { parameter("DeltaX", 0, 'Ulen').optional(),
    parameter("DeltaY", 0, 'Ulen').optional() };
constexpr ParameterDescription kAngle[] = { parameter("Angle", 0, 'doub'), kAnchor };
constexpr ParameterDescription kSize[] = { parameter("Horizontal", 0, 'doub').optional("100"),
    parameter("Vertical", 0, 'doub').optional("100"), kAnchor };
constexpr ParameterDescription kPathTolerance[] = { parameter("Tolerance", 0, 'doub').optional() };

constexpr MethodRow<Selection> kMethods[] = {
    { method("select", 'slct', kSelect), bind<&Selection::select> },
    { method("selectAll", 'ScAl'), bind<&Selection::selectAll> },
    { method("deselect", 'Dslt'), bind<&Selection::deselect> },
    { method("invert", 'IvSl'), bind<&Selection::invert> },
    { method("clear", 'MA01'), bind<&Selection::clear> },
    { method("copy", 'copy', kMerge), bind<&Selection::copy> },
    { method("cut", 'cut '), bind<&Selection::cut> },
    { method("selectBorder", 'Brdr', kWidth), bind<&Selection::selectBorder> },
    { method("contract", 'SCtr', kBy), bind<&Selection::contract> },
    { method("expand", 'Xpnd', kBy), bind<&Selection::expand> },
    { method("feather", 'Fthr', kBy), bind<&Selection::feather> },
    { method("smooth", 'PSth', kRadius), bind<&Selection::smooth> },
    { method("grow", 'Grow', kTolerance), bind<&Selection::grow> },
    { method("similar", 'Smlr', kTolerance), bind<&Selection::similar> },
    { method("fill", 'Fill', kFill), bind<&Selection::fill> },
    { method("stroke", 'Stke', kStroke)
            .help("width is a plain number of pixels and takes no unit, as the radius of smooth"),
        bind<&Selection::stroke> },
    { method("store", 'SvSl', kStore), bind<&Selection::store> },
    { method("load", 'LdSl', kLoad), bind<&Selection::load> },
    { method("translate", 'MvPs', kOffset), bind<translate<kPixels>> },
    { method("translateBoundary", 'MvBd', kOffset), bind<translate<kBoundary>> },
    { method("rotate", 'Rota', kAngle), bind<rotate<kPixels>> },
    { method("rotateBoundary", 'RotB', kAngle), bind<rotate<kBoundary>> },
    { method("resize", 'Scle', kSize), bind<resize<kPixels>> },
    { method("resizeBoundary", 'ScBd', kSize), bind<resize<kBoundary>> },
    { method("makeWorkPath", 'PT16', kPathTolerance)
            .help("replaces the last \"Work Path\", unless that has got another name"),
        bind<&Selection::makeWorkPath> },
};
const TScriptClass<Selection> kClass(
    { "Selection", "The selected area of a document" }, kProperties, kMethods, kUsualMembers);

}

CLxSelection::CLxSelection(Key documentID)
    : TElementProxy(kClass, documentID)
{
}

// What the selection is.

namespace {

// An absent property shows as an answer without the key, which is not an error by itself. The
// check turns it into NoSuchElement, and that is how getBounds and isSolid fail while nothing is
// selected.
CLxHostDescriptor getFromActiveDocument(TypeID key)
{
    CLxHostDescriptor answer;
    CLxActionUtils().getObjectDescriptor(CurrentTarget('Dcmn'), key, answer);
    if (!answer.hasKey(key))
        throwError(Fault::NoSuchElement);
    return answer;
}

}

Variant CLxSelection::getBounds() const
{
    requireFrontmostDocumentOf(*this);
    CLxHostDescriptor bounds;
    // The rectangle is an object under 'fsel', so it is unpacked before its four sides can be
    // read.
    getFromActiveDocument('fsel').getObject('fsel', bounds);
    // The sides go in as left, top, right, bottom. The document's ID goes along for the conversion
    // to script units.
    return hostDoublesToUnitRect(bounds.getUnitDouble('Left'), bounds.getUnitDouble('Top '),
        bounds.getUnitDouble('Rght'), bounds.getUnitDouble('Btom'), getDocumentID());
}

bool CLxSelection::isSolid() const
{
    requireFrontmostDocumentOf(*this);
    return getFromActiveDocument("solid").getBoolean("solid");
}

// For methods that need a selection to work on: it fails with NoSelection instead of letting the
// editor refuse the event.
void CLxSelection::requireSelection() const
{
    if (!lookupDocumentOfTarget(*this)->hasSelection())
        throwPluginError(Fault::NoSelection);
}

// Selecting.

namespace {

// Turns an array of corner pairs into the editor's list of points, in pixels. [[0, 0], [100, 0],
// [100, 50]] gives a triangle of three points. The number of corners is not checked here, so an
// empty region gives an empty list.
CLxHostList toPolygon(const VxCore::Array& region)
{
    CLxHostList points;
    for (const Variant& corner : region) {
        // getArray gives null for a corner that is not an array, so this test must come before the
        // length is read. A bad corner throws before select has played anything.
        const VxCore::Array* coordinates = corner.getArray();
        if (!coordinates || coordinates->length() != 2)
            throwError(Fault::IllegalArgument, "Corners of two numbers expected");
        CLxHostDescriptor point;
        point.putUnitDouble('Hrzn', '#Pxl', DoubleArg((*coordinates)[0]).value());
        point.putUnitDouble('Vrtc', '#Pxl', DoubleArg((*coordinates)[1]).value());
        points.putObject('Pnt ', point);
    }
    return points;
}

}

void CLxSelection::select(const VxCore::Array& region, std::optional<SelectionType> type,
    std::optional<double> feather, std::optional<bool> antiAlias)
{
    // Indexed by the selection type minus 1, so the enumerators must count from 1 in this order.
    // REPLACE, the default, picks 'setd' at index 0.
    static constexpr HostID kEvents[] = { 'setd', 'AddT', 'SbtF', 'IntW' };
    requireFrontmostDocumentOf(*this);
    CLxHostDescriptor polygon;
    polygon.putList('Pts ', toPolygon(region));
    CLxHostDescriptor arguments = argumentsFor(SelectionTarget());
    arguments.putObject('T   ', 'Plgn', polygon);
    // Feather and anti-aliasing are sent even when the script leaves them out, so the result does
    // not depend on settings the editor may remember.
    arguments.putUnitDouble('Fthr', '#Pxl', feather.value_or(0));
    arguments.putBoolean('AntA', antiAlias.value_or(true));
    playEvent(kEvents[static_cast<int>(type.value_or(SelectionType::REPLACE)) - 1], arguments);
}

namespace {

// Sets the selection to a named value instead of a shape; selectAll and deselect differ in that
// value alone.
void selectOrdinal(HostID value)
{
    CLxHostDescriptor arguments = argumentsFor(SelectionTarget());
    arguments.putEnumerated('T   ', 'Ordn', value);
    playEvent('setd', arguments);
}

}

void CLxSelection::selectAll()
{
    requireFrontmostDocumentOf(*this);
    selectOrdinal('Al  ');
}

void CLxSelection::deselect()
{
    requireFrontmostDocumentOf(*this);
    selectOrdinal('None');
}

void CLxSelection::invert()
{
    requireFrontmostDocumentOf(*this);
    // Without arguments the event inverts the selection of whatever document is active, so the
    // check above is what ties it to this one.
    playEventNoArgs('Invs');
}

namespace {

// Plays an event whose single argument is a length, with its unit kept beside the number.
// smooth(5), for instance, sends 'Rds ' as 5 in '#Pxl'.
void playLength(HostID event, HostID key, HostUnitDouble length)
{
    CLxHostDescriptor arguments;
    arguments.putUnitDouble(key, length.unit, length.value);
    playEvent(event, arguments);
}

}

void CLxSelection::selectBorder(const UnitValue& width)
{
    requireFrontmostDocumentOf(*this);
    // The border's width is converted to pixels here, which takes the document's ID. contract,
    // expand and feather send their length by way of toHostUnitDouble, without naming a document.
    playLength(
        'Brdr', 'Wdth', { '#Pxl', unitValueToHost(width, UnitAxis::Horizontal, '#Pxl', getDocumentID()) });
}

void CLxSelection::contract(const UnitValue& by)
{
    requireFrontmostDocumentOf(*this);
    playLength('Cntc', 'By  ', toHostUnitDouble(by));
}

void CLxSelection::expand(const UnitValue& by)
{
    requireFrontmostDocumentOf(*this);
    playLength('Expn', 'By  ', toHostUnitDouble(by));
}

void CLxSelection::feather(const UnitValue& by)
{
    requireFrontmostDocumentOf(*this);
    // The length goes under 'Rds ' here, as in smooth, and not under 'By  ' as in contract and
    // expand.
    playLength('Fthr', 'Rds ', toHostUnitDouble(by));
}

void CLxSelection::smooth(int32_t radius)
{
    requireFrontmostDocumentOf(*this);
    // The radius is a plain number of pixels and is checked before the event, so a bad value
    // leaves the selection untouched.
    requireRange(radius, 0, 100);
    playLength('Smth', 'Rds ', { '#Pxl', static_cast<double>(radius) });
}

namespace {

// The common part of grow and similar, which differ in the event. It checks nothing itself; that
// is left to the callers.
void selectMore(HostID event, int32_t tolerance, bool antiAlias)
{
    CLxHostDescriptor arguments = argumentsFor(SelectionTarget());
    arguments.putInteger('Tlrn', tolerance);
    arguments.putBoolean('AntA', antiAlias);
    playEvent(event, arguments);
}

}

void CLxSelection::grow(int32_t tolerance, bool antiAlias)
{
    requireFrontmostDocumentOf(*this);
    requireRange(tolerance, 0, 255);
    selectMore('Grow', tolerance, antiAlias);
}

void CLxSelection::similar(int32_t tolerance, bool antiAlias)
{
    requireFrontmostDocumentOf(*this);
    selectMore('Smlr', tolerance, antiAlias);
}

// Between the selection and a channel: the source is combined with the destination, which changes.

namespace {

// Builds a reference to a channel that may belong to another document than the active one.
// requireObject comes first because the channel is a pointer from the script and is dereferenced
// right after.
CLxHostReference referenceTo(const CLxChannel* channel, uint32_t activeDocumentID)
{
    requireObject(channel);
    CLxHostReference reference;
    const uint32_t documentID = channel->getDocumentID();
    // The channel writes its part of the reference inside stepInto, which gets both document IDs.
    stepInto(documentID, activeDocumentID, [&] { channel->putReference(reference); });
    // The document is added after the channel, as the container follows its content. For a channel
    // of the active document it is left out.
    if (documentID != activeDocumentID)
        reference.putIdentifier('Dcmn', documentID);
    return reference;
}

// Plays the event that merges source into destination. The events are phrased differently: REPLACE
// sets the destination to the source, while the others add the source to the destination, subtract
// it from the destination or intersect it with the destination. The target is therefore the
// destination in the first case and the source in the rest.
void combine(SelectionType type, const CLxHostReference& source, const CLxHostReference& destination,
    std::optional<bool> inverting = {})
{
    // Each row pairs an event with the key for its second reference. As in select, the index is
    // the type minus 1, so the row order must follow the enumerators.
    static constexpr std::pair<HostID, HostID> kEvents[] = {
        { 'setd', 'T   ' },
        { 'Add ', 'T   ' },
        { 'Sbtr', 'From' },
        { 'Intr', 'With' },
    };
    const auto [event, key] = kEvents[static_cast<int>(type) - 1];
    const bool replaces = type == SelectionType::REPLACE;
    CLxHostDescriptor arguments = argumentsFor(replaces ? destination : source);
    // The reference that is not the target goes under the row's key. Subtracting a channel from
    // the selection gives the channel as target and the selection under 'From'.
    arguments.putReference(key, replaces ? source : destination);
    // Sent just when the caller passes a value: load does so each time, with false as its default,
    // and store does not.
    if (inverting)
        arguments.putBoolean('Invr', *inverting);
    playEvent(event, arguments);
}

}

// The selection is the source and the channel the one that changes. A null channel is left to
// requireObject in referenceTo.
void CLxSelection::store(CLxChannel* into, std::optional<SelectionType> combination)
{
    requireFrontmostDocumentOf(*this);
    combine(combination.value_or(SelectionType::REPLACE), referenceTo(SelectionTarget()),
        referenceTo(into, getDocumentID()));
}

// The reverse of store: the channel is the source and the selection changes, so the channel stays
// as it was.
void CLxSelection::load(
    CLxChannel* from, std::optional<SelectionType> combination, std::optional<bool> inverting)
{
    requireFrontmostDocumentOf(*this);
    combine(combination.value_or(SelectionType::REPLACE), referenceTo(from, getDocumentID()),
        referenceTo(SelectionTarget()), inverting.value_or(false));
}

void CLxSelection::makeWorkPath(std::optional<double> tolerance)
{
    requireSelection();
    // The path is made from the selection, which is handed over as a property reference under
    // 'From'; the target of the event is the class of paths, as the new path does not exist yet.
    CLxHostReference outline;
    outline.putProperty('csel', 'fsel');
    CLxHostDescriptor arguments = argumentsFor(ClassTarget('Path'));
    arguments.putReference('From', outline);
    // With no tolerance given the key is left out, so the choice is the editor's.
    if (tolerance)
        arguments.putUnitDouble('Tlrn', '#Pxl', *tolerance);
    playEvent('Mk  ', arguments);
}
