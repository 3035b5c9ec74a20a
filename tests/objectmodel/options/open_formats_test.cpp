/*
 * Checks which document types putOpenFormat accepts together with one given options object, what
 * it writes for the accepted type, and which error code each refused type brings.
 */
#include "objectmodel/options/open_formats.h"

#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/binding/class_factory.h"
#include "objectmodel/options/open_options.h"
#include "tests/objectmodel/script_fixture.h"

using OpenFormats = ScriptTest;

TEST_F(OpenFormats, GoWithTheirOwnOptions)
{
    // The result owns the object and has to outlive options, which is a plain pointer into it.
    const auto made = createInstance('cGES');
    auto* options = liveCast<CLxOpenOptions>(made.get());
    CLxHostDescriptor arguments;
    putOpenFormat(arguments, OpenDocumentType::PCX, options);
    EXPECT_EQ(host::valueOf(arguments.getHandle()), (host::Descriptor { { 'As  ', u"PCX" } }));

    const std::pair<OpenDocumentType, int> refused[] = {
        { OpenDocumentType::PDF, 1220 },
        { OpenDocumentType::JPEG, 8000 },
        { OpenDocumentType(20), 1202 },
    };
    for (const auto& [type, code] : refused) {
        // Reaching the line after the call means that nothing was thrown, which is itself a
        // failure.
        try {
            putOpenFormat(arguments, type, options);
            ADD_FAILURE() << static_cast<int>(type);
        } catch (const VxCore::Error& error) {
            EXPECT_EQ(error.getCode(), code);
        }
    }
}
