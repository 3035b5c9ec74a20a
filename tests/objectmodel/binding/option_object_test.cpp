/*
 * Builds a small options class from tables and checks the descriptor that putOptions makes of it.
 * The member table holds the script properties and their defaults, and the key table says under
 * which key, and in what form, a value goes out.
 */
#include "objectmodel/binding/option_object.h"

#include "exposure/enum_objects.h"
#include "hostactions/host_descriptor.h"
#include "tests/objectmodel/script_fixture.h"

using namespace Plexa;

namespace {

// A member without a second entry has no default. It stays out of the descriptor until it is set,
// as pages does.
constexpr OptionMember kOptions[] = {
    { property("resolution", 'ResL', Kind::ReadWrite, 'doub'), 72 },
    { property("exposure", 'Exps', Kind::ReadWrite, 'doub'), -0.5 },
    { property("profile", 'Prfl', Kind::ReadWrite, 'utxt'), "Working RGB" },
    { property("direction", 'Drct', Kind::ReadWrite, 'enum', 'e140'), Direction::VERTICAL },
    { property("pages", 'Pags', Kind::ReadWrite, 'long') },
};
const ScriptClass kClass("PrintOptions", 'cPrt', 25902, kOptions, kOptionMembers<'cPrt'>);
// An enumeration value mapped to 0 is not written at all, so HORIZONTAL leaves no entry.
constexpr HostEnumValue kDirections[] = { { Direction::HORIZONTAL, 0 }, { Direction::VERTICAL, "vertical" } };
// Entries come out in the order of this table, not in that of the members.
constexpr OptionKey kKeys[] = {
    { 'Pags', 'PgNm' },
    { 'Drct', 'Ornt', "orientation", valueIn<kDirections> },
    { 'ResL', 'Rslt', '#Rsl' },
    { 'Exps', "exposure" },
    { 'Prfl', 'Nm  ' },
};

class PrintOptions : public OptionObject
{
public:
    PrintOptions()
        : OptionObject(kClass)
    {
    }
    host::Descriptor describe()
    {
        CLxHostDescriptor values;
        putOptions(kKeys, values);
        return host::valueOf(values.getHandle());
    }
};

}

using OptionObjects = ScriptTest;

TEST_F(OptionObjects, PutWhatIsSetAndWhatHasADefault)
{
    auto options = newProxy<PrintOptions>();
    EXPECT_EQ(options->describe(),
        (host::Descriptor {
            { 'Ornt', host::Enumerated { host::typeID("orientation"), host::typeID("vertical") } },
            { 'Rslt', host::UnitDouble { '#Rsl', 72 } }, { host::typeID("exposure"), -0.5 },
            { 'Nm  ', u"Working RGB" } }));

    VxCore::Variant horizontal;
    setEnumValue(Direction::HORIZONTAL, horizontal);
    options->put('Drct', horizontal, nullptr);
    options->put('Pags', 3, nullptr);
    const host::Descriptor values = options->describe();
    // Pages was set last but comes first, as in the key table.
    EXPECT_EQ(values.entries().front(), (host::Entry { 'PgNm', 3 }));
    EXPECT_FALSE(values.has('Ornt'));
}
