#include "standins/host/model/descriptor_stream.h"
#include "standins/host/suites.h"
#include "tests/standins/host/suites.h"

using namespace host;
using testing::ElementsAre;

namespace {

class ValueSuites : public SuiteTest
{
protected:
    const HostDescriptorSuite& descriptors = acquire<HostDescriptorSuite>(5);
    const HostListSuite& lists = acquire<HostListSuite>(3);
    const HostReferenceSuite& references = acquire<HostReferenceSuite>(3);
    const HostGlossaSuite& texts = acquire<HostGlossaSuite>(1);
};

// One value of every kind.
Descriptor everyKind()
{
    return {
        { 'long', -7 },
        { 'comp', int64_t { 1 } << 40 },
        { 'doub', 0.1 },
        { 'bool', true },
        { 'TEXT', u"H\u00f6he" },
        { 'UntF', UnitDouble { '#Prc', 50 } },
        { 'enum', Enumerated { 'BlnM', 'Nrml' } },
        { 'type', ClassID { 'Lyr ' } },
        { 'alis', Alias { u"C:\\a.png" } },
        { 'tdta', Data { std::string("\0\xff", 2) } },
        { 'obj ', Reference { ReferenceItem::property('Nm  '), ReferenceItem::byID('Lyr ', 1005) } },
        { 'VlLs', List { { 1, u"two", List {} } } },
        { 'Objc', Object { 'null', { { 'a   ', 1 } } } },
    };
}

}

TEST_F(ValueSuites, TellTheTypeOfEveryValue)
{
    const CLxHostDescriptorHandle descriptor = handles().descriptors.add(everyKind());
    uint32_t count = 0;
    descriptors.getCount(descriptor, &count);
    ASSERT_EQ(count, everyKind().entries().size());
    for (uint32_t index = 0; index < count; ++index) {
        HostID key = 0, type = 0;
        EXPECT_EQ(descriptors.getKey(descriptor, index, &key), 0);
        EXPECT_EQ(descriptors.getType(descriptor, key, &type), 0);
        EXPECT_EQ(type, key);
    }
    descriptors.free(descriptor);
}

TEST_F(ValueSuites, KeepTheOrderOfTheKeys)
{
    CLxHostDescriptorHandle descriptor = nullptr;
    descriptors.make(&descriptor);
    descriptors.putInteger(descriptor, 'b   ', 1);
    descriptors.putUnitDouble(descriptor, 'a   ', '#Prc', 50);
    descriptors.putBoolean(descriptor, 'c   ', true);
    descriptors.putEnumerated(descriptor, 'b   ', 'BlnM', 'Nrml');
    EXPECT_EQ(descriptors.erase(descriptor, 'c   '), 0);
    EXPECT_EQ(descriptors.erase(descriptor, 'none'), 0);

    const Descriptor expected { { 'b   ', Enumerated { 'BlnM', 'Nrml' } },
        { 'a   ', UnitDouble { '#Prc', 50 } } };
    EXPECT_EQ(valueOf(descriptor), expected);
    descriptors.free(descriptor);
}

TEST_F(ValueSuites, CopyWhatIsPutAndWhatIsGot)
{
    CLxHostDescriptorHandle outer = nullptr, inner = nullptr, got = nullptr;
    descriptors.make(&outer);
    descriptors.make(&inner);
    descriptors.putInteger(inner, 'n   ', 1);
    descriptors.putObject(outer, 'in  ', 'Lyr ', inner);
    descriptors.putInteger(inner, 'n   ', 2);

    HostID classID = 0;
    ASSERT_EQ(descriptors.getObject(outer, 'in  ', &classID, &got), 0);
    EXPECT_EQ(classID, 'Lyr ');
    int32_t number = 0;
    descriptors.getInteger(got, 'n   ', &number);
    EXPECT_EQ(number, 1);
    descriptors.putInteger(got, 'n   ', 3);

    const Descriptor expected { { 'in  ', Object { 'Lyr ', { { 'n   ', 1 } } } } };
    EXPECT_EQ(valueOf(outer), expected);
    for (auto handle : { outer, inner, got })
        EXPECT_EQ(descriptors.free(handle), 0);
}

TEST_F(ValueSuites, CarryTextsDataAndIntegers)
{
    CLxHostDescriptorHandle descriptor = nullptr;
    descriptors.make(&descriptor);

    HostGlossaHandle text = nullptr, got = nullptr;
    texts.make(u"Sky!", 3, &text);
    descriptors.putString(descriptor, 'text', text);
    descriptors.getString(descriptor, 'text', &got);
    char16_t buffer[] = u"......";
    texts.copy(got, buffer, 3);
    EXPECT_EQ(std::u16string(buffer), u"Sk");
    texts.copy(got, buffer, 6);
    EXPECT_EQ(std::u16string(buffer), u"Sky");
    texts.release(text);
    texts.release(got);

    descriptors.putData(descriptor, 'data', 3, "a\0b");
    int32_t length = 0;
    descriptors.getDataLength(descriptor, 'data', &length);
    char bytes[3] = {};
    descriptors.getData(descriptor, 'data', bytes);
    EXPECT_EQ(std::string(bytes, length), std::string("a\0b", 3));
    EXPECT_NE(descriptors.putData(descriptor, 'data', -1, "a"), 0);

    const int32_t sides[] = { 2, 1, 4, 3 };
    descriptors.putIntegers(descriptor, 'rect', 4, sides);
    int32_t read[4] = {};
    EXPECT_EQ(descriptors.getIntegers(descriptor, 'rect', 4, read), 0);
    EXPECT_THAT(read, ElementsAre(2, 1, 4, 3));
    EXPECT_NE(descriptors.getIntegers(descriptor, 'rect', 3, read), 0);
    descriptors.free(descriptor);
}

