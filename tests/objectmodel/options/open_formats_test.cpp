#include "objectmodel/options/open_formats.h"

#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/options/open_options.h"
#include "tests/objectmodel/script_fixture.h"

namespace {

const Plexa::ScriptClass kOptionsClass("EPSOpenOptions", 'cGES', 25043);

}

// Options with one value, or without any.
class EPSOptions : public CLxOpenOptions
{
public:
    explicit EPSOptions(int32_t resolution)
        : CLxOpenOptions(kOptionsClass)
        , m_resolution(resolution)
    {
        setObjectID('cGES');
    }
    void getDefault(FourCharID, VxCore::Variant&) override { }
    void buildDescriptor(CLxHostDescriptor& descriptor) override
    {
        if (m_resolution)
            descriptor.putInteger('Rslt', m_resolution);
    }
    OpenDocumentType getDocumentType() const override { return OpenDocumentType::EPS; }
    FourCharID getFormatClassID() const override { return 'EPSG'; }

private:
    int32_t m_resolution;
};

using OpenFormats = ScriptTest;

namespace {

host::Descriptor describe(OpenDocumentType type, CLxOpenOptions* options)
{
    CLxHostDescriptor arguments;
    putOpenFormat(arguments, type, options);
    return host::valueOf(arguments.getHandle());
}

}

TEST_F(OpenFormats, CarryTheirOptions)
{
    auto plain = newProxy<EPSOptions>(0);
    auto detailed = newProxy<EPSOptions>(300);
    EXPECT_EQ(describe(OpenDocumentType::EPS, plain.get()),
        (host::Descriptor { { 'As  ', host::ClassID { 'EPSG' } } }));
    EXPECT_EQ(describe(OpenDocumentType::EPS, detailed.get()),
        (host::Descriptor { { 'As  ', host::Object { 'EPSG', { { 'Rslt', 300 } } } } }));
    EXPECT_EQ(describe(OpenDocumentType::PCX, plain.get()), (host::Descriptor { { 'As  ', u"PCX" } }));
}

TEST_F(OpenFormats, RefuseOptionsOfAnotherFormat)
{
    auto options = newProxy<EPSOptions>(0);
    const std::pair<OpenDocumentType, int> cases[] = {
        { OpenDocumentType::PDF, 1220 },
        { OpenDocumentType::JPEG, 8000 },
        { OpenDocumentType(20), 1202 },
    };
    for (const auto& [type, code] : cases) {
        try {
            describe(type, options.get());
            ADD_FAILURE() << static_cast<int>(type);
        } catch (const VxCore::Error& error) {
            EXPECT_EQ(error.getCode(), code);
        }
    }
}
