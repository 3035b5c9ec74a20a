/*
 * Checks what newImage accepts, which is a file, a path, a resource name, an object or the bytes
 * of a picture, and what the image then tells about itself. The constructor writes the files and
 * registers a resource name before any image is made. Further tests ask for the states of an image
 * one by one, after copying it and after the toolkit has ended.
 */
#include "tests/toolkit/graphics/graphics_fixture.h"

#include "standins/engine/file.h"

using namespace Vantix;

namespace {

class Images : public GraphicsTest
{
protected:
    Images()
    {
        backEnd.getResourceNameService().addNameTable(kResources);
        write("picture.png", "\x89PNG\r\n\x1a\n and more");
        // Has the same path as the resource in kNames, and no picture inside. It gives an image
        // because the resource is found before the file is read; text.png, with the same bytes, is
        // refused.
        write("Eraser", "no picture");
        write("text.png", "no picture");
        define("file", VxCore::FileSpec("C:\\Temp\\picture.png"));
        define("missing", VxCore::FileSpec("C:\\Temp\\none.png"));
        run("function show() { var i = toolkit.newImage.apply(toolkit, arguments);"
            "  return [i.format, i.name, i.pathname, i.size].join(';'); }");
    }

    static void write(const char* name, std::string_view bytes)
    {
        VxCore::File file(VxCore::FileSpec(String("C:\\Temp\\") + name));
        // ASSERT_EQ needs a function that returns void, and on failure leaves just this function,
        // not the constructor that called it.
        ASSERT_EQ(file.open("w", "BINARY"), 0);
        ASSERT_EQ(file.write(VxCore::Encoder::fromBinary(bytes)), 0);
    }

    static constexpr ResourceDictionary::Row kNames[] = { { "C:\\Temp\\Eraser", 5, 0 }, {} };
    static constexpr ResourceDictionary kResources { .resourceIds = kNames };
};

TEST_F(Images, ComeFromFilesResourcesAndData)
{
    // Data is known by its first bytes: with ef as the fourth byte the text is a JPEG, with f0 it
    // is not, and it fails with 48 like a path where nothing is found.
    expectAnswers({
        { "show(file)", "PNG;picture.png;C:\\Temp\\picture.png;16,12" },
        { "show('/c/Temp/picture.png')", "PNG;/c/Temp/picture.png;C:\\Temp\\picture.png;16,12" },
        { "show('C:\\\\Temp\\\\Eraser')", "resource;C:\\Temp\\Eraser;;16,12" },
        { "show('\\x89PNG\\r\\n\\x1a\\n...')", "PNG;;;16,12" },
        { "show('\\xff\\xd8\\xff\\xef...')", "JPEG;;;16,12" },
        { "show('\\xff\\xd8\\xff\\xf0...')", "48" },
        { "show(root)", "resource;;;16,12" },
        { "show('C:\\\\Temp\\\\none.png')", "48" },
        { "show('C:\\\\Temp')", "48" },
        { "show(missing)", "48: File or folder does not exist: " },
        { "show('C:\\\\Temp\\\\text.png')", "509: Invalid image data" },
        { "show()", "20" },
        { "show(undefined, file)", "20" },
        { "show(file, file, file, file, file)", "20" },
        { "show(null)", "19" },
        { "show([file])", "19" },
        { "'' + toolkit.newImage(file)", "picture.png" },
    });
}

TEST_F(Images, HaveStatesThatMayBeMissing)
{
    Variant value;
    const VxCore::FileSpec file("C:\\Temp\\picture.png");
    // The second state is left out on purpose by an empty Variant. The third is UTF-8 text of
    // eight bytes, two for each of the four bytes of data expected below.
    ASSERT_EQ(toolkit->call("newImage", { file, Variant(), "\xc3\xbf\xc3\x98\xc3\xbf\xc3\xa0" }, value), 0);
    const Ref<UIImage> image = objectAs<UIImage>(value);
    EXPECT_EQ(image->getRawImageData(0), "\x89PNG\r\n\x1a\n and more");
    EXPECT_FALSE(image->isDefined(1));
    // A missing state gives empty data, not an error.
    EXPECT_EQ(image->getRawImageData(1), "");
    EXPECT_EQ(image->getRawImageData(2), "\xff\xd8\xff\xe0");

    // A copy has yet to look at the file.
    const auto copy = newObject<RecordingImage>(static_cast<const RecordingImage&>(*image));
    EXPECT_FALSE(copy->isDefined(0));
    EXPECT_TRUE(copy->isDefined(2));

    // Nothing of the system is held when the toolkit has ended.
    toolkit->exit(nullptr);
    // The fixture's destructor calls exit once more, so a second call has to do no harm.
    EXPECT_EQ(image->getImageFileSpec(0), nullptr);
}

TEST_F(Images, MayBeHeldByWhatTheyShow)
{
    // The image of an object becomes a property of that same object, so the two can hold each
    // other. Nothing is compared afterwards; the test lies in taking both down at its end.
    const auto shown = newObject<LiveObject>();
    Variant image;
    ASSERT_EQ(toolkit->call("newImage", { shown }, image), 0);
    ASSERT_EQ(shown->createProperty("picture", image, VxCore::kReadWriteProperty), 0);
}

}
