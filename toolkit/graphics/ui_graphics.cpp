#include "toolkit/graphics/ui_graphics.h"

#include "toolkit/elements/handler_failures.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"
#include "toolkit/peers/graphics_interface.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/peers/ui_widget_gstate.h"

namespace Vantix {

namespace {

using State = UIWidgetGState::State;

// The two kinds of colors that an element has.
struct Background
{
    using Source = UIBrush;
    static constexpr auto kGet = &UIWidgetGState::getBackgroundColor;
    static constexpr auto kSet = &UIWidgetGState::setBackgroundColor;
    static constexpr const char* kThemeKind = "brush";
    static constexpr const char* kThemeName = "background";
    static constexpr const char* kMembers[] = { "backgroundColor", "disabledBackgroundColor" };

    static void requireAttribute(const ElementBase& element, State state)
    {
        if (!element.has(kHasBackgroundColors))
            throw RuntimeError(kPropertyRefused, kMembers[static_cast<std::size_t>(state)]);
    }
    static Ref<UIBrush> fromTheme(const String& name)
    {
        return makeNative<&Factory::newBrush>({ kThemeColor, name });
    }
};
struct Foreground
{
    using Source = UIPen;
    static constexpr auto kGet = &UIWidgetGState::getForegroundColor;
    static constexpr auto kSet = &UIWidgetGState::setForegroundColor;
    static constexpr const char* kThemeKind = "pen";
    static constexpr const char* kThemeName = "foreground";

    static void requireAttribute(const ElementBase&, State) { }
    static Ref<UIPen> fromTheme(const String& name)
    {
        return makeNative<&Factory::newPen>({ kThemeColor, name, 1 });
    }
};

// The theme's color for elements of that class and type, or of that class. Null without one.
template <class Ground> Ref<typename Ground::Source> themeColorOf(const ElementBase& element)
{
    const VantixBase* toolkit = VantixBase::getInstance();
    const String className = element.getClassName() + ".";
    for (const String& name :
        { className + element.getElementType() + "." + Ground::kThemeName, className + Ground::kThemeName })
        if (Variant entry; toolkit && toolkit->getTheme(Ground::kThemeKind, name, entry))
            return Ground::fromTheme(name);
    return nullptr;
}

double numberAt(const BasicArray& arguments, std::size_t index)
{
    return getNumberArgument(getRequiredArgument(arguments, index));
}
VxCore::Point pointAt(const BasicArray& arguments, std::size_t index)
{
    const double x = numberAt(arguments, index);
    return { x, numberAt(arguments, index + 1) };
}
VxCore::Rect rectAt(VxCore::Point origin, double width, double height)
{
    return { origin.x, origin.y, origin.x + width, origin.y + height };
}
template <class Object> Object& objectAt(const BasicArray& arguments, std::size_t index)
{
    return getObjectArgument<Object>(getRequiredArgument(arguments, index));
}

}

// The members of scripts.

struct UIGraphics::Members
{
    // Colors and font.

    template <class Ground, State state> static void readColor(UIGraphics& graphics, Variant& value)
    {
        if (const auto* color = (graphics.getWidget().getGState().*Ground::kGet)(state))
            value = const_cast<typename Ground::Source*>(color);
        else if (UIGraphics* parent = graphics.getParentGraphics())
            readColor<Ground, state>(*parent, value);
    }
    // Null stands for the theme's color, and without one for that of the container.
    template <class Ground, State state> static void writeColor(UIGraphics& graphics, const Variant& value)
    {
        UIWidgetGState& graphicState = graphics.getWidget().getGState();
        Ground::requireAttribute(graphics.getElement(), state);
        Ref<typename Ground::Source> color;
        if (value.isNull())
            color = themeColorOf<Ground>(graphics.getElement());
        else
            color = &getObjectArgument<typename Ground::Source>(value);
        (graphicState.*Ground::kSet)(color.get(), state);
    }

    static void readFont(UIGraphics& graphics, Variant& value)
    {
        if (const UIFont* font = graphics.getWidget().getGState().getFont())
            value = const_cast<UIFont*>(font);
    }
    static void writeFont(UIGraphics& graphics, const Variant& value)
    {
        UIWidgetGState& graphicState = graphics.getWidget().getGState();
        Variant font = value;
        VantixBase* toolkit = VantixBase::getInstance();
        if (!objectAs<UIFont>(font) && toolkit)
            toolkit->call("newFont", { value }, font);
        if (!objectAs<UIFont>(font))
            throw RuntimeError(VxCore::kBadArgument, value);
        graphicState.setFont(*objectAs<UIFont>(font));
    }

    template <auto Make> static void make(UIGraphics&, const BasicArray& arguments, Variant& result)
    {
        result = makeNative<Make>(arguments);
    }

    // The path.

