/*
 * Lays out, draws and hit-tests a slider from constant tables of pixel distances, chosen by style
 * and size. Sizes, regions and drawing fetch their table through getGeometry(), and along() and
 * around() turn its distances into rectangles, whichever way the slider lies or its thumb points.
 * draw() paints background, track, mark and thumb in that order; drawThumb() and drawTrack() paint
 * parts from pictures. The colours of m_fill are kept ready in m_strip, so whatever changes them
 * has to go through invalidateFill().
 */
#include "framework/controls/sliders/oxbel_slider.h"

#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<COxbelSlider> builder("COxbelSlider");

// Pixels from one place to another.
struct Stretch
{
    int32_t from;
    int32_t to;
};

}

// Across the slider one counts from the edge that the thumb lies at; along it, from both ends, and for the
// thumb from its middle.
struct COxbelSlider::Geometry
{
    int32_t thumbLength;
    int32_t thumbBreadth;
    int32_t rangeInset;
    // Pixels before the middle of the thumb, and after it with the middle's own: { 5, 6 } covers
    // 11.
    Stretch thumbAlong;
    Stretch thumbAcross;
    int32_t trackInset;
    Stretch trackAcross;
    int32_t fillInset;
    Stretch fillAcross;
    // The pictures of the thumb and of the ends of the groove.
    Stretch pictureAlong;
    Stretch pictureAcross;
    Stretch grooveEnd;
    PictureKind pictures[4]; // pointing up, down, left and right
    // drawTrack() adds 0 to 5 to this, so the six have to follow one another: three horizontal
    // pieces, then three vertical ones.
    ImagePairKind groove; // the first of six

    static const Geometry& of(int32_t style, int32_t size);
};

// The size counts only for styles without a case of their own. In the tables thumbLength is twice
// rangeInset plus one, as with 13 and 6, which gives defaultLength() its pixel for each position.
// fillInset equals rangeInset, so that drawThumb() and drawFill() find the same colour for a
// place. Change these numbers together.
const COxbelSlider::Geometry& COxbelSlider::Geometry::of(int32_t style, int32_t size)
{
    static constexpr Geometry kStandard { 13, 12, 6, { 5, 6 }, { 0, 10 }, 4, { 3, 7 }, 6, { 4, 6 }, { 3, 4 },
        { 1, 12 }, { 4, 6 },
        { kPicture_SliderUpButtonSm, kPicture_SliderDnButtonSm, kPicture_SliderLfButtonSm,
            kPicture_SliderRtButtonSm },
        kImagePair_SliderGrooveLeft };
    static constexpr Geometry kLarge { 17, 16, 8, { 7, 8 }, { -1, 14 }, 6, { 5, 9 }, 8, { 6, 8 }, { 4, 5 },
        { 0, 16 }, { 6, 8 },
        { kPicture_SliderUpButtonLg, kPicture_SliderDnButtonLg, kPicture_SliderLfButtonLg,
            kPicture_SliderRtButtonLg },
        kImagePair_SliderGrooveLeft };
    static constexpr Geometry kBlock { 9, 16, 4, { 4, 5 }, { 0, 16 }, 3, { 6, 10 }, 4, { 7, 9 }, { 4, 5 },
        { 0, 16 }, { 3, 4 },
        { kPicture_Slider2UpButton, kPicture_Slider2DnButton, kPicture_Slider2LfButton,
            kPicture_Slider2RtButton },
        kImagePair_Slider2GrooveLeft };
    static constexpr Geometry kCompact { 13, 12, 6, { 6, 7 }, { 0, 12 }, 4, { 3, 9 }, 6, { 6, 8 }, { 6, 7 },
        { 0, 12 }, { 4, 7 },
        { kPicture_Slider3UpButton, kPicture_Slider3DnButton, kPicture_Slider3LfButton,
            kPicture_Slider3RtButton },
        kImagePair_Slider3GrooveLeft };
    switch (style) {
    case kSlider_Block:
        return kBlock;
    case kSlider_Brightvale:
        return kCompact;
    default:
        return size == kControlSize_Large ? kLarge : kStandard;
    }
}

namespace {

// How many whole values there are in the range, within limits: scripts can give any range.
int32_t countPositions(const SliderValues& values, int32_t fewest, int32_t most)
{
    // The ends may come straight from a description and lie the wrong way round, hence std::abs.
    // The limits apply while the count is still a double, as 0 to 1e12 would not fit int32_t.
    const double count = std::abs(roundToNearest(values.maximum) - roundToNearest(values.minimum)) + 1;
    return static_cast<int32_t>(clampDouble(count, fewest, most));
}

}

