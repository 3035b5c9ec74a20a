#pragma once

#include "framework/core/values/point.h"
#include "framework/core/values/rect.h"
#include <array>
#include <cstdint>
#include <memory>

namespace Zalmo {

class CFile;
class CMemoryPixmap;
class CStr;

enum class Resolution : uint8_t { Standard, High };

// One image of the interface in two resolutions, either of which may be missing. Sizes and the hot spot are
// those of the standard one; the other one has twice as many pixels along each side. Copies share their
// pixels until one of them changes.
class CPictureImage
{
public:
    CPictureImage() = default;
    CPictureImage(std::unique_ptr<CMemoryPixmap> standard, std::unique_ptr<CMemoryPixmap> high);
    // From the plug-in's images, the icon index first; empty when there is no such image. The type is one of
    // the codes for images at either resolution. A damaged image throws.
    explicit CPictureImage(uint16_t resourceId, const char* type = "PNGf");
    explicit CPictureImage(const CStr& resourceName, const char* type = "PNGf");
    // Empty when there is no such file or it is no picture.
    explicit CPictureImage(const CFile& file, Resolution resolution = Resolution::Standard);

    // At high resolution the standard pixmap will do when there is no other; null when there is none.
    CMemoryPixmap* getPixmap(Resolution resolution) const;
    // Of whichever resolution there is.
    bool isEmpty() const { return !m_standard && !m_high; }
    CPoint getSize() const;
    CRect getBounds() const;
    CPoint getHotSpot() const { return m_hotSpot; }

    // Does nothing to an image without alpha.
    void setOpacity(double factor);
    void setBrightness(double factor);

private:
    template <class Key> void load(const Key& key, const char* type);
    template <class Change> void changePixels(Change change);

    std::shared_ptr<CMemoryPixmap> m_standard;
    std::shared_ptr<CMemoryPixmap> m_high;
    CPoint m_hotSpot;
};

// Also the order in which a picture keeps its images.
enum class PictureState : uint8_t { Normal, Pressed, Rollover, Inactive, Disabled, DisabledInactive };

struct InterfaceState
{
    bool isEnabled = true;
    bool isActive = true;
    bool isPressed = false;
    bool isRollover = false;
};
PictureState pictureStateIndex(InterfaceState state);

// In the two dark themes some pictures have images of their own.
bool isInterfaceDark();

// What an icon or a button face looks like in each state of the interface.
class CPicture
{
public:
    using States = std::array<CPictureImage, 6>;

    CPicture() = default;
    explicit CPicture(States states)
        : m_states(std::move(states))
    {
    }
    // States without an image of their own look like another one, and inactive ones are paler.
    explicit CPicture(uint16_t resourceId);
    explicit CPicture(const CStr& resourceName);
    explicit CPicture(const CFile& file, Resolution resolution = Resolution::Standard);

    const CPictureImage& getStateImage(PictureState state) const
    {
        return m_states[static_cast<std::size_t>(state)];
    }
    const CPictureImage& getNormalImage() const { return getStateImage(PictureState::Normal); }
    const CPictureImage& getImageFor(InterfaceState state) const
    {
        return getStateImage(pictureStateIndex(state));
    }
    CPoint getSize() const { return getNormalImage().getSize(); }
    CRect getBounds() const { return getNormalImage().getBounds(); }

private:
    template <class Key> void load(const Key& key);
    CPictureImage& at(PictureState state) { return m_states[static_cast<std::size_t>(state)]; }
    void deriveMissingStates();

    States m_states;
};

}
