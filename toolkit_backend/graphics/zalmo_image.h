#pragma once

#include "exposure/memory_holder.h"
#include "framework/drawing/picture.h"
#include "toolkit/graphics/ui_image.h"
#include <optional>

namespace Vantix {

// An image of scripts as a picture of the framework. Widgets show it so:
//
//     void ZalmoSwitchWidget::setImage(const UIImage& image)
//     {
//         control().setPicture(ZalmoUIImage::pictureOf(image), Paint::Now);
//     }
class ZalmoUIImage : public Plexa::TMemoryHolder<UIImage>
{
public:
    // Files are PNG files. Beside "icon.png" there may be "icon@2X.png" for fine screens, and
    // "icon@2X@Dark.png" and "icon@Dark.png" for dark themes.
    explicit ZalmoUIImage(const BasicArray& values);

    // Error -33 when there is nothing to show, as for a JPEG; 509 when the data is damaged.
    static const Zalmo::CPicture& pictureOf(const UIImage& image);
    // The same, but null when there is nothing to show.
    static const Zalmo::CPicture* findPicture(const UIImage& image);
    const Zalmo::CPicture* getFrameworkPicture() const;
    std::size_t getHeldMemory() const override;
    // Of the first state; 0 x 0 without a picture.
    Size getImageSize(std::size_t state) const override;

protected:
    UIImageFormat validateImage(std::size_t state) override;
    void cleanup() override;

private:
    Zalmo::CPictureImage loadStateImage(std::size_t state) const;
    std::optional<Zalmo::CPicture> makePicture() const;

    // Whether there were files for these when the image was made.
    bool m_hasFineFile = false;
    bool m_hasDarkFile = false;
    mutable std::optional<Zalmo::CPicture> m_picture;
};

}
