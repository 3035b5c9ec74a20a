/*
 * Turns the images of scripts into pictures of the framework, from a named resource, from files or
 * from PNG data. For files, validateImage looks for finer and dark variants and notes which kinds
 * there are, and loadStateImage later loads by these notes. The picture itself is made when it is
 * first asked for and kept until cleanup.
 */
#include "toolkit_backend/graphics/zalmo_image.h"

#include "framework/core/errors/exception.h"
#include "framework/core/memory/block.h"
#include "framework/core/memory/block_container.h"
#include "framework/drawing/png_decoder.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/platform/files/directory.h"
#include "framework/platform/files/file.h"
#include "framework/platform/files/file_container.h"
#include "toolkit/runtime_error.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/resource_names.h"
#include "toolkit_backend/vantix_for_zalmo.h"

namespace Vantix {

using namespace Zalmo;

ZalmoUIImage::ZalmoUIImage(const BasicArray& values)
    : TMemoryHolder(values)
{
    // Each state that has a source is finalized here, once the base classes are complete; in their
    // constructors virtual calls would not yet reach this class.
    for (std::size_t state = 0; state < kNumberOfImageStates; ++state)
        if (getImageSource(state) != kImageSourceNone)
            finalize(state);
}

// For callers that cannot do without a picture: where findPicture gives null, this throws.
const CPicture& ZalmoUIImage::pictureOf(const UIImage& image)
{
    const CPicture* picture = findPicture(image);
    if (!picture)
        throw RuntimeError(VxCore::kInternalError, image.getClassName());
    return *picture;
}

const CPicture* ZalmoUIImage::findPicture(const UIImage& image)
{
    const auto* own = dynamic_cast<const ZalmoUIImage*>(&image);
    return own ? own->getFrameworkPicture() : nullptr;
}

const CPicture* ZalmoUIImage::getFrameworkPicture() const
{
    // When no picture can be made the member stays empty, so the next call tries again.
    if (!m_picture) {
        m_picture = makePicture();
        VxCore::heldMemoryChanged(*this);
    }
    return m_picture ? &*m_picture : nullptr;
}

std::size_t ZalmoUIImage::getHeldMemory() const
{
    // The normal image and the paler one.
    constexpr std::size_t kBytesOfPixel = 8;
    // Does not make the picture, so before that it counts as 0 bytes. One of 16 by 16 counts as
    // 2048.
    const CPoint size = m_picture ? m_picture->getSize() : CPoint();
    return static_cast<std::size_t>(size.x * size.y) * kBytesOfPixel;
}

Size ZalmoUIImage::getImageSize(std::size_t) const
{
    // Asking for the size makes the picture if need be. The size is the same for all states, and
    // 0, 0 without a picture.
    const CPicture* picture = getFrameworkPicture();
    const CPoint size = picture ? picture->getSize() : CPoint();
    return { size.x, size.y };
}

void ZalmoUIImage::cleanup()
{
    m_picture.reset();
    UIImage::cleanup();
}

// Files.

namespace {

struct ImageFile
{
    CFile file;
    bool isFine = false;
    bool isDark = false;
};

// The best of a file's variants, or the file itself; empty without one.
ImageFile findImageFile(const String& path, bool wantsFine, bool wantsDark)
{
    constexpr struct
    {
        const char* mark;
        bool isFine;
        bool isDark;
    } kVariants[] = { { "@2X@Dark.", true, true }, { "@2X.", true, false }, { "@Dark.", false, true } };

    CFile file;
    if (!file.resolvePath(toFrameworkString(path)))
        return {};
    for (const auto& [mark, isFine, isDark] : kVariants) {
        const CStr name = file.getBaseName() + mark + file.getExtension();
        // On bools <= means "only if wanted": a variant drops out when it is fine or dark and that
        // was not asked for. With only dark wanted, just the last one is tried.
        const bool isWanted = isFine <= wantsFine && isDark <= wantsDark;
        if (CFile variant; isWanted && variant.resolvePath(file.getParent().childPath(name)))
            return { variant, isFine, isDark };
    }
    return { file };
}

}

UIImageFormat ZalmoUIImage::validateImage(std::size_t state)
{
    constexpr double kFineScale = 1.5;
    try {
        const ImageFile found =
            findImageFile(getPathname(state), getInterfaceScale() >= kFineScale, isInterfaceDark());
        // The flags gather over all states: one state with a fine file makes loadStateImage look
        // for fine files for every state, and those without one fall back to what they have.
        m_hasFineFile |= found.isFine;
        m_hasDarkFile |= found.isDark;
        CFileContainer container(found.file, OpenMode::Read);
        return CPNGDecoder::isPNG(container) ? kImageFormatPNG : kImageFormatNone;
    } catch (const CException&) {
        // What cannot be read is no picture.
        return kImageFormatNone;
    }
}

CPictureImage ZalmoUIImage::loadStateImage(std::size_t state) const
{
    const ImageFile found = findImageFile(getPathname(state), m_hasFineFile, m_hasDarkFile);
    CPictureImage image(found.file, found.isFine ? Resolution::High : Resolution::Standard);
    // A missing file gives an empty image, which the caller may replace; a file that exists but
    // yields no image is an error.
    if (image.isEmpty() && found.file.exists())
        throw RuntimeError(kInvalidImage);
    return image;
}

// The picture.

namespace {

// One sees that a button is disabled, also when the script has no image for that.
CPictureImage paler(CPictureImage image)
{
    constexpr double kOpacity = 0.4;
    image.setOpacity(kOpacity);
    return image;
}

}

// Empty when the resource service is gone or the data is not PNG. Broken files and data throw
// instead.
std::optional<CPicture> ZalmoUIImage::makePicture() const
{
    if (getImageSource(0) == kImageSourceResource) {
        // Scripts may still have the image when the toolkit has ended.
        const VantixForZalmo* toolkit = VantixForZalmo::instance();
        const ZalmoResourceNameService* names = toolkit ? toolkit->getResourceNameService() : nullptr;
        return names ? names->getPicture(getName(0)) : std::nullopt;
    }
    if (getImageSource(0) == kImageSourceFile) {
        // Other states without an image of their own look like the normal one.
        const CPictureImage normal = loadStateImage(0);
        // With a file for state 0 alone, the first four places show the normal image and the last
        // two the paler one. State 1 is used in both groups, so its substitute differs: normal in
        // the fourth place, paler in the last two.
        const auto stateImage = [this](std::size_t state, const CPictureImage& otherwise) {
            const CPictureImage image = loadStateImage(state);
            return image.isEmpty() ? otherwise : image;
        };
        const CPictureImage disabled = stateImage(1, paler(normal));
        return CPicture({ normal, stateImage(2, normal), stateImage(3, normal), stateImage(1, normal),
            disabled, disabled });
    }
    if (getImageFormat(0) != kImageFormatPNG)
        return {};

    const std::string data = getRawImageData(0);
    CMemoryBlock block;
    block.setData(data.data(), 0, data.size());
    CBlockContainer container(&block);
    try {
        const CPictureImage image(CPNGDecoder().decodeFrom(container), nullptr);
        const CPictureImage disabled = paler(image);
        // Raw data is read for state 0 only, so the first four places share one image.
        return CPicture({ image, image, image, image, disabled, disabled });
    } catch (const CException&) {
        // Scripts get an error of the toolkit instead of the framework's exception.
        throw RuntimeError(kInvalidImage);
    }
}

}