    static void readPath(UIGraphics& graphics, Variant& value)
    {
        value = newObject<UIPath>(*graphics.m_path);
    }
    static void readPoint(UIGraphics& graphics, Variant& value)
    {
        const std::optional<VxCore::Point> point = graphics.m_path->getCurrentPoint();
        if (!point)
            throw RuntimeError(VxCore::kUnknownMember, "currentPoint");
        value = *point;
    }
    static void newPath(UIGraphics& graphics, const BasicArray&, Variant& path)
    {
        graphics.m_path = newObject<UIPath>();
        path = graphics.m_path;
    }
    static void closePath(UIGraphics& graphics, const BasicArray&, Variant&) { graphics.m_path->closePath(); }
    template <auto Add>
    static void addPoint(UIGraphics& graphics, const BasicArray& arguments, Variant& result)
    {
        const VxCore::Point point = pointAt(arguments, 0);
        (*graphics.m_path.*Add)(point);
        result = point;
    }
    template <auto Add>
    static void addShape(UIGraphics& graphics, const BasicArray& arguments, Variant& result)
    {
        const VxCore::Point origin = pointAt(arguments, 0);
        const VxCore::Point size = pointAt(arguments, 2);
        graphics.m_path->closePath();
        (*graphics.m_path.*Add)(origin, size.x, size.y);
        result = origin;
    }

    // Drawing.

    static const UIPath& pathOf(const UIGraphics& graphics, const Variant& given)
    {
        return given.isUndefined() ? *graphics.m_path : getObjectArgument<UIPath>(given);
    }
    static void fillPath(UIGraphics& graphics, const BasicArray& arguments, Variant&)
    {
        UIWidgetGraphicsInterface& drawing = graphics.getDrawing();
        const UIBrush& brush = objectAt<UIBrush>(arguments, 0);
        drawing.fillPath(pathOf(graphics, arguments[1]), brush.getFGfxBrush());
    }
    static void strokePath(UIGraphics& graphics, const BasicArray& arguments, Variant&)
    {
        UIWidgetGraphicsInterface& drawing = graphics.getDrawing();
        const UIPen& pen = objectAt<UIPen>(arguments, 0);
        drawing.strokePath(pathOf(graphics, arguments[1]), pen.getFGfxPen());
    }
    static void drawFocusRing(UIGraphics& graphics, const BasicArray& arguments, Variant&)
    {
        UIWidgetGraphicsInterface& drawing = graphics.getDrawing();
        const VxCore::Point origin = pointAt(arguments, 0);
        const VxCore::Point size = pointAt(arguments, 2);
        drawing.drawFocusRing(rectAt(origin, size.x, size.y));
    }
    static void drawImage(UIGraphics& graphics, const BasicArray& arguments, Variant&)
    {
        UIWidgetGraphicsInterface& drawing = graphics.getDrawing();
        const UIImage& image = objectAt<UIImage>(arguments, 0);
        const VxCore::Point origin = pointAt(arguments, 1);
        const Size own = image.getImageSize(0);
        VxCore::Point size { static_cast<double>(own.width), static_cast<double>(own.height) };
        if (!arguments[3].isUndefined())
            size = pointAt(arguments, 3);
        drawing.drawImage(image, 0, rectAt(origin, size.x, size.y));
    }
    static void drawOSControl(UIGraphics& graphics, const BasicArray&, Variant&)
    {
        graphics.getDrawing().drawOSControl();
    }
    static void drawString(UIGraphics& graphics, const BasicArray& arguments, Variant&)
    {
        UIWidgetGraphicsInterface& drawing = graphics.getDrawing();
        const String text = getRequiredArgument(arguments, 0).toString();
        const UIPen& pen = objectAt<UIPen>(arguments, 1);
        const VxCore::Point place = pointAt(arguments, 2);
        const UIFont* font = fontOf(graphics, arguments[4]);
        const VantixBase* toolkit = VantixBase::getInstance();
        if (!font && toolkit)
            font = toolkit->getApplicationFont(graphics.getElement().getElementType());
        if (!font)
            throw RuntimeError(VxCore::kMissingArgument, "font");
        drawing.drawString(text, pen.getFGfxPen(), place, *font);
    }

    // Null when neither the script nor the graphic state has one.
    static const UIFont* fontOf(const UIGraphics& graphics, const Variant& given)
    {
        return given.isUndefined() ? graphics.getWidget().getGState().getFont()
                                   : &getObjectArgument<UIFont>(given);
    }
    static void measureString(UIGraphics& graphics, const BasicArray& arguments, Variant& result)
    {
        UIWidget& widget = graphics.getWidget();
        const String text = getRequiredArgument(arguments, 0).toString();
        const UIFont* font = fontOf(graphics, arguments[1]);
        const double width =
            arguments[2].isUndefined() ? 0 : getNumberArgument(arguments[2], Sign::NotNegative);
        const VxCore::Point size = font ? font->measureString(widget, text, width)
                                        : widget.getGState().measureString(text, width > 0);
        result = newObject<Dimension>(size.x, size.y);
    }