TEST_F(ValueSuites, ReadAReferenceFromItsFirstItem)
{
    CLxHostReferenceHandle reference = nullptr, rest = nullptr, none = nullptr;
    references.make(&reference);
    references.putProperty(reference, 'Prpr', 'Nm  ');
    references.putOffset(reference, 'Lyr ', -1);

    HostID form = 0, key = 0;
    int32_t offset = 0;
    references.getForm(reference, &form);
    EXPECT_EQ(form, HostReferenceSuite::kProperty);
    EXPECT_EQ(references.getProperty(reference, &key), 0);
    EXPECT_EQ(key, 'Nm  ');
    EXPECT_NE(references.getOffset(reference, &offset), 0);
    ASSERT_EQ(references.getContainer(reference, &rest), 0);
    EXPECT_EQ(references.getOffset(rest, &offset), 0);
    EXPECT_EQ(offset, -1);
    EXPECT_NE(references.getContainer(rest, &none), 0);
    references.free(reference);
    references.free(rest);
}

TEST_F(ValueSuites, RefuseHandlesThatAreNoneOfTheirs)
{
    CLxHostDescriptorHandle descriptor = nullptr;
    CLxHostListHandle list = nullptr;
    descriptors.make(&descriptor);
    lists.make(&list);
    descriptors.free(descriptor);

    const CLxHostDescriptorHandle wrong[] = {
        nullptr,
        descriptor,
        reinterpret_cast<CLxHostDescriptorHandle>(list),
        reinterpret_cast<CLxHostDescriptorHandle>(&list),
        reinterpret_cast<CLxHostDescriptorHandle>(~std::uintptr_t { 0 }),
    };
    for (auto handle : wrong) {
        uint32_t count = 0;
        bool has = false;
        EXPECT_NE(descriptors.getCount(handle, &count), 0) << handle;
        EXPECT_NE(descriptors.hasKey(handle, 'Nm  ', &has), 0) << handle;
        EXPECT_NE(descriptors.putInteger(handle, 'Nm  ', 1), 0) << handle;
        EXPECT_NE(descriptors.free(handle), 0) << handle;
    }
    int32_t number = 0;
    EXPECT_NE(lists.getInteger(list, 0, &number), 0);
    lists.free(list);
}

TEST_F(ValueSuites, MakeAHandleThatAScriptCanCarry)
{
    for (int round = 0; round < 100000; ++round) {
        CLxHostDescriptorHandle descriptor = nullptr;
        ASSERT_EQ(descriptors.make(&descriptor), 0);
        const auto number = reinterpret_cast<std::intptr_t>(descriptor);
        ASSERT_EQ(number, static_cast<int32_t>(number));
        ASSERT_EQ(descriptors.free(descriptor), 0);
    }
}

TEST_F(ValueSuites, RebuildADescriptorFromItsBytes)
{
    const CLxHostDescriptorHandle descriptor = handles().descriptors.add(everyKind());
    HostMemoryHandle memory = nullptr;
    CLxHostDescriptorHandle rebuilt = nullptr;
    ASSERT_EQ(descriptors.toHandle(descriptor, &memory), 0);
    ASSERT_EQ(descriptors.fromHandle(memory, &rebuilt), 0);
    bool equal = false;
    EXPECT_EQ(descriptors.isEqual(descriptor, rebuilt, &equal), 0);
    EXPECT_TRUE(equal);
    acquire<HostHandleSuite>(2).dispose(memory);
    descriptors.free(descriptor);
    descriptors.free(rebuilt);
}

TEST(DescriptorStream, RefusesDamagedBytes)
{
    const std::string bytes = toStream(everyKind());
    EXPECT_EQ(fromStream(bytes), everyKind());
    for (std::size_t length = 0; length < bytes.size(); ++length)
        EXPECT_THROW(fromStream(bytes.substr(0, length)), Refusal) << length;
    EXPECT_THROW(fromStream(bytes + '\0'), Refusal);

    // Any other damage may give another descriptor, but nothing is read outside.
    for (std::size_t position = 0; position < bytes.size(); ++position) {
        std::string damaged = bytes;
        damaged[position] ^= 0x81;
        try {
            fromStream(damaged);
        } catch (const Refusal&) {
        }
    }
}

TEST(DescriptorStream, RefusesWhatNestsWithoutEnd)
{
    Descriptor descriptor;
    for (int depth = 0; depth < 300; ++depth)
        descriptor = { { 'in  ', Object { 'null', std::move(descriptor) } } };
    EXPECT_THROW(toStream(descriptor), Refusal);
}
