/*
 * Declares the functions and small callable objects with which constructors take their settings
 * from a build context. A reader object holds nothing but its names; calling it with a context and
 * a default does the lookup, so one constant serves any number of views. Names stand in order of
 * preference, and several readers share names, so one attribute can feed more than one setting.
 * Flag readers combine a word with single bits, and the functions at the end combine several
 * attributes into rectangles and whole view parameters.
 */
#pragma once

#include "framework/core/layout_constants.h"
#include "framework/core/values/rect.h"
#include "framework/platform/color.h"
#include "framework/platform/font.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/view_parameters.h"

namespace Zalmo {

// Only declared here. Code that destroys the unique_ptr from readButtonGraphic needs the full
// class, and so must include framework/drawing/button_graphic.h.
class CButtonGraphic;
class CView;

// The attributes of views, as constructors read them from a build context: each has its names, of which the
// first that is given counts, and the caller says what it is when none is:
//
//     , m_kind(readButtonKind(context, kPushButton))

struct IntReader
{
    // In order of preference. A place not filled is null and is skipped, but the first must be
    // filled, because it is the name used when none is given.
    const char* names[2];
    // The default is returned as passed, while a given number is limited first.
    int32_t operator()(const CBuildContext& context, int32_t defaultValue) const;
};
struct BoolReader
{
    // Follows the same rule as in IntReader: the first place is filled, the second may be null.
    const char* names[2];
    bool operator()(const CBuildContext& context, bool defaultValue) const;
};
struct DoubleReader
{
    // Four places, because a resolution can be given for its purpose and axis, for its purpose,
    // for the axis, or for everything.
    const char* names[4];
    double operator()(const CBuildContext& context, double defaultValue) const;
};
struct TextReader
{
    // The one name there is; these readers have no second name to fall back on.
    const char* name;
    CStr operator()(const CBuildContext& context, const CStr& defaultValue = {}) const;
};
// Texts become ids of the space.
struct ObjectIDReader
{
    // Must not be null, as it goes to the context without a check.
    const char* name;
    CObjID operator()(const CBuildContext& context, CObjID defaultValue = {}) const;
};
struct CommandIDReader
{
    const char* name;
    CObjID operator()(const CBuildContext& context, CObjID defaultValue = {}) const;
};
struct MenuIDReader
{
    const char* name;
    CObjID operator()(const CBuildContext& context, CObjID defaultValue = {}) const;
};
// With "_x" and "_y" at the end, or one value for both.
struct PairReader
{
    // The name without its ending. The endings are added at each call, and the bare name is tried
    // last.
    const char* name;
    CPoint operator()(const CBuildContext& context, CPoint defaultValue) const;
};
// With "_left" and so on, with "_x" or "_y", or one value for all sides.
struct EdgesReader
{
    // The bare name, as in PairReader, but with three steps for each side: side, axis, all.
    const char* name;
    CRect operator()(const CBuildContext& context, const CRect& defaultValue) const;
};

inline constexpr IntReader readViewBoundsWidth { "view_bounds_width" };
inline constexpr IntReader readViewBoundsHeight { "view_bounds_height" };
inline constexpr IntReader readButtonKind { "button_kind" };
inline constexpr IntReader readButtonStyle { "button_style" };
inline constexpr IntReader readButtonValue { "button_value" };
// Reads the same attribute as readCellCount below, but as one number: "cell_count_x" and
// "cell_count_y" have no effect here.
inline constexpr IntReader readCellCountValue { "cell_count" };
inline constexpr IntReader readControlOrient { "control_orient" };
inline constexpr IntReader readControlSize { "control_size" };
inline constexpr IntReader readDecimalDigits { "decimal_digits" };
inline constexpr IntReader readEnclosureIndex { "enclosure_index" };
inline constexpr IntReader readFitInViewCushion { "fit_in_view_cushion" };
inline constexpr IntReader readFrameStyle { "frame_style" };
inline constexpr IntReader readGrowAnchor { "grow_anchor" };
inline constexpr IntReader readInteriorWidth { "interior_width" };
inline constexpr IntReader readInteriorHeight { "interior_height" };
inline constexpr IntReader readMaxCharacters { "max_characters" };
inline constexpr IntReader readMaxGrowLines { "max_grow_lines" };
inline constexpr IntReader readMaxGrowWidth { "max_grow_width" };
inline constexpr IntReader readMaxItems { "max_items" };
inline constexpr IntReader readMinGrowLines { "min_grow_lines" };
inline constexpr IntReader readMinGrowWidth { "min_grow_width" };
inline constexpr IntReader readPadWidth { "pad_width" };
inline constexpr IntReader readPadHeight { "pad_height" };
inline constexpr IntReader readScrollbarStyle { "scrollbar_style" };
inline constexpr IntReader readSliderFill { "slider_fill" };
inline constexpr IntReader readSliderOrientation { "slider_orientation" };
inline constexpr IntReader readSliderPositions { "slider_positions" };
inline constexpr IntReader readSliderStyle { "slider_style" };
inline constexpr IntReader readSliderTicks { "slider_ticks" };
inline constexpr IntReader readTabStyle { "tab_style" };
// "text_align" stands in for the horizontal alignment only; the vertical one below has to be given
// by its own name.
inline constexpr IntReader readTextAlignX { "text_align_x", "text_align" };
inline constexpr IntReader readTextAlignY { "text_align_y" };
inline constexpr IntReader readTextCharacters { "text_characters" };
inline constexpr IntReader readTextDigits { "text_digits" };
inline constexpr IntReader readTextLines { "text_lines" };
inline constexpr IntReader readTextTrim { "text_trim" };
inline constexpr IntReader readTextWidth { "text_width" };
inline constexpr IntReader readToolFrame { "tool_frame" };
inline constexpr IntReader readWindowStyle { "window_style" };

inline constexpr BoolReader readCancelButton { "cancel_button" };
// This and readOkButton accept each other's name, each preferring its own. If only one is given,
// both readers answer the same; if both are given, they can differ.
inline constexpr BoolReader readDefaultButton { "default_button", "ok_button" };
inline constexpr BoolReader readOkButton { "ok_button", "default_button" };
inline constexpr BoolReader readFitInView { "fit_in_view" };
inline constexpr BoolReader readProgressAutoHide { "progress_auto_hide" };
inline constexpr BoolReader readSizeFiller { "size_filler" };
inline constexpr BoolReader readSizeLive { "size_live" };
inline constexpr BoolReader readTriState { "tri_state" };
inline constexpr BoolReader readWindowAutoOpen { "window_auto_open" };

inline constexpr DoubleReader readAngleOffset { "angle_offset" };
inline constexpr DoubleReader readAngleRange { "angle_range" };
// The purpose counts before the axis: with "base_resolution" 72 and "resolution_x" 96 this reads
// 72. "resolution" alone reaches the base, local and plain readers of both axes.
inline constexpr DoubleReader readBaseResolutionX { "base_resolution_x", "base_resolution", "resolution_x",
    "resolution" };
inline constexpr DoubleReader readLocalResolutionX { "local_resolution_x", "local_resolution", "resolution_x",
    "resolution" };
inline constexpr DoubleReader readResolutionX { "resolution_x", "resolution" };
// "scale" alone gives both axes the same factor. With "scale" 2 and "scale_x" 3 the result is 3
// across and 2 down.
inline constexpr DoubleReader readScaleX { "scale_x", "scale" };
inline constexpr DoubleReader readMenuPosX { "menu_pos_x" };
inline constexpr DoubleReader readPopupPosX { "popup_pos_x" };
inline constexpr DoubleReader readBaseResolutionY { "base_resolution_y", "base_resolution", "resolution_y",
    "resolution" };
inline constexpr DoubleReader readLocalResolutionY { "local_resolution_y", "local_resolution", "resolution_y",
    "resolution" };
inline constexpr DoubleReader readResolutionY { "resolution_y", "resolution" };
inline constexpr DoubleReader readScaleY { "scale_y", "scale" };
inline constexpr DoubleReader readMenuPosY { "menu_pos_y" };
inline constexpr DoubleReader readPopupPosY { "popup_pos_y" };
inline constexpr DoubleReader readZoom { "zoom" };
inline constexpr DoubleReader readZoomMin { "zoom_min" };
inline constexpr DoubleReader readZoomMax { "zoom_max" };
inline constexpr DoubleReader readNumberValue { "number_value" };
inline constexpr DoubleReader readNumberMinimum { "number_minimum" };
inline constexpr DoubleReader readNumberMaximum { "number_maximum" };
// A slider also accepts the number names, so one description can serve both. It does not work the
// other way: readNumberValue ignores "slider_value".
inline constexpr DoubleReader readSliderValue { "slider_value", "number_value" };
inline constexpr DoubleReader readSliderMinimum { "slider_minimum", "number_minimum" };
inline constexpr DoubleReader readSliderMaximum { "slider_maximum", "number_maximum" };
inline constexpr DoubleReader readSliderTickLoc { "slider_tick_loc" };
inline constexpr DoubleReader readScrollButtonIncrement { "scroll_button_increment" };
inline constexpr DoubleReader readScrollPage { "scroll_page" };
inline constexpr DoubleReader readScrollPageIncrement { "scroll_page_increment" };
// Differs from readMinorIncrement only in which name wins when both are given. With just one of
// them, the two readers agree.
inline constexpr DoubleReader readIncrement { "increment", "minor_increment" };
inline constexpr DoubleReader readMinorIncrement { "minor_increment", "increment" };
// Ten times the minor one, unless it is given.
double readMajorIncrement(const CBuildContext& context);

// Without a default from the caller these return a default-constructed CStr, so a missing text
// cannot be told from one given as empty.
inline constexpr TextReader readButtonLabel { "button_label" };
inline constexpr TextReader readLabel { "label" };
inline constexpr TextReader readText { "text" };
inline constexpr TextReader readTitle { "title" };

// The id readers return a default-constructed CObjID if the attribute is missing and the caller
// names no default.
inline constexpr ObjectIDReader readViewId { "view_id" };
inline constexpr ObjectIDReader readObjectId { "object_id" };
inline constexpr ObjectIDReader readMessageId { "message_id" };
inline constexpr ObjectIDReader readMDIId { "mdi_id" };
inline constexpr ObjectIDReader readToolSet { "tool_set" };
inline constexpr CommandIDReader readCommandId { "command_id" };
// Read as a command id like "command_id", not as an object id.
inline constexpr CommandIDReader readItemId { "item_id" };
inline constexpr MenuIDReader readMenuId { "menu_id" };

// Looks for "cell_count_x" and "cell_count_y" first, then "cell_count" for whichever axis is still
// open.
inline constexpr PairReader readCellCount { "cell_count" };
inline constexpr PairReader readCellSize { "cell_size" };
inline constexpr PairReader readCellSpacing { "cell_spacing" };
inline constexpr PairReader readIconOffset { "icon_offset" };

inline constexpr EdgesReader readFrameSize { "frame_size" };
// Does not look at "pad_width" or "pad_height", which have readers of their own above. Its names
// are "pad", "pad_x", "pad_y" and the four sides.
inline constexpr EdgesReader readPad { "pad" };
inline constexpr EdgesReader readWhiteSpace { "white_space" };
// Here each side has to be named; there is no common "scroller_gap" to fall back on.
CRect readScrollerGaps(const CBuildContext& context, const CRect& defaultValue);

// Words of options. Beside the word itself a description can give single bits by name. What is always set or
// never set goes before both.
struct FlagNames;
// FlagNames stays incomplete in this header, so tables of bits can change without touching the
// code that uses the readers.
struct FlagsReader
{
    // A reference, so the names must outlive the reader. They are constants with static storage.
    const FlagNames& names;
    // A bit given in both set and clear comes out set. Use defaultValue for bits that a
    // description may switch off, and set for those it may not.
    uint32_t operator()(
        const CBuildContext& context, uint32_t defaultValue = 0, uint32_t set = 0, uint32_t clear = 0) const;
};
// Defined in the source file because the names they refer to are not complete here. They are
// initialised at compile time, so static constructors may call them.
extern const FlagsReader readViewOptions;
extern const FlagsReader readViewBinding;
extern const FlagsReader readWindowFeatures;
extern const FlagsReader readTextOptions;
extern const FlagsReader readStaticOptions;
extern const FlagsReader readComboOptions;
extern const FlagsReader readRadioOptions;
extern const FlagsReader readListOptions;
extern const FlagsReader readCellOptions;
extern const FlagsReader readScrollerAttributes;
extern const FlagsReader readNumberFormat;
extern const FlagsReader readAngleSliderOptions;

// By their numbers (FontKind).
CFont readFont(const CBuildContext& context, const char* name, const CFont& defaultValue);
// Also the fallback for the menu and menu bar fonts, so "control_font" reaches those as well.
CFont readControlFont(const CBuildContext& context);
CFont readLabelFont(const CBuildContext& context);
// Falls back to the bold UI font, and does not look at "label_font".
CFont readBoldLabelFont(const CBuildContext& context);
CFont readPushButtonFont(const CBuildContext& context);
CFont readTextFont(const CBuildContext& context);
// Tries "menu_font", then "control_font", and ends with the UI font.
CFont readMenuFont(const CBuildContext& context);
CFont readMenuBarFont(const CBuildContext& context);
// Channels are read one at a time from names starting with "color1_", limited to 0 to 255, and
// keep the default's value where not given.
CColor readColor1(const CBuildContext& context, CColor defaultValue);
CColor readColor2(const CBuildContext& context, CColor defaultValue);
CPicture readIcon(const CBuildContext& context);
// By the name of its class, or else by its number.
std::unique_ptr<CButtonGraphic> readButtonGraphic(const CBuildContext& context);
// Reads the same "icon" attribute as readIcon, but as an image instead of a picture.
CPictureImage readIconImage(const CBuildContext& context);

// What a view keeps free around itself, and within.
CRect readCushionRect(const CBuildContext& context, const CRect& defaultValue = {});
// A side that is given as 0 stays 0; only an undefined one goes on to the axis, the common margin
// and then the default.
CRect readMarginRect(const CBuildContext& context, const CRect& defaultValue = {});
// The place of the view in its parent: one of the parent's parts, or what was worked out less the cushions.
CRect readFrameInteriorRect(const CBuildContext& context, const CView* parent);
// Place, size, options, binding and id, with what the class has by default. Bits of `set` are always there.
struct ViewDefaults
{
    // Only a starting point: a description that gives "view_options" replaces the whole word, and
    // one that gives a single option changes just that bit.
    uint32_t options = kView_NoOptions;
    // Replaced as a whole by "view_binding", which has no names for single bits.
    uint32_t binding = kBind_Fixed;
    CObjID id = {};
};
// The parent may be null; the frame is then not moved into any content and "frame_interior" is
// ignored. The result holds only what was read, so tips have to be added separately with
// readViewTips.
ViewParameters readViewParameters(
    const CBuildContext& context, const CView* parent, const ViewDefaults& defaults = {});
// Needs a view that has been constructed, since it adds the tips to it directly. Kinds that are
// not given are left out.
void readViewTips(const CBuildContext& context, CView& view);

}