    static constexpr Plexa::ComponentRow<UIGraphics> kRows[] = {
        { "backgroundColor", 1, kSharedReadWrite, "object", readColor<Background, State::Enabled>,
            writeColor<Background, State::Enabled> },
        { "disabledBackgroundColor", 4, kSharedReadWrite, "object", readColor<Background, State::Disabled>,
            writeColor<Background, State::Disabled> },
        { "disabledForegroundColor", 5, kSharedReadWrite, "object", readColor<Foreground, State::Disabled>,
            writeColor<Foreground, State::Disabled> },
        { "font", 6, kSharedReadWrite, "object", readFont, writeFont },
        { "foregroundColor", 7, kSharedReadWrite, "object", readColor<Foreground, State::Enabled>,
            writeColor<Foreground, State::Enabled> },
        { "BrushType", 0, kSharedReadOnly, "object", readConstants<kColorTypes> },
        { "currentPath", 2, kSharedReadOnly, "object", readPath },
        { "currentPoint", 3, kSharedReadOnly, "object", readPoint },
        { "PenType", 8, kSharedReadOnly, "object", readConstants<kColorTypes> },
        { "newBrush", 19, kSharedMethod, "object", make<&Factory::newBrush> },
        { "newPen", 21, kSharedMethod, "object", make<&Factory::newPen> },
        { "newPath", 20, kSharedMethod, "object", newPath },
        { "closePath", 9, kSharedMethod, "undefined", closePath },
        { "moveTo", 18, kSharedMethod, "number", addPoint<&UIPath::moveTo> },
        { "lineTo", 16, kSharedMethod, "number", addPoint<&UIPath::lineTo> },
        { "rectPath", 22, kSharedMethod, "number", addShape<&UIPath::addRect> },
        { "ellipsePath", 14, kSharedMethod, "number", addShape<&UIPath::addEllipse> },
        { "strokePath", 23, kSharedMethod, "undefined", strokePath },
        { "fillPath", 15, kSharedMethod, "undefined", fillPath },
        { "drawFocusRing", 10, kSharedMethod, "undefined", drawFocusRing },
        { "drawImage", 11, kSharedMethod, "undefined", drawImage },
        { "drawOSControl", 12, kSharedMethod, "undefined", drawOSControl },
        { "drawString", 13, kSharedMethod, "undefined", drawString },
        { "measureString", 17, kSharedMethod, "number", measureString },
    };
    static constinit const Table kTable;
};
constinit const UIGraphics::Table UIGraphics::Members::kTable(kRows);

// Life.

UIGraphics::UIGraphics(ElementBase& element)
    : GraphicsObject("VantixGraphics", Members::kTable)
    , m_element(element)
    , m_path(newObject<UIPath>())
{
}

ElementBase& UIGraphics::getElement() const
{
    if (!m_element)
        throw RuntimeError(VxCore::kInternalError, getClassName());
    return *m_element.get();
}

UIWidget& UIGraphics::getWidget() const
{
    UIWidget* widget = getElement().getPresentWidget();
    if (!widget)
        throw RuntimeError(VxCore::kInternalError, getElement().getClassName());
    return *widget;
}

UIWidgetGraphicsInterface& UIGraphics::getDrawing() const
{
    if (!m_drawingDepth)
        throw RuntimeError(VxCore::kNotPossibleHere, getClassName());
    void* drawing = getWidget().getInterface(UIWidget::kGraphics);
    if (!drawing)
        throw RuntimeError(VxCore::kNotAvailable, getElement().getClassName());
    return *static_cast<UIWidgetGraphicsInterface*>(drawing);
}

UIGraphics* UIGraphics::getParentGraphics() const
{
    ElementBase* parent = getElement().getParent();
    return parent ? objectAs<UIGraphics>(parent->getPropertyValue(kVnProperty_Graphics)) : nullptr;
}

int UIGraphics::invokeOnDraw(const DrawState& state)
{
    // The handler may remove the element, close its window, or draw another time.
    const Ref<UIGraphics> self(this);
    const Ref<ElementBase> element(&getElement());
    const Zalmo::AliveGuard<UIWidget> widget(getWidget());

    struct Allowance
    {
        explicit Allowance(UIGraphics& graphics)
            : graphics(graphics)
        {
            graphics.m_path = newObject<UIPath>();
            ++graphics.m_drawingDepth;
        }
        ~Allowance()
        {
            --graphics.m_drawingDepth;
            graphics.m_path = newObject<UIPath>();
        }
        UIGraphics& graphics;
    };
    std::optional<Allowance> allowance(std::in_place, *this);
    UIWidgetGraphicsInterface& drawing = getDrawing();
    const auto endDrawing = [&] {
        if (widget)
            drawing.endDrawing();
    };

    int handled = VxCore::kDone;
    Error error;
    const int code = answerCode(nullptr, [&] {
        drawing.beginDrawing();
        try {
            Variant result;
            handled = widget->uiElementNotifyEvent("onDraw", { newDrawStateObject(state) }, result, &error);
        } catch (...) {
            endDrawing();
            throw;
        }
        endDrawing();
    });
    allowance.reset();
    if (hasFailed(handled))
        tellFailure(*element, "onDraw", error);
    return handled ? handled : code;
}

}
