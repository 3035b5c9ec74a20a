#include "toolkit/graphics/ui_image.h"

#include "standins/engine/file.h"
#include "standins/engine/script_object.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"

namespace Vantix {

namespace {

constexpr const char* kClassname = "VantixImage";

template <auto getter> void readFirst(UIImage& image, Variant& value)
{
    value = (image.*getter)(0);
}

void readSize(UIImage& image, Variant& value)
{
    value = newObject<Dimension>(image.getImageSize(0));
}

constexpr Plexa::ComponentRow<UIImage> kMembers[] = {
    { "format", 'ifmt', kSharedReadOnly, nullptr, readFirst<&UIImage::getImageFormatName> },
    { "name", 'name', kSharedReadOnly, nullptr, readFirst<&UIImage::getName> },
    { "pathname", 'pnam', kSharedReadOnly, nullptr, readFirst<&UIImage::getPathname> },
    { "size", 'size', kSharedReadOnly, nullptr, readSize },
};
constinit const UIImage::Table kTable(kMembers);

}

UIImage::UIImage()
    : NativeObject(kClassname, kTable)
{
}

UIImage::UIImage(const BasicArray& values)
    : UIImage()
{
    if (values[0].isUndefined())
        throw RuntimeError(VxCore::kBadArgument, values[0]);
    for (std::size_t i = 0; i < std::min(values.length(), kNumberOfImageStates); ++i)
        m_states[i] = makeState(values[i]);
}

UIImage::UIImage(const UIImage& image)
    : NativeObject(kClassname, kTable)
    , m_states(image.m_states)
{
    for (State& state : m_states)
        if (state.source == kImageSourceFile)
            state.format = kImageFormatNone;
}

UIImage::State UIImage::makeState(const Variant& value)
{
    if (value.isUndefined())
        return {};
    if (const String* text = value.getString())
        return makeState(*text);
    if (const VxCore::FileSpec* file = value.getFileSpec()) {
        if (!file->isFile())
            throw RuntimeError(VxCore::kFileNotFound, value);
        return { .source = kImageSourceFile, .name = file->getName(), .file = *file };
    }
    if (LiveObject* object = value.getLiveObject())
        return { .source = kImageSourceHostObject, .format = kImageFormatResource, .hostObject = object };
    const VxCore::ScriptObject* object = value.getScriptObject();
    if (object && !object->isArray())
        return {};
    throw RuntimeError(VxCore::kBadArgument, value);
}

UIImage::State UIImage::makeState(const String& text)
{
    if (testForPNG(text))
        return { .source = kImageSourceData, .format = kImageFormatPNG, .data = text };
    if (testForJPEG(text))
        return { .source = kImageSourceData, .format = kImageFormatJPEG, .data = text };

    const Factory* factory = Factory::getFactory();
    ResourceReference resource;
    if (factory && factory->getResourceNameService().findResourceByName(text, resource))
        return { .source = kImageSourceResource, .format = kImageFormatResource, .name = text };

    const VxCore::FileSpec file = VxCore::FileSpec(text).resolve();
    if (!file.isFile())
        throw RuntimeError(VxCore::kFileNotFound, text);
    return { .source = kImageSourceFile, .name = text, .file = file };
}

void UIImage::cleanup()
{
    for (State& state : m_states) {
        state.file = {};
        state.hostObject.reset();
    }
    NativeObject::cleanup();
}

void UIImage::toString(String& text)
{
    if (getName(0).isEmpty())
        return NativeObject::toString(text);
    text = getName(0);
}

const VxCore::FileSpec* UIImage::getImageFileSpec(std::size_t state) const
{
    const VxCore::FileSpec& file = m_states.at(state).file;
    return file.isEmpty() ? nullptr : &file;
}

String UIImage::getPathname(std::size_t state) const
{
    const VxCore::FileSpec* file = getImageFileSpec(state);
    return file ? file->getResolvedPath() : String();
}

String UIImage::getImageFormatName(std::size_t state) const
{
    static constexpr const char* kNames[] = { "", "resource", "PNG", "JPEG", "GIF", "PICT", "BMP" };
    return kNames[getImageFormat(state)];
}

std::string UIImage::getRawImageData(std::size_t state) const
{
    String data = m_states.at(state).data;
    if (const VxCore::FileSpec* spec = getImageFileSpec(state)) {
        VxCore::File file(*spec);
        if (file.open("rb", "BINARY") || file.read(data, static_cast<std::size_t>(file.getSize())))
            return {};
    }
    return VxCore::Encoder::toBinary(data);
}

// Formats.

void UIImage::finalize(std::size_t state)
{
    if (isDefined(state))
        return;
    setImageFormat(state, validateImage(state));
    if (!isDefined(state))
        throw RuntimeError(kInvalidImage);
}

UIImageFormat UIImage::validateImage(std::size_t state)
{
    const VxCore::FileSpec* spec = getImageFileSpec(state);
    if (!spec)
        return kImageFormatNone;
    VxCore::File file(*spec);
    String start;
    if (file.open("r", "BINARY") || file.read(start, 8))
        return kImageFormatNone;
    return testForPNG(start) ? kImageFormatPNG : testForJPEG(start) ? kImageFormatJPEG : kImageFormatNone;
}

bool UIImage::testForPNG(const String& data)
{
    return data.view().starts_with(u"\x89PNG\r\n\x1a\n");
}

bool UIImage::testForJPEG(const String& data)
{
    return data.view().starts_with(u"\xff\xd8\xff") && data.length() > 3 && data[3] >= 0xe0
        && data[3] <= 0xef;
}

// The toolkit object's part.

namespace {

void newImage(VantixBase&, const BasicArray& arguments, Variant& image)
{
    getRequiredArgument(arguments, 0);
    if (arguments.length() > UIImage::kNumberOfImageStates)
        throw RuntimeError(VxCore::kMissingArgument);
    image = makeNative<&Factory::newImage>(arguments);
}

constexpr Plexa::ComponentRow<VantixBase> kToolkitMembers[] = {
    { "newImage", VantixBase::kPropertyIDStartRange_Image, kMethodMember, "object", newImage },
};
constinit const Plexa::TableComponent<VantixBase>::Table kToolkitTable(kToolkitMembers);

}

void registerImageProperties(VantixBase& toolkit)
{
    toolkit.addComponent(newObject<Plexa::TableComponent<VantixBase>>(kToolkitTable).get());
}

}