COxbelSlider::COxbelSlider(
    CView& parent, const ViewParameters& parameters, const Look& look, const SliderValues& values)
    : CCustomSlider(parent, parameters.with(kView_InvalidOnActivate | kView_DrawBuffer), look.shape, values)
    , m_look(look)
{
}

COxbelSlider::COxbelSlider(CView& parent, const CBuildContext& context)
    : CCustomSlider(parent, context)
    , m_look { .style = readSliderStyle(context, kSlider_Standard),
        .shape = { .size = getControlSize() },
        .ticks = readSliderTicks(context, kTicks_None),
        .tickLocation = readSliderTickLoc(context, 0) }
    , m_fill { .kind = readSliderFill(context, kSliderFill_None),
        .first = readColor1(context, TrackFill().first),
        .second = readColor2(context, TrackFill().second) }
{
    // The focus that draw() shows depends on isActive(), so activation has to cause a redraw. The
    // other constructor passes the same two flags with its parameters.
    setInvalidOnActivate(true);
    setDrawBuffer(true);
}

COxbelSlider::~COxbelSlider() = default;

void COxbelSlider::fillDefaults(CBuildContext& context)
{
    const int32_t style = readSliderStyle(context, kSlider_Standard);
    const int32_t size = readControlSize(context, kControlSize_Normal);
    const int32_t orientation = readControlOrient(context, kControlOrient_Default);
    const CPoint defaults = Axis { isVerticalOrientation(orientation) }.size(
        naturalLength(context, style, size), thumbHeight(style, size));
    context.attributes.setDefaultSize(defaults.x, defaults.y);
}

// Positions given in the description win over the range. A standard slider of normal size from 0
// to 100 has 101 positions and gets 100 + 13 = 113 pixels.
int32_t COxbelSlider::naturalLength(const CBuildContext& context, int32_t style, int32_t size)
{
    constexpr int32_t kFewest = 33;
    constexpr int32_t kMost = 303;
    return defaultLength(
        style, size, readSliderPositions(context, countPositions(readSliderValues(context), kFewest, kMost)));
}

int32_t COxbelSlider::thumbWidth(int32_t style, int32_t size)
{
    return Geometry::of(style, size).thumbLength;
}

int32_t COxbelSlider::thumbHeight(int32_t style, int32_t size)
{
    return Geometry::of(style, size).thumbBreadth;
}

int32_t COxbelSlider::defaultLength(int32_t style, int32_t size, int32_t positions)
{
    // The middle of the thumb makes one step fewer than there are positions. None at all count as
    // one, which leaves room for just the thumb.
    return std::max(positions - 1, 0) + thumbWidth(style, size);
}

const COxbelSlider::Geometry& COxbelSlider::getGeometry() const
{
    return Geometry::of(m_look.style, getControlSize());
}

// The two sizes differ only in their limits: for 0 to 255, a standard thumb of 13 gives at least
// 100 + 13 = 113 pixels, and 200 + 13 = 213 preferred.
CPoint COxbelSlider::getSizeFor(int32_t fewest, int32_t most) const
{
    const int32_t positions = countPositions(getValues(), fewest, most);
    return getAxis().size(
        defaultLength(m_look.style, getControlSize(), positions), getGeometry().thumbBreadth);
}

CPoint COxbelSlider::getMinimumSize() const
{
    return getSizeFor(1, 101);
}

CPoint COxbelSlider::getPreferredSize() const
{
    return getSizeFor(51, 201);
}

// Counts from the top or left when pointsRightOrDown(), else from the opposite edge, where from
// and to change places: with a height of 12, 3 to 7 becomes 5 to 9.
CRect COxbelSlider::acrossFromThumb(const CRect& rect, int32_t from, int32_t to) const
{
    const Axis across { isHorizontal() };
    const Stretch track = getGeometry().trackAcross;
    // A centred track moves the edge inwards, and thumb, fill and mark go with it. With a height
    // of 30 and a track from 3 to 7 that is 10 pixels, so the track lies at 13 to 17. Where there
    // is no room the edge stays.
    const int32_t edge =
        m_look.isCentered ? std::max((across.length(rect) - track.from - track.to) / 2, 0) : 0;
    if (pointsRightOrDown())
        return across.cut(rect, across.start(rect) + edge + from, across.start(rect) + edge + to);
    return across.cut(rect, across.end(rect) - edge - to, across.end(rect) - edge - from);
}

