/*
 * Describes the objects that scripts meet inside dialogs: graphics, layout manager and events.
 * describeElementObjects makes one object of each kind on a panel that belongs to no window, and
 * entryOf reads the members from it. Signatures written here then go over the sparse ones of the
 * tables, matched by name. At the end, what keyboard and mouse events share moves to the entry
 * "Events".
 */
#include "resources/vocabulary/class_sources.h"
#include "toolkit/elements/panel_element.h"
#include "toolkit/events/event_objects.h"
#include "toolkit/graphics/ui_graphics.h"
#include "toolkit/layout/auto_layout_manager.h"
#include <stdexcept>

using namespace Vantix;

namespace {

// The tables of these classes name no arguments, and few types. Authors read this for the members named here.
using Signature = std::pair<const char*, const char*>;

// The first paragraph for Graphics. Signatures cannot tell what the numbers in an array mean, so
// the order and range of colors are told here; kGraphics only says number[].
constexpr const char* kGraphicsHelp =
    "The `graphics` of an element, which draws itself with it in `onDraw`; `notify(\"onDraw\")` asks for it. "
    "Colors are `[red, green, blue]` or `[red, green, blue, opacity]`, each from 0 to 1: "
    "`newBrush(graphics.BrushType.SOLID_COLOR, [1, 0, 0])` fills with red, and "
    "`newPen(graphics.PenType.SOLID_COLOR, [1, 0, 0], 2)` draws red texts, and lines of two pixels.";
// The second paragraph of the same entry, with the ways to get the Font and the image that
// drawString and drawImage take.
constexpr const char* kFontHelp =
    "Colors and font of an element can change at any time: `graphics.font = \"DejaVu Sans-Bold:14\"`. For "
    "drawing, `Vantix.newFont(\"DejaVu Sans-Bold:14\")` makes a font, and "
    "`Vantix.newImage(new File(\"sign.png\"))` a picture.";
// For rectPath and ellipsePath, which take the same box. The part before the first comma is the
// type of the result, the rest are parameters: rectPath(x: number, y: number, width: number,
// height: number): Point.
constexpr const char* kBox = "Point,x:number,y:number,width:number,height:number";

// Each name must exist in the table of UIGraphics, or entryOf throws. A question mark after a
// parameter's name means that it can be left out, as path in strokePath.
constexpr Signature kGraphics[] = {
    { "backgroundColor", "Brush" },
    { "disabledBackgroundColor", "Brush" },
    { "disabledForegroundColor", "Pen" },
    { "font", "Font" },
    { "foregroundColor", "Pen" },
    { "currentPath", "Path" },
    { "currentPoint", "Point" },
    { "newBrush", "Brush,type:number,color:number[]" },
    { "newPen", "Pen,type:number,color:number[],width:number" },
    { "newPath", "Path" },
    { "moveTo", "Point,x:number,y:number" },
    { "lineTo", "Point,x:number,y:number" },
    { "rectPath", kBox },
    { "ellipsePath", kBox },
    { "strokePath", "undefined,pen:Pen,path?:Path" },
    { "fillPath", "undefined,brush:Brush,path?:Path" },
    { "drawFocusRing", "undefined,x:number,y:number,width:number,height:number" },
    { "drawImage", "undefined,image:Object,x:number,y:number,width?:number,height?:number" },
    { "drawString", "undefined,text:string,pen:Pen,x:number,y:number,font?:Font" },
    { "measureString", "Dimension,text:string,font?:Font,width?:number" },
};

constexpr const char* kLayoutHelp =
    "The `layout` of a window, group or panel. After an element was added, removed or given another `size`, "
    "`layout.layout(true)` places all anew and makes the window as large as they need; without `true` the "
    "window keeps its size. `layout.resize()` in `onResizing` lets what has the alignment `\"fill\"` follow "
    "the window.";
// A signature without a comma has no parameters: resize() takes nothing, while layout takes one
// boolean.
constexpr Signature kLayout[] = {
    { "layout", "undefined,recalculate:boolean" },
    { "resize", "undefined" },
};

constexpr const char* kEventHelp =
    "What a function is given that `element.addEventListener(\"mousedown\", function)` has added: a "
    "`MouseEvent`, a `KeyboardEvent`, or one that also calls a handler, such as `\"change\"` for `onChange`, "
    "`\"focus\"` for `onActivate` and `\"blur\"` for `onDeactivate`. `preventDefault()` keeps a key from the "
    "element. `Vantix.environment.keyboardState.shiftKey` tells at any time whether that key is down.";
// Goes to both KeyboardEvent and MouseEvent, so that these members read the same in both and can
// move to "Events". A name that only one of the two objects has would make entryOf throw for the
// other.
constexpr Signature kEvent[] = {
    { "currentTarget", "Object" },
    { "eventPhase", "number" },
    { "target", "Object" },
    { "timeStamp", "Date" },
    { "initEvent", "undefined,type:string,bubbles:boolean,cancelable:boolean" },
    { "view", "Object" },
    { "detail", "number" },
    { "initUIEvent", "undefined,type:string,bubbles:boolean,cancelable:boolean,view:Object,detail:number" },
    { "ctrlKey", "boolean" },
    { "altKey", "boolean" },
    { "shiftKey", "boolean" },
    { "metaKey", "boolean" },
    { "getModifierState", "boolean,key:string" },
};

constexpr const char* kKeyboardHelp =
    "A `\"keydown\"` or `\"keyup\"`. `keyName` is `\"A\"`, `\"Enter\"` or `\"F5\"`.";
// Only what comes on top of kEvent. The parameters of initKeyboardEvent begin with the five of
// initUIEvent, except that keyIdentifier takes the place of detail.
constexpr Signature kKeyboardEvent[] = {
    { "keyName", "string" },
    { "keyIdentifier", "string" },
    { "keyLocation", "number" },
    { "initKeyboardEvent",
        "undefined,type:string,bubbles:boolean,cancelable:boolean,view:Object,keyIdentifier:string,"
        "modifiers:string,keyLocation:number" },
};

constexpr const char* kMouseHelp =
    "A `\"mousedown\"`, `\"mouseup\"`, `\"click\"`, `\"mousemove\"`, `\"mouseover\"` or `\"mouseout\"`. "
    "`clientX` and `clientY` count from the corner of the element.";
// Only what comes on top of kEvent. Keys such as shiftKey are listed there, though initMouseEvent
// takes them as parameters too.
constexpr Signature kMouseEvent[] = {
    { "screenX", "number" },
    { "screenY", "number" },
    { "clientX", "number" },
    { "clientY", "number" },
    { "button", "number" },
    { "relatedTarget", "Object" },
    { "initMouseEvent",
        "undefined,type:string,bubbles:boolean,cancelable:boolean,view:Object,detail:number,screenX:number,"
        "screenY:number,clientX:number,clientY:number,ctrlKey:boolean,altKey:boolean,shiftKey:boolean,"
        "metaKey:boolean,button:number,relatedTarget:Object" },
};

// The entry comes with its name and paragraphs and is returned with its members. All members of
// the object are added first, even those without a signature here.
ClassEntry entryOf(
    ClassEntry entry, Ref<LiveObject> object, std::initializer_list<std::span<const Signature>> signatures)
{
    addMembers(entry, *object);
    for (const auto& part : signatures)
        for (const auto& [name, signature] : part) {
            const auto* const known = object->getPropertyManager()->findByName(name);
            // A name that the object does not know stops the tool with an error, so the lists
            // above cannot fall behind the toolkit unnoticed.
            if (!known)
                throw std::runtime_error(entry.name + " has no member " + name);
            // A copy, so that the new signature goes into the guide alone and the table of the
            // live object stays as it is.
            VxCore::LivePropertyManager::Member member = *known;
            member.signature = signature;
            addMember(entry, member);
        }
    return entry;
}

}

std::vector<ClassEntry> describeElementObjects()
{
    // Graphics and layout manager are made from this element, so it is kept until all entries are
    // read.
    const auto element = newObject<PanelElement>(nullptr, "panel");
    std::vector<ClassEntry> entries = {
        entryOf({ "Graphics", { kGraphicsHelp, kFontHelp } }, newObject<UIGraphics>(*element), { kGraphics }),
        entryOf({ "LayoutManager", { kLayoutHelp } }, newAutoLayoutManager(*element), { kLayout }),
        { "Events", { kEventHelp } },
        entryOf({ "KeyboardEvent", { kKeyboardHelp } }, newObject<W3CKeyboardEventObject>(),
            { kEvent, kKeyboardEvent }),
        entryOf({ "MouseEvent", { kMouseHelp } }, newObject<W3CMouseEventObject>(), { kEvent, kMouseEvent }),
    };
    // Index 2 is "Events", which has only its text until now, and the last two are the keyboard
    // and mouse events. A change to the order of the list above must be followed here.
    takeCommon(entries[2], { entries.end() - 2, entries.end() });
    return entries;
}
