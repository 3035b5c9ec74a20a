/*
 * Provides pictures with known pixels for tests. It builds tiny PNG files in memory, registers
 * them as the resources of a module, and makes that module the current one while a test runs. Each
 * image has its own grey, so the grey read back tells which resource was chosen. A process with a
 * settable theme lets tests switch between light and dark.
 */
#pragma once

#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/drawing/picture.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "resources/artwork.h"
#include "standins/windows/module_registration.h"
#include "tests/framework/platform/files/file_fixture.h"
#include <zlib.h>

namespace Zalmo {

inline void appendChunk(std::string& file, const std::string& typeAndData)
{
    // The length counts the data without the four letters of the type. Only its lowest byte is
    // written, so the data must stay below 256 bytes.
    const auto size = static_cast<char>(typeAndData.size() - 4);
    file += std::string { 0, 0, 0, size } + typeAndData + std::string(4, '\0');
}

// One pixel of grey, half transparent. The checksums are not read.
inline std::string makePng(uint8_t gray)
{
    // The leading 0 is the filter type that begins each PNG row; grey and alpha follow.
    const Bytef row[] = { 0, gray, 128 };
    std::string packed(compressBound(sizeof row), '\0');
    // Goes in as the room available and comes back as the bytes used, hence the substr below.
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, row, sizeof row);
    std::string file = "\x89PNG\r\n\x1A\n";
    // The length is given because the text contains zero bytes: 4 letters and 13 bytes of header.
    appendChunk(file, std::string("IHDR\0\0\0\1\0\0\0\1\x8\x4\0\0\0", 17));
    appendChunk(file, "IDAT" + packed.substr(0, size));
    appendChunk(file, "IEND");
    return file;
}

class ThemeProcess : public CProcess
{
public:
    int32_t getUIBrightness() override { return theme; }

    int32_t theme = 0;
};

// A module with images whose grey tells them apart. The icon index, which the process reads once, has images
// of its own.
class Pictures : public FileTest
{
protected:
    Pictures() { setModuleHandles(m_registration.module()); }
    // Runs before the members die, so the module is still registered when the old handles return.
    ~Pictures() override { setModuleHandles(m_before); }

    // Grey and alpha of the six states.
    static std::vector<std::pair<int, int>> pixelsOf(
        const CPicture& picture, Resolution resolution = Resolution::Standard)
    {
        std::vector<std::pair<int, int>> pixels;
        for (int state = 0; state < 6; ++state) {
            const CPictureImage& image = picture.getStateImage(PictureState(state));
            // States without a pixmap are left out, so a picture without images gives an empty
            // list.
            if (CMemoryPixmap* pixmap = image.getPixmap(resolution))
                pixels.emplace_back(*pixmap->lockTile({ 0, 0, 0 }), *pixmap->lockTile({ 0, 0, 1 }));
        }
        return pixels;
    }

    static constexpr std::pair kNormal { 10, 128 };
    // 0.4 of the alpha: 128 * 0.4 = 51.2, cut to 51.
    static constexpr std::pair kPale { 10, 51 };
    ThemeProcess process;

private:
    static std::span<const ModuleResource> resources()
    {
        // The resources only point into these strings, so the list is static and filled completely
        // before the first span is taken.
        static std::vector<std::string> files;
        static const std::vector<ModuleResource> all = [] {
            // File n has the grey 10 * n.
            for (uint8_t gray = 0; gray < 100; gray += 10)
                files.push_back(makePng(gray));
            const auto bytes = [](std::size_t file) { return std::as_bytes(std::span(files[file])); };
            const auto artwork = artworkResources();
            std::vector<ModuleResource> list(artwork.begin(), artwork.end());
            list.insert(list.end(),
                { { "PICn", 1, bytes(1) }, { "PICn", 2, bytes(1) }, { "PIND", 2, bytes(2) },
                    { "PICp", 2, bytes(3) }, { "PICr", 2, bytes(4) }, { "PICd", 2, bytes(5) },
                    { "PICn", 0, bytes(1), "Named" }, { "PICr", 0, bytes(4), "Named" },
                    { "HICn", 1, bytes(6) }, { "PICn", 3, bytes(0).first(30) } });
            return list;
        }();
        return all;
    }

    // Read before the constructor's body replaces the handles.
    const HINSTANCE m_before = getInstanceHandle();
    const ModuleRegistration m_registration { this, resources() };
};

}
