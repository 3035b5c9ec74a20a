/*
 * Carries out the selection's pixel commands by playing editor events. All but transform(), which
 * calls requireSelection() instead, first require the selection's document to be in front, because
 * the events they play name no document. fill() chooses its arguments by the kind of source, and
 * sets that source in the user's own settings through a scope object that lasts until the event
 * has been played. stroke() sends its colour within the event and so needs no scope.
 */
#include "exposure/script_enums.h"
#include "hostactions/active_document.h"
#include "hostactions/enum_ids.h"
#include "hostactions/events.h"
#include "hostactions/set_event.h"
#include "hostactions/targets.h"
#include "hostactions/transform.h"
#include "objectmodel/colors/base_color.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/history_state.h"
#include "objectmodel/documents/selection.h"

using Plexa::throwError;
using VxCore::LiveObject;

void CLxSelection::clear()
{
    requireFrontmostDocumentOf(*this);
    playEventNoArgs('Dlt ');
}

void CLxSelection::copy(std::optional<bool> merge)
{
    requireFrontmostDocumentOf(*this);
    // A missing merge counts as false and plays the plain 'copy'.
    playEventNoArgs(merge.value_or(false) ? 'CpyM' : 'copy');
}

void CLxSelection::cut()
{
    requireFrontmostDocumentOf(*this);
    playEventNoArgs('cut ');
}

void CLxSelection::transform(TransformTarget target, const Transform& transform)
{
    requireSelection();
    transformTarget(target, transform, getDocumentID());
}

// Filling uses the user's own foreground colour and history brush, which come back afterwards.

namespace {

// Holds the foreground colour for as long as it lives. It cannot be copied, because a second copy
// would restore the former colour a second time, perhaps while the fill still needs the new one.
class ForegroundColorScope
{
public:
    explicit ForegroundColorScope(const CLxBaseColor& color)
    {
        // The former colour has to be read before set() replaces it. Its class is kept beside its
        // values because restoring sends both.
        m_formerClass = CLxActionUtils().getObject(CurrentTarget('capp'), 'FrgC', m_former);
        CLxHostDescriptor values;
        const HostID colorClass = color.putToDescriptor(values);
        set(colorClass, values);
    }
    ForegroundColorScope(const ForegroundColorScope&) = delete;
    ForegroundColorScope& operator=(const ForegroundColorScope&) = delete;
    ~ForegroundColorScope()
    {
        // An exception that leaves a destructor ends the program, so errors while restoring are
        // ignored.
        ignoringErrors([this] { set(m_formerClass, m_former); });
    }

private:
    static void set(HostID colorClass, const CLxHostDescriptor& values)
    {
        CLxHostReference foreground;
        foreground.putProperty('Clr ', 'FrgC');
        playSetEvent(foreground, colorClass, values);
    }

    CLxHostDescriptor m_former;
    HostID m_formerClass;
};

class BrushSourceScope
{
public:
    BrushSourceScope(uint32_t documentID, CLxHistoryState& source)
        : m_document(CLxDocument::getOrCreate(documentID))
        , m_former(findFormer())
    {
        m_document->setActiveHistoryBrushSource(&source);
    }
    BrushSourceScope(const BrushSourceScope&) = delete;
    BrushSourceScope& operator=(const BrushSourceScope&) = delete;
    ~BrushSourceScope()
    {
        // Null means that no source was found at the start, so there is nothing to put back.
        if (m_former)
            ignoringErrors([this] { m_document->setActiveHistoryBrushSource(m_former.get()); });
    }

private:
    LiveRef<CLxHistoryState> findFormer() const
    {
        try {
            return m_document->getActiveHistoryBrushSource();
        } catch (const VxCore::Error& error) {
            // Having no source yet is no obstacle to filling. Other errors reach the caller before
            // the source is changed.
            if (error.getCode() != Fault::NoSuchElement)
                throw;
            return nullptr;
        }
    }

    // Has to stay above m_former: members are initialised in this order, and findFormer() already
    // uses the document.
    LiveRef<CLxDocument> m_document;
    LiveRef<CLxHistoryState> m_former;
};

}

namespace {

CLxBaseColor& requireColor(LiveObject* object)
{
    auto* color = liveCast<CLxBaseColor>(object);
    if (!color)
        throwError(Fault::IllegalArgument, "Color expected");
    return *color;
}

// Mode and opacity are sent even when a script leaves them out, as NORMAL and 100.
void putBlending(
    CLxHostDescriptor& arguments, std::optional<ColorBlendMode> mode, std::optional<int32_t> opacity)
{
    arguments.putEnumerated('Md  ', 'BlnM', blendModeToID(mode.value_or(ColorBlendMode::NORMAL)));
    arguments.putUnitDouble('Opct', '#Prc', opacity.value_or(100));
}

}

void CLxSelection::fill(LiveObject* source, std::optional<ColorBlendMode> mode,
    std::optional<int32_t> opacity, std::optional<bool> preservesTransparency)
{
    requireFrontmostDocumentOf(*this);
    // Declared outside the branches so that the one in use is still in force when playEvent()
    // runs. It restores on return and also when the event throws.
    std::optional<BrushSourceScope> brushSource;
    std::optional<ForegroundColorScope> foregroundColor;
    CLxHostDescriptor arguments;
    if (auto* state = liveCast<CLxHistoryState>(source)) {
        brushSource.emplace(getDocumentID(), *state);
        arguments.putEnumerated('Usng', 'FlCn', 'Sved');
    } else {
        // Whatever is not a history state must be a colour. requireColor() throws before the
        // foreground is touched.
        foregroundColor.emplace(requireColor(source));
        arguments.putEnumerated('Usng', 'FlCn', 'FrgC');
    }
    putBlending(arguments, mode, opacity);
    if (preservesTransparency)
        arguments.putBoolean('PrsT', *preservesTransparency);
    playEvent('Fl  ', arguments);
}

void CLxSelection::stroke(LiveObject* color, int32_t width, std::optional<StrokeLocation> location,
    std::optional<ColorBlendMode> mode, std::optional<int32_t> opacity,
    std::optional<bool> preservesTransparency)
{
    static constexpr HostID kLocations[] = { 'Insd', 'Cntr', 'Otsd' };
    requireFrontmostDocumentOf(*this);
    CLxHostDescriptor colorValues;
    const HostID colorClass = requireColor(color).putToDescriptor(colorValues);
    CLxHostDescriptor arguments;
    arguments.putInteger('Wdth', width);
    // The enumerators are taken to count from 1 in the order of the table: CENTER, as 2, gives
    // index 1 and so 'Cntr'.
    arguments.putEnumerated(
        'Lctn', 'StrL', kLocations[static_cast<int>(location.value_or(StrokeLocation::CENTER)) - 1]);
    putBlending(arguments, mode, opacity);
    arguments.putObject('Clr ', colorClass, colorValues);
    if (preservesTransparency)
        arguments.putBoolean('PrsT', *preservesTransparency);
    playEvent('Strk', arguments);
}
