/*
 * Turns the named attributes of a build context into typed values for views: numbers, flag words,
 * fonts, colours, rectangles and tips. The readers try names in a fixed order, the first one given
 * decides, and a default stands when none is. Cushions, margins and the view's own place come
 * instead from number fields in context.attributes, where kKelUndefined marks what was not given.
 * Flag words join a whole word with single bits from the tables below. readViewParameters gathers
 * place, options, binding, id and content size, while readViewTips works on a view that already
 * exists.
 */
#include "framework/views/builders/attribute_readers.h"

#include "framework/core/values/longest_length.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/button_graphic.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/picture.h"
#include "framework/views/view.h"
#include <initializer_list>
#include <span>

namespace Zalmo {

namespace {

// The name of the first attribute that is given, or the first name.
template <std::size_t count>
const char* findGiven(const CBuildContext& context, const char* const (&names)[count])
{
    // Places left unfilled in a reader's array are null, so null must be skipped before the
    // lookup.
    for (const char* name : names)
        if (name && context.find(name))
            return name;
    // Nothing is given, so the caller looks this name up in vain and its default applies. The
    // first is returned because it is the one place that must be filled.
    return names[0];
}

// Takes names put together at run time, which the pair, edge and colour readers need. The first
// name present decides even if its number is 0. Only a number from the context goes through
// limitedLength; the default comes back untouched.
int32_t readInt(const CBuildContext& context, std::initializer_list<std::string> names, int32_t defaultValue)
{
    for (const std::string& name : names)
        if (const LayoutValue* value = context.find(name.c_str()))
            return limitedLength(value->number);
    return defaultValue;
}

// The same choice for lengths already held as numbers. 0 counts as given, so { kKelUndefined, 0, 8
// } yields 0 and not 8.
int32_t firstGiven(std::initializer_list<int32_t> lengths)
{
    for (const int32_t length : lengths)
        if (length != kKelUndefined)
            return length;
    // Reached when even the default at the end of the list is kKelUndefined. The marker must not
    // get into a rectangle as if it were a length.
    return 0;
}

}

int32_t IntReader::operator()(const CBuildContext& context, int32_t defaultValue) const
{
    const LayoutValue* value = context.find(findGiven(context, names));
    // A default skips limitedLength, so a caller gets back exactly what it passed and can tell
    // that nothing was given.
    return value ? limitedLength(value->number) : defaultValue;
}

bool BoolReader::operator()(const CBuildContext& context, bool defaultValue) const
{
    // findGiven only settles which name is asked for; turning the value into true or false is left
    // to the context.
    return context.getBoolOr(findGiven(context, names), defaultValue);
}

// Unlike IntReader this neither limits the number nor cuts it to an integer, so scales such as
// 1.25 keep their fraction.
double DoubleReader::operator()(const CBuildContext& context, double defaultValue) const
{
    return context.getDoubleOr(findGiven(context, names), defaultValue);
}

// Text and id readers have a single name, so they need no findGiven and leave both lookup and
// default to the context.
CStr TextReader::operator()(const CBuildContext& context, const CStr& defaultValue) const
{
    return context.getStringOr(name, defaultValue);
}

CObjID ObjectIDReader::operator()(const CBuildContext& context, CObjID defaultValue) const
{
    return context.getObjIDOr(name, defaultValue);
}

CObjID CommandIDReader::operator()(const CBuildContext& context, CObjID defaultValue) const
{
    return context.getCommandIDOr(name, defaultValue);
}

CObjID MenuIDReader::operator()(const CBuildContext& context, CObjID defaultValue) const
{
    return context.getMenuIDOr(name, defaultValue);
}

// Each axis is settled alone. With "cell_size_x" 10 and "cell_size" 20 the result is (10, 20),
// because y finds no "cell_size_y" and falls back to the common name.
CPoint PairReader::operator()(const CBuildContext& context, CPoint defaultValue) const
{
    const std::string base = name;
    return { readInt(context, { base + "_x", base }, defaultValue.x),
        readInt(context, { base + "_y", base }, defaultValue.y) };
}

// Each side goes from its own name to the name of its axis and then to the common one. With
// "pad_left" 1, "pad_x" 4 and "pad" 8 the result is left 1, right 4, top and bottom 8. A default
// is used per side, and only if none of its three names is given.
CRect EdgesReader::operator()(const CBuildContext& context, const CRect& defaultValue) const
{
    const std::string base = name;
    return { readInt(context, { base + "_left", base + "_x", base }, defaultValue.left),
        readInt(context, { base + "_top", base + "_y", base }, defaultValue.top),
        readInt(context, { base + "_right", base + "_x", base }, defaultValue.right),
        readInt(context, { base + "_bottom", base + "_y", base }, defaultValue.bottom) };
}

// Has no form for an axis or for all sides, which is why it is not an EdgesReader: each side is
// found under its full name or keeps its default.
CRect readScrollerGaps(const CBuildContext& context, const CRect& defaultValue)
{
    return { readInt(context, { "scroller_gap_left" }, defaultValue.left),
        readInt(context, { "scroller_gap_top" }, defaultValue.top),
        readInt(context, { "scroller_gap_right" }, defaultValue.right),
        readInt(context, { "scroller_gap_bottom" }, defaultValue.bottom) };
}

double readMajorIncrement(const CBuildContext& context)
{
    // The minor increment also answers to "increment". So "increment" 2 alone gives 20,
    // "minor_increment" 0.5 gives 5, and with none of them the result is 10.
    return context.getDoubleOr("major_increment", 10 * readMinorIncrement(context, 1));
}

// The word, and the attributes that stand for its bits.
struct FlagNames
{
    struct Row
    {
        const char* name;
        // Must hold just the bits this attribute governs, since a false value clears all of them.
        uint32_t bit;
        // The attribute says the opposite of the bit.
        bool isInverted = false;
    };

