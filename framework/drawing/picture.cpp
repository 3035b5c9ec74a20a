/*
 * Loads interface pictures from PNG resources or files and fills in the states that have no image.
 * A CPictureImage looks for its two pixmaps under a standard and a high resolution type, and a
 * CPicture keeps one such image per state. Its loading constructors read what there is and then
 * call deriveMissingStates, which copies images from other states. Since copies share pixmaps,
 * setOpacity and setBrightness both go through changePixels, which separates them before writing.
 */
#include "framework/drawing/picture.h"

#include "framework/core/memory/block_container.h"
#include "framework/core/process/process.h"
#include "framework/core/values/numbers.h"
#include "framework/drawing/png_decoder.h"
#include "framework/pixmaps/blend_table.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/pixmaps/sample_kernels.h"
#include "framework/platform/files/file.h"
#include "framework/platform/files/file_container.h"
#include "framework/platform/resources/resource_conversion_thunk.h"
#include "framework/platform/resources/resource_data_provider.h"
#include "framework/platform/resources/resource_loader.h"

namespace Zalmo {

namespace {

constexpr double kInactiveOpacity = 0.4;

// Images are known by a number or by a name.
bool readImage(CMemoryBlock& block, const char* type, uint16_t id)
{
    return CResourceLoader().load(block, type, id);
}
bool readImage(CMemoryBlock& block, const char* type, const CStr& name)
{
    // An empty name finds nothing, without asking the loader.
    return !name.isEmpty() && CResourceLoader().loadByName(block, type, name);
}
std::optional<CPoint> findHotSpot(const char* type, uint16_t id)
{
    return CResourceDataProvider::instance().getHotSpotFor(type, id);
}
std::optional<CPoint> findHotSpot(const char* type, const CStr& name)
{
    return CResourceDataProvider::instance().getHotSpotForName(type, name);
}

template <class Key> std::unique_ptr<CMemoryPixmap> loadPngResource(const char* type, const Key& key)
{
    CMemoryBlock file;
    if (!readImage(file, type, key))
        return nullptr;
    CBlockContainer container(&file);
    return CPNGDecoder().decodeFrom(container);
}

bool hasAlpha(const CPixmap& pixmap)
{
    // Grey with alpha has 2 planes and RGB with alpha has 4, while 1 and 3 planes have none.
    // Callers take the last plane to be the alpha.
    return pixmap.getPlaneCount() % 2 == 0;
}

int32_t halved(int32_t length)
{
    return length / 2;
}

}

CPictureImage::CPictureImage(std::unique_ptr<CMemoryPixmap> standard, std::unique_ptr<CMemoryPixmap> high)
    : m_standard(std::move(standard))
    , m_high(std::move(high))
{
}

CPictureImage::CPictureImage(uint16_t resourceId, const char* type)
{
    load(resourceId, type);
}

CPictureImage::CPictureImage(const CStr& resourceName, const char* type)
{
    load(resourceName, type);
}

CPictureImage::CPictureImage(const CFile& file, Resolution resolution)
{
    std::shared_ptr<CMemoryPixmap>& slot = resolution == Resolution::High ? m_high : m_standard;
    try {
        CFileContainer container(file, OpenMode::Read);
        // When opening or decoding throws, nothing is assigned and the slot stays null, so the
        // image is empty.
        slot = CPNGDecoder().decodeFrom(container);
    } catch (...) {
        // There is no way to go on with a file that is no picture but to show none.
    }
}

template <class Key> void CPictureImage::load(const Key& key, const char* type)
{
    // The caller may pass the type of either resolution. Going back to the standard one first lets
    // the hot spot and both pixmaps be looked up the same way.
    if (const char* standardType = ResourceConversionThunk::toStandardType(type))
        type = standardType;
    m_standard = loadPngResource(type, key);
    m_hotSpot = findHotSpot(type, key).value_or(CPoint());
    if (const char* highType = ResourceConversionThunk::toHighResolutionType(type))
        m_high = loadPngResource(highType, key);
}

CMemoryPixmap* CPictureImage::getPixmap(Resolution resolution) const
{
    // The fallback goes one way only: asking for Standard gives null even if there is a high
    // resolution pixmap. CPicture relies on this to tell which states are missing.
    return (resolution == Resolution::High && m_high ? m_high : m_standard).get();
}

CPoint CPictureImage::getSize() const
{
    if (m_standard)
        return m_standard->getSize();
    // An odd number of pixels is rounded down, so 33 becomes 16.
    return m_high ? CPoint(halved(m_high->getWidth()), halved(m_high->getHeight())) : CPoint();
}

CRect CPictureImage::getBounds() const
{
    if (m_standard)
        return m_standard->getBounds();
    const CRect bounds = m_high ? m_high->getBounds() : CRect();
    return { halved(bounds.left), halved(bounds.top), halved(bounds.right), halved(bounds.bottom) };
}

template <class Change> void CPictureImage::changePixels(Change change)
{
    for (std::shared_ptr<CMemoryPixmap>* pixmap : { &m_standard, &m_high }) {
        if (!*pixmap)
            continue;
        // Another image may hold the same pixels. The copy replaces only this image's pointer, and
        // a sole owner is changed in place.
        if (pixmap->use_count() > 1)
            *pixmap = std::make_shared<CMemoryPixmap>(**pixmap);
        change(**pixmap);
    }
}

void CPictureImage::setOpacity(double factor)
{
    // A factor of 0.4 gives row 102 of the blend table; factors outside 0 to 1 end at row 0 or
    // 255.
    const double scale = clampDouble(roundToNearest(factor * 255), 0, 255);
    changePixels([row = static_cast<uint8_t>(scale)](CMemoryPixmap& pixmap) {
        if (hasAlpha(pixmap))
            applyTableRow8(
                pixmap.lock({ pixmap.getPlaneCount() - 1, 1 }), CBlendTable::instance()->data(), row);
    });
}

void CPictureImage::setBrightness(double factor)
{
    std::array<uint8_t, 256> table;
    // Adding a half rounds, and clamping keeps bright values from wrapping: at a factor of 1.5,
    // 101 becomes 152 and 200 becomes 255.
    for (std::size_t value = 0; value < table.size(); ++value)
        table[value] = static_cast<uint8_t>(clampDouble(value * factor + 0.5, 0, 255));
    changePixels([&table](CMemoryPixmap& pixmap) {
        // hasAlpha counts as 1 in the subtraction, so of 4 planes the first 3 are changed and the
        // alpha stays as it was.
        applyTable8(pixmap.lock({ 0, pixmap.getPlaneCount() - hasAlpha(pixmap) }), table.data());
    });
}

// The order of the tests sets the precedence: disabled wins over everything else, inactive over
// pressed, and pressed over rollover.
PictureState pictureStateIndex(InterfaceState state)
{
    if (!state.isEnabled)
        return state.isActive ? PictureState::Disabled : PictureState::DisabledInactive;
    if (!state.isActive)
        return PictureState::Inactive;
    if (state.isPressed)
        return PictureState::Pressed;
    return state.isRollover ? PictureState::Rollover : PictureState::Normal;
}

bool isInterfaceDark()
{
    CProcess* process = CProcess::getCurrent();
    // What lies above the dark themes is the system's classic look.
    const int32_t theme = process ? process->getUIBrightness() : 0;
    return theme == 2 || theme == 3;
}

CPicture::CPicture(uint16_t resourceId)
{
    load(resourceId);
    // Has to come before deriveMissingStates, which puts the normal image here when this one is
    // missing.
    at(PictureState::Rollover) = CPictureImage(resourceId, "PICr");
    deriveMissingStates();
}

CPicture::CPicture(const CStr& resourceName)
{
    load(resourceName);
    deriveMissingStates();
}

CPicture::CPicture(const CFile& file, Resolution resolution)
{
    at(PictureState::Normal) = CPictureImage(file, resolution);
    deriveMissingStates();
}

template <class Key> void CPicture::load(const Key& key)
{
    CPictureImage& normal = at(PictureState::Normal);
    // The theme is read only while loading, so a picture keeps the images chosen then. Without a
    // standard pixmap for the dark themes the ordinary image is used.
    if (isInterfaceDark())
        normal = CPictureImage(key, "PIND");
    if (!normal.getPixmap(Resolution::Standard))
        normal = CPictureImage(key, "PICn");
    at(PictureState::Pressed) = CPictureImage(key, "PICp");
    at(PictureState::Inactive) = CPictureImage(key, "PICi");
    at(PictureState::Disabled) = CPictureImage(key, "PICd");
    at(PictureState::DisabledInactive) = CPictureImage(key, "PICx");
}

void CPicture::deriveMissingStates()
{
    const auto derive = [this](PictureState state, PictureState source) {
        // An image with nothing but a high resolution pixmap counts as missing too and is
        // replaced.
        const bool isMissing = !at(state).getPixmap(Resolution::Standard);
        if (isMissing)
            at(state) = at(source);
        return isMissing;
    };
    derive(PictureState::Pressed, PictureState::Normal);
    derive(PictureState::Rollover, PictureState::Normal);
    // Only a borrowed image is made paler; an inactive image of its own is left alone. The normal
    // image keeps its alpha because setOpacity first gives this one pixels of its own.
    if (derive(PictureState::Inactive, PictureState::Normal))
        at(PictureState::Inactive).setOpacity(kInactiveOpacity);
    // The inactive image must be settled before this line, and the disabled one before the next.
    // With nothing but a normal image, both disabled states thus end up as pale as the inactive
    // one.
    derive(PictureState::Disabled, PictureState::Inactive);
    derive(PictureState::DisabledInactive, PictureState::Disabled);
}

}