CRect COxbelSlider::along(int32_t inset, int32_t from, int32_t to) const
{
    const CRect bounds = getBounds();
    const Axis axis = getAxis();
    return acrossFromThumb(axis.cut(bounds, axis.start(bounds) + inset, axis.end(bounds) - inset), from, to);
}

CRect COxbelSlider::around(int32_t position, int32_t before, int32_t after, int32_t from, int32_t to) const
{
    return acrossFromThumb(getAxis().cut(getBounds(), position - before, position + after), from, to);
}

// Both ends are places for the middle of the thumb, hence the - 1: 113 pixels from 0 with an inset
// of 6 give 6 to 106, which is 101 places. A slider that is too short keeps the single place
// start.
CCustomSlider::Track COxbelSlider::getTrackRange() const
{
    const CRect bounds = getBounds();
    const int32_t inset = getGeometry().rangeInset;
    const int32_t start = getAxis().start(bounds) + inset;
    return { start, std::max(getAxis().end(bounds) - inset - 1, start) };
}

CRegion COxbelSlider::getTrackRegion() const
{
    const Geometry& geometry = getGeometry();
    return CRegion(along(geometry.trackInset, geometry.trackAcross.from, geometry.trackAcross.to));
}

CRegion COxbelSlider::getThumbRegion(int32_t position) const
{
    const Geometry& geometry = getGeometry();
    return CRegion(around(position, geometry.thumbAlong.from, geometry.thumbAlong.to,
        geometry.thumbAcross.from, geometry.thumbAcross.to));
}

CRect COxbelSlider::getFillRect() const
{
    const Geometry& geometry = getGeometry();
    return along(geometry.fillInset, geometry.fillAcross.from, geometry.fillAcross.to);
}

CRect COxbelSlider::getTickRect(int32_t position) const
{
    return around(position, 0, 1, 0, getGeometry().thumbBreadth);
}

// The empty rectangle of the other styles makes drawThumb() leave the notch out. Otherwise it is
// three pixels long, with position in the middle.
CRect COxbelSlider::getNotchRect(int32_t position) const
{
    return m_look.style == kSlider_Block ? around(position, 1, 2, 4, 14) : CRect();
}

// Also beside the track, where the thumb passes.
bool COxbelSlider::pressAreaContains(const CPointerEvent& event) const
{
    // Two pixels more than the breadth of the thumb, over the whole length. CSliderTracker begins
    // to track only once the mouse is in here.
    const CRect area = along(0, 0, getGeometry().thumbBreadth + 2);
    return containsPoint(intersectRects(area, getBounds()), event.position.floorToPoint());
}

void COxbelSlider::setFill(TrackFill fill, Paint paint)
{
    // This replaces the painter too, so one from setFillHook() is gone unless fill brings its own.
    m_fill = std::move(fill);
    invalidateFill(paint);
}

void COxbelSlider::setFillHook(TrackFill::Painter painter, Paint paint)
{
    // The kind stays as it is, and colorAt() asks the painter only for kSliderFill_Custom.
    m_fill.painter = std::move(painter);
    invalidateFill(paint);
}

void COxbelSlider::invalidateFill(Paint paint)
{
    // drawFill() compares only the size of the strip and would go on showing the old colours. The
    // strip goes first, as the redraw may happen at once.
    m_strip.reset();
    redrawSelf(paint);
}

void COxbelSlider::setTicks(int32_t count, CNumber location, Paint paint)
{
    // draw() only asks whether this is kTicks_None, and shows one mark whatever the count.
    m_look.ticks = count;
    m_look.tickLocation = location;
    redrawSelf(paint);
}

void COxbelSlider::draw(const CPaintRecord& record)
{
    const auto shows = [&](const CRegion& part) { return !intersection(record.region, part).isEmpty(); };
    drawBackground(record);
    const CBrush background = getBackgroundBrush().brush;
    CWidgetSkin skin(record.port, record.region.getBounds(), &background);

    const CRegion track = getTrackRegion();
    if (shows(track) && m_fill.kind != kSliderFill_None) {
        drawTrack({ record.port, track });
    } else if (shows(track)) {
        constexpr int32_t kThickness = 3;
        const Axis across { isHorizontal() };
        const CRect box = track.getBounds();
        // A track from 3 to 7 has its middle at 5 and is painted from 4 to 7.
        const int32_t middle = (across.start(box) + across.end(box)) / 2;
        skin.paintSliderTrack(across.cut(box, middle - 1, middle - 1 + kThickness));
    }

    const CNumber location = m_look.tickLocation;
    // A mark outside the range has no place on the track. It is painted before the thumb, which
    // can cover it.
    if (m_look.ticks != kTicks_None && isEnabled() && isReachable() && location >= getMinimum()
        && location <= getMaximum())
        record.port.fillRect(
            getTickRect(valueToPosition(location)), CDrawTools::instance(true)->getBrush(kBrush_Shadow));

    if (const CRegion thumb = getThumbRegion(getThumbPosition()); shows(thumb))
        // Large thumbs reach a little beyond the edge.
        skin.paintSliderThumb(intersectRects(thumb.getBounds(), getBounds()),
            isVertical()              ? ThumbTip::Left
                : pointsRightOrDown() ? ThumbTip::Down
                                      : ThumbTip::Up,
            { .isEnabled = isEnabled() && isReachable(), .isFocused = isActive() && isTarget() });
}