    // The attribute that gives the whole word as one number, read before any row.
    const char* word;
    // Only a view of the rows, so the array behind it must live as long as the readers do. The
    // tables below are constants at namespace scope for that reason.
    std::span<const Row> rows;
};

// Works in layers, each overruling the one before: default, whole word, single bits, then clear
// and set. With default 1, a row for bit 2 given as true, clear 1 and set 4, the flags go 1, 3, 2,
// 6.
uint32_t FlagsReader::operator()(
    const CBuildContext& context, uint32_t defaultValue, uint32_t set, uint32_t clear) const
{
    // A given word replaces the default entirely, including default bits it does not mention. The
    // casts to int32_t and back keep the bit pattern, so the top bit survives.
    auto flags = static_cast<uint32_t>(context.getIntOr(names.word, static_cast<int32_t>(defaultValue)));
    // A row whose attribute is missing must leave its bit alone. Without the find, the fallback
    // false would wipe bits that came from the word or the default.
    for (const FlagNames::Row& row : names.rows)
        if (context.find(row.name))
            flags = context.getBoolOr(row.name, false) != row.isInverted ? flags | row.bit : flags & ~row.bit;
    // Clear comes first, so a bit that is in both masks ends up set. Neither can be overruled by a
    // description.
    return (flags & ~clear) | set;
}

namespace {

// The names are matched as written, so respelling one, even "view_supress_surrenders", would stop
// descriptions that use it from having an effect.
constexpr FlagNames::Row kViewOptions[] = {
    { "view_invisible", kView_Invisible },
    { "view_disabled", kView_Disabled },
    { "view_target", kView_Target },
    { "view_bullseye", kView_Bullseye },
    { "view_tabstop", kView_TabStop },
    { "view_target_ring", kView_TargetRing },
    { "view_context_click", kView_ContextClick },
    { "view_invalid_on_activate", kView_InvalidOnActivate },
    { "view_draw_buffer", kView_DrawBuffer },
    { "view_draw_parts", kView_DrawParts },
    { "view_chunky_scroll", kView_ChunkyScroll },
    { "view_entire_scroll", kView_EntireScroll },
    { "view_big_coordinates", kView_BigCoordinates },
    { "view_ignore_mouse_events", kView_IgnoreMouseEvents },
    { "view_multi_on_mouse_up", kView_MultiOnMouseUp },
    { "view_no_focus_on_click", kView_NoFocusOnClick },
    { "view_no_tab_navigate", kView_NoTabNavigate },
    { "view_supress_surrenders", kView_SupressSurrenders },
};
constexpr FlagNames::Row kWindowFeatures[] = {
    { "window_can_close", kWin_CanClose },
    { "window_can_move", kWin_CanMove },
    { "window_can_size", kWin_CanSize },
    { "window_has_size_box", kWin_HasSizeBox },
    { "window_live_resize", kWin_LiveResize },
    { "window_can_zoom", kWin_CanZoom },
    { "window_can_collapse", kWin_CanCollapse },
    { "window_can_maximize", kWin_CanMaximize },
    { "window_can_minimize", kWin_CanMinimize },
    { "window_can_target", kWin_CanTarget },
    { "window_can_bullseye", kWin_CanBullseye },
    { "window_can_tabstop", kWin_CanTabStop },
    { "window_open_hidden", kWin_OpenHidden },
    { "window_auto_delete", kWin_AutoDelete },
    { "window_disable_owner", kWin_DisableOwner },
    { "window_drop_files", kWin_DropFiles },
    { "window_resolution_independent", kWin_ResolutionIndependent },
};
// "text_framed" is the inverted row: true clears kEdit_NoFrame and false sets it. If it is not
// given, the bit stays as the word or the default has it.
constexpr FlagNames::Row kTextOptions[] = {
    { "text_multi_line", kEdit_MultiLine },
    { "text_auto_grow", kEdit_AutoGrow },
    { "text_framed", kEdit_NoFrame, true },
    { "text_read_only", kEdit_ReadOnly },
    { "text_password", kEdit_Password },
    { "text_can_scroll", kEdit_CanScroll },
    { "text_return_is_enter", kEdit_ReturnIsEnter },
    { "text_ignore_fkeys", kEdit_IgnoreFKeys },
    { "text_no_range_alert", kEdit_NoRangeAlert },
};
constexpr FlagNames::Row kStaticOptions[] = {
    { "static_wrap", kStatic_Wrap },
    { "static_group_title", kStatic_GroupTitle },
};
constexpr FlagNames::Row kComboOptions[] = {
    { "combo_editable", kCombo_Editable },
    { "combo_custom_items", kCombo_CustomItems },
};
constexpr FlagNames::Row kRadioOptions[] = {
    { "radio_custom_items", kRadio_CustomItems },
    { "radio_report_all", kRadio_ReportAll },
};
constexpr FlagNames::Row kListOptions[] = {
    { "list_multi_select", kListBox_MultiSelect },
    { "list_contiguous_select", kListBox_ContiguousSelect },
    { "list_track_select", kListBox_TrackSelect },
    { "list_track_range", kListBox_TrackRange },
    { "list_deselect_outside", kListBox_DeselectOutside },
};
constexpr FlagNames::Row kCellOptions[] = {
    { "cell_flow_right", kCellSheet_FlowRight },
    { "cell_one_dimension", kCellSheet_OneDimension },
    { "cell_size_variable", kCellSheet_SizeVariable },
    { "cell_variable_resizes", kCellSheet_VariableResizes },
    { "cell_fill_empty", kCellSheet_FillEmpty },
    { "cell_multi_select", kCellSheet_MultiSelect },
    { "cell_contiguous_select", kCellSheet_ContiguousSelect },
    { "cell_track_select", kCellSheet_TrackSelect },
    { "cell_track_range", kCellSheet_TrackRange },
    { "cell_deselect_outside", kCellSheet_DeselectOutside },
};
constexpr FlagNames::Row kScrollerAttributes[] = {
    { "scroller_horizontal_bar", kScroller_XBar },
    { "scroller_vertical_bar", kScroller_YBar },
    { "scroller_size_box", kScroller_SizeBox },
    { "scroller_well_frame", kScroller_WellFrame },
    { "scroller_autohide_scrollbars", kScroller_AutoHideScrollBars },
};
// These names do not share a prefix with their word, so a new row must avoid names that other
// readers use, such as "decimal_digits".
constexpr FlagNames::Row kNumberFormats[] = {
    { "decimal_number", kNumber_Decimal },
    { "decimal_fixed", kNumber_FixedDecimal },
    { "integer_pad", kNumber_PadInteger },
    { "show_plus", kNumber_ShowPlus },
    { "wrap_around", kNumber_WrapAround },
};
constexpr FlagNames::Row kAngleSliderOptions[] = {
    { "angle_slider_clockwise", kAngleSlider_CW },
    { "angle_slider_bidirectional", kAngleSlider_BiDirectional },
    { "angle_slider_pin_value", kAngleSlider_PinValue },
};

constexpr FlagNames kViewOptionNames { "view_options", kViewOptions };
// Has no rows, so the binding can be given only as a whole word, though set and clear still apply.
constexpr FlagNames kViewBindingNames { "view_binding", {} };
constexpr FlagNames kWindowFeatureNames { "window_features", kWindowFeatures };
constexpr FlagNames kTextOptionNames { "text_options", kTextOptions };
constexpr FlagNames kStaticOptionNames { "static_options", kStaticOptions };
constexpr FlagNames kComboOptionNames { "combo_options", kComboOptions };
constexpr FlagNames kRadioOptionNames { "radio_options", kRadioOptions };
constexpr FlagNames kListOptionNames { "list_options", kListOptions };
constexpr FlagNames kCellOptionNames { "cell_options", kCellOptions };
constexpr FlagNames kScrollerAttributeNames { "scroller_attributes", kScrollerAttributes };
constexpr FlagNames kNumberFormatNames { "number_format", kNumberFormats };
constexpr FlagNames kAngleSliderOptionNames { "angle_slider_options", kAngleSliderOptions };

}

// These hold references to the constants above. constinit makes the compiler insist that they are
// ready before any code runs, so constructors of static objects in other sources can use them.
constinit const FlagsReader readViewOptions { kViewOptionNames };
constinit const FlagsReader readViewBinding { kViewBindingNames };
constinit const FlagsReader readWindowFeatures { kWindowFeatureNames };
constinit const FlagsReader readTextOptions { kTextOptionNames };
constinit const FlagsReader readStaticOptions { kStaticOptionNames };
constinit const FlagsReader readComboOptions { kComboOptionNames };
constinit const FlagsReader readRadioOptions { kRadioOptionNames };
constinit const FlagsReader readListOptions { kListOptionNames };
constinit const FlagsReader readCellOptions { kCellOptionNames };
constinit const FlagsReader readScrollerAttributes { kScrollerAttributeNames };
constinit const FlagsReader readNumberFormat { kNumberFormatNames };
constinit const FlagsReader readAngleSliderOptions { kAngleSliderOptionNames };

// The attribute holds a FontKind number. A number beyond the last kind is treated like a missing
// attribute and yields the default.
CFont readFont(const CBuildContext& context, const char* name, const CFont& defaultValue)
{
    const LayoutValue* value = context.find(name);
    // The marker takes the place of a missing number, so one comparison below handles both cases.
    // This relies on kKelUndefined, as a FontKind, being greater than kFont_UIMicroBoldItalic.
    const auto kind = static_cast<FontKind>(value ? value->number : kKelUndefined);
    // The bound is the last kind accepted. A kind added after it would be answered with the
    // default until the bound moves too.
    return kind <= kFont_UIMicroBoldItalic ? CDrawTools::instance(true)->getFont(kind) : defaultValue;
}

CFont readControlFont(const CBuildContext& context)
{
    return readFont(context, "control_font", CDrawTools::instance(true)->getUIFont());
}

CFont readLabelFont(const CBuildContext& context)
{
    return readFont(context, "label_font", CDrawTools::instance(true)->getUIFont());
}

// The only one of these whose last resort is the bold UI font instead of the plain one.
CFont readBoldLabelFont(const CBuildContext& context)
{
    return readFont(context, "bold_label_font", CDrawTools::instance(true)->getFont(kFont_UIBold));
}

CFont readPushButtonFont(const CBuildContext& context)
{
    return readFont(context, "push_button_font", CDrawTools::instance(true)->getUIFont());
}

CFont readTextFont(const CBuildContext& context)
{
    return readFont(context, "text_font", CDrawTools::instance(true)->getUIFont());
}

// Falls back in three steps: "menu_font", then "control_font", then the UI font. Setting
// "control_font" therefore changes menus and menu bars that have no font of their own.
CFont readMenuFont(const CBuildContext& context)
{
    return readFont(context, "menu_font", readControlFont(context));
}

CFont readMenuBarFont(const CBuildContext& context)
{
    return readFont(context, "menu_bar_font", readControlFont(context));
}

namespace {

// Each channel under its name in one of three colour systems.
CColor readColor(const CBuildContext& context, const std::string& prefix, CColor defaultValue)
{
    // The three names share one channel, and the first of them that is given wins. With "color1_r"
    // and "color1_c" both present, the latter is ignored.
    const auto channel = [&](const char* red, const char* cyan, const char* hue, uint8_t value) {
        const int32_t given = readInt(context, { prefix + red, prefix + cyan, prefix + hue }, value);
        // The clamp has to come before the cast, which would wrap: 300 becomes 255 here, but would
        // be 44 with the cast alone.
        return static_cast<uint8_t>(std::clamp(given, 0, 255));
    };
    // Channels fall back one by one, so a description with only "color1_g" keeps the red and blue
    // of the default.
    return { channel("r", "c", "h", defaultValue.red()), channel("g", "m", "s", defaultValue.green()),
        channel("b", "y", "v", defaultValue.blue()) };
}

}

CColor readColor1(const CBuildContext& context, CColor defaultValue)
{
    return readColor(context, "color1_", defaultValue);
}

CColor readColor2(const CBuildContext& context, CColor defaultValue)
{
    return readColor(context, "color2_", defaultValue);
}

CPicture readIcon(const CBuildContext& context)
{
    return context.getPictureOr("icon", {});
}

std::unique_ptr<CButtonGraphic> readButtonGraphic(const CBuildContext& context)
{
    // A class name wins even if "button_style" is given as well; the number is not read at all
    // then.
    return context.find("button_style_class")
        ? CButtonGraphic::createByClassName(context.getStringValue("button_style_class"))
        : CButtonGraphic::createForStyle(readButtonStyle(context, kButtonStyle_Default));
}

CPictureImage readIconImage(const CBuildContext& context)
{
    return context.getImageOr("icon", {});
}

// Uses the fields of context.attributes, not a lookup by name. With cushion 4, cushionX 8 and
// cushionLeft 0 the result is left 0, right 8, top and bottom 4.
CRect readCushionRect(const CBuildContext& context, const CRect& defaultValue)
{
    const CLayoutAttributes& a = context.attributes;
    return { firstGiven({ a.cushionLeft, a.cushionX, a.cushion, defaultValue.left }),
        firstGiven({ a.cushionTop, a.cushionY, a.cushion, defaultValue.top }),
        firstGiven({ a.cushionRight, a.cushionX, a.cushion, defaultValue.right }),
        firstGiven({ a.cushionBottom, a.cushionY, a.cushion, defaultValue.bottom }) };
}

// Same order as the cushions, with marginWidth for left and right and marginHeight for top and
// bottom. Each side gets the full number, so marginWidth 6 takes 12 from the width altogether.
CRect readMarginRect(const CBuildContext& context, const CRect& defaultValue)
{
    const CLayoutAttributes& a = context.attributes;
    return { firstGiven({ a.marginLeft, a.marginWidth, a.margin, defaultValue.left }),
        firstGiven({ a.marginTop, a.marginHeight, a.margin, defaultValue.top }),
        firstGiven({ a.marginRight, a.marginWidth, a.margin, defaultValue.right }),
        firstGiven({ a.marginBottom, a.marginHeight, a.margin, defaultValue.bottom }) };
}

// With a parent and "frame_interior", the parent's part is the answer as it stands, without
// cushions or offset. Otherwise the place is built from left, top, width and height. With left 10,
// width 100, cushions of 4 and a parent's content starting at x 5, the view starts at x 19 and is
// 92 wide.
CRect readFrameInteriorRect(const CBuildContext& context, const CView* parent)
{
    // Without a parent there is nobody to ask for a part, so the attribute is passed over and the
    // place is worked out below.
    const LayoutValue* part = parent ? context.find("frame_interior") : nullptr;
    if (part)
        return parent->getInteriorRect(part->number);

    const CLayoutAttributes& a = context.attributes;
    const CRect cushion = readCushionRect(context);
    // An undefined coordinate becomes 0 without its cushion. Adding the cushion to the marker
    // would give a meaningless position.
    const CPoint corner { a.left == kKelUndefined ? 0 : a.left + cushion.left,
        a.top == kKelUndefined ? 0 : a.top + cushion.top };
    // The cushions of both sides come off, since the corner has already moved in by the first one.
    // An undefined size stays 0.
    const CPoint size { a.width == kKelUndefined ? 0 : a.width - cushion.left - cushion.right,
        a.height == kKelUndefined ? 0 : a.height - cushion.top - cushion.bottom };
    // The attributes count from the parent's content, so its origin is added. A view without a
    // parent keeps its own coordinates.
    const CPoint content = parent ? originOf(parent->getContentRect()) : CPoint();
    return movedRect(rectAt(corner, size), content.x, content.y);
}

ViewParameters readViewParameters(
    const CBuildContext& context, const CView* parent, const ViewDefaults& defaults)
{
    // The initialisers must keep the order in which ViewParameters declares its members, or this
    // does not compile.
    return {
        .frame = readFrameInteriorRect(context, parent),
        .options = readViewOptions(context, defaults.options),
        .binding = readViewBinding(context, defaults.binding),
        .id = readViewId(context, defaults.id),
        .contentSize = CPoint(readViewBoundsWidth(context, 0), readViewBoundsHeight(context, 0)),
    };
}

// Adds one tip for each kind that is given, so a view can get several. All share the one
// placement.
void readViewTips(const CBuildContext& context, CView& view)
{
    struct Row
    {
        const char* name;
        uint32_t kind;
    };
    constexpr Row kRows[] = {
        { "view_tip", CView::kTip_Plain },
        { "view_tip_enabled", CView::kTip_Enabled },
        { "view_tip_disabled", CView::kTip_Disabled },
        { "view_help", CView::kHelp_Any },
        { "view_help_enabled", CView::kHelp_Enabled },
        { "view_help_disabled", CView::kHelp_Disabled },
    };
    const int32_t placement = context.getIntOr("tip_placement", kTip_PlaceDefault);
    for (const Row& row : kRows) {
        // A name with "_win" at the end takes precedence over the plain one, so a description can
        // have a separate text for this platform.
        const std::string ownName = std::string(row.name) + "_win";
        // Points into ownName when that is the one chosen, so it is valid only within this turn of
        // the loop.
        const char* name = context.find(ownName.c_str()) ? ownName.c_str() : row.name;
        // Needed because the plain name was chosen without looking it up; a kind that is not given
        // must not add an empty tip.
        if (context.find(name))
            view.addTipWithTool(context.getStringValue(name), static_cast<uint32_t>(placement), row.kind);
    }
}

}
