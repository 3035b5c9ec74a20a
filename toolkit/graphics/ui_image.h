#pragma once

#include "toolkit/graphics/graphics_object.h"
#include "toolkit/layout/units.h"
#include <array>

namespace Vantix {

class VantixBase;

enum UIImageSource {
    kImageSourceNone,
    kImageSourceResource,
    kImageSourceFile,
    kImageSourceData,
    kImageSourceHostObject,
};
enum UIImageFormat {
    kImageFormatNone,
    kImageFormatResource,
    kImageFormatPNG,
    kImageFormatJPEG,
    kImageFormatGIF,
    kImageFormatPICT,
    kImageFormatBMP,
};

// A picture of up to four states, each from a source of its own. What the states are for is up to the
// elements that show it; scripts see the first. The back end makes the native picture.
class UIImage : public NativeObject<UIImage>
{
public:
    static constexpr uint32_t kInterfaceID = 'Uimg';
    static constexpr std::size_t kNumberOfImageStates = 4;

    // The name of the first state.
    void toString(String& text) override;

    // In pixels.
    virtual Size getImageSize(std::size_t state) const = 0;
    UIImageSource getImageSource(std::size_t state) const { return m_states.at(state).source; }
    UIImageFormat getImageFormat(std::size_t state) const { return m_states.at(state).format; }
    void setImageFormat(std::size_t state, UIImageFormat format) { m_states.at(state).format = format; }
    bool isDefined(std::size_t state) const { return getImageFormat(state) != kImageFormatNone; }
    // Null for other sources.
    const VxCore::FileSpec* getImageFileSpec(std::size_t state) const;
    const String& getName(std::size_t state) const { return m_states.at(state).name; }
    // Empty without a file.
    String getPathname(std::size_t state) const;
    LiveObject* getHostObject(std::size_t state) const { return m_states.at(state).hostObject.get(); }
    // "PNG"; empty until it is known.
    String getImageFormatName(std::size_t state) const;
    // What the file holds, or the data that a script gave. Empty for other sources.
    std::string getRawImageData(std::size_t state) const;

protected:
    UIImage();
    // A value for each state: the contents of a picture as binary text, the name of a resource, a path, a
    // file, or an object of the host.
    explicit UIImage(const BasicArray& values);
    UIImage(const UIImage& image);

    // Sees to it that the format is known. Error 509 for what is no picture.
    void finalize(std::size_t state);
    // The format that a file has after all. A back end may know more of them.
    virtual UIImageFormat validateImage(std::size_t state);
    static bool testForPNG(const String& data);
    static bool testForJPEG(const String& data);
    void cleanup() override;

private:
    struct State
    {
        UIImageSource source = kImageSourceNone;
        UIImageFormat format = kImageFormatNone;
        String name = {};
        VxCore::FileSpec file = {};
        // One character for each byte.
        String data = {};
        Ref<LiveObject> hostObject = {};
    };
    static State makeState(const Variant& value);
    static State makeState(const String& text);

    std::array<State, kNumberOfImageStates> m_states;
};

// Gives the toolkit object "newImage".
void registerImageProperties(VantixBase& toolkit);

}