// With a picture, for sliders that are drawn part by part.
void COxbelSlider::drawThumb(const CPaintRecord& record, int32_t position)
{
    const Geometry& geometry = getGeometry();
    // The flags count as 0 or 1: a vertical slider that points right takes picture 2 + 1 = 3.
    const PictureKind kind = geometry.pictures[2 * isVertical() + pointsRightOrDown()];
    const uint32_t bits = getDrawState().bits;
    const CRect rect = around(position, geometry.pictureAlong.from, geometry.pictureAlong.to,
        geometry.pictureAcross.from, geometry.pictureAcross.to);
    record.port.drawPictureImage(
        CDrawTools::instance(true)->getPicture(kind).getImageFor({ .isEnabled = isEnabled(),
            .isActive = isReachable(),
            .isPressed = (bits & kPressed) != 0,
            .isRollover = (bits & kRollover) != 0 }),
        rect);
    const CRect notch = getNotchRect(position);
    if (m_fill.kind == kSliderFill_None || isEmptyRect(notch))
        return;
    const auto [start, end] = getTrackRange();
    // The share of the way is the one that drawFill() uses, so the notch matches the track beside
    // it: with places from 4 to 104, place 29 gives 0.25. A single place would divide by zero and
    // takes 0.
    const double part = end > start ? static_cast<double>(position - start) / (end - start) : 0;
    record.port.fillRect(notch, CBrush(m_fill.colorAt(part)));
}

void COxbelSlider::drawTrack(const CPaintRecord& record)
{
    const Geometry& geometry = getGeometry();
    const Axis axis = getAxis();
    const CRect bounds = getBounds();
    const CRect track = getTrackRegion().getBounds();
    const Stretch ends = geometry.grooveEnd;
    // Four cuts bound three pieces, and the middle one takes the length that is left: 113 pixels
    // from 0 with ends of { 4, 6 } give 4, 6, 107 and 109.
    const int32_t places[] { axis.start(bounds) + ends.from, axis.start(bounds) + ends.to,
        axis.end(bounds) - ends.to, axis.end(bounds) - ends.from };
    const uint32_t firstImage = geometry.groove + 3 * isVertical();
    for (uint32_t part = 0; part < 3; ++part)
        record.port.drawPictureImage(
            CDrawTools::instance(true)->getImagePair(static_cast<ImagePairKind>(firstImage + part)),
            axis.cut(track, places[part], places[part + 1]));
    const CRect fill = getFillRect();
    // A slider that is disabled or not reachable keeps its groove and loses only the colours.
    if (m_fill.kind != kSliderFill_None && !isEmptyRect(fill) && isEnabled() && isReachable())
        drawFill(record, fill);
}

void COxbelSlider::drawFill(const CPaintRecord& record, const CRect& rect)
{
    const Axis axis = getAxis();
    const int32_t length = axis.length(rect);
    // One pixel across is enough, since the colours change only along the slider; drawing
    // stretches it over the breadth of rect.
    const CPoint size = axis.size(length, 1);
    if (!m_strip || m_strip->getSize() != size) {
        auto strip = std::make_unique<CMemoryPixmap>(8, size.x, size.y, 3);
        const CPixBuffer pixels = strip->lock();
        for (int32_t place = 0; place < length; ++place) {
            // With length - 1 the last place gets exactly 1: of 101 places, place 25 gets 0.25.
            const CColor color = m_fill.colorAt(length > 1 ? static_cast<double>(place) / (length - 1) : 0);
            const CPoint point = axis.size(place, 0);
            pixels.getRow(0, point.y)[point.x] = color.red();
            pixels.getRow(1, point.y)[point.x] = color.green();
            pixels.getRow(2, point.y)[point.x] = color.blue();
        }
        m_strip = std::move(strip);
    }
    record.port.drawPixmap(*m_strip, m_strip->getBounds(), rect);
}

}
