/*
 * Puts values into the descriptor, list and reference holders and reads them back, through their
 * own getters and through valueOf, which looks at what the handle holds. The tests pin down the
 * edges: missing keys, empty sources, wrong types, overlong paths and indexes past the end. The
 * fixture's TearDown expects no live handles, so each holder must have freed its own by then.
 */
#include "hostactions/host_descriptor.h"
#include "hostactions/host_list.h"
#include "hostactions/host_reference.h"
#include "standins/engine/array.h"
#include "standins/engine/file_spec.h"
#include "tests/hostactions/host_actions_test.h"

using host::valueOf;
using testing::ElementsAre;

using HoldersTest = HostActionsTest;

TEST_F(HoldersTest, DescriptorKeepsWhatIsPutIntoIt)
{
    CLxHostDescriptor descriptor;
    descriptor.putBoolean('bool', true);
    descriptor.putInteger('long', -1);
    // Too large for 32 bits, so a narrowed value would show up in the comparison.
    descriptor.putLargeInteger('comp', 5'000'000'000);
    descriptor.putDouble('doub', 0.5);
    descriptor.putUnitDouble('UntF', '#Prc', 50);
    descriptor.putString('TEXT', u"\u00e4 b");
    descriptor.putEnumerated("kind", 'BlnM', "linearBurn");
    descriptor.putClass('type', 'RGBM');
    descriptor.putPath('alis', VxCore::FileSpec(u"C:\\Temp\\none.png"));
    // The length is given because the first byte is zero and would otherwise end the text. On
    // reading, each byte becomes one character, so 0xff returns as U+00FF.
    descriptor.putData('tdta', std::string_view("\0\xff", 2));
    descriptor.putObject('Objc', 'Pnt ', CLxHostDescriptor());
    descriptor.putList('VlLs', CLxHostList());
    descriptor.putReference('obj ', CLxHostReference());

    const host::Descriptor expected {
        { 'bool', true },
        { 'long', -1 },
        { 'comp', int64_t { 5'000'000'000 } },
        { 'doub', 0.5 },
        { 'UntF', host::UnitDouble { '#Prc', 50 } },
        { 'TEXT', u"\u00e4 b" },
        { host::typeID("kind"), host::Enumerated { 'BlnM', host::typeID("linearBurn") } },
        { 'type', host::ClassID { 'RGBM' } },
        { 'alis', host::Alias { u"C:\\Temp\\none.png" } },
        { 'tdta', host::Data { { '\0', '\xff' } } },
        { 'Objc', host::Object { 'Pnt ', {} } },
        { 'VlLs', host::List {} },
        { 'obj ', host::Reference {} },
    };
    // Compares the stored value directly, so that a put and a get with the same mistake cannot
    // cancel each other out.
    EXPECT_EQ(valueOf(descriptor.getHandle()), expected);

    EXPECT_TRUE(descriptor.getBoolean('bool'));
    EXPECT_EQ(descriptor.getInteger('long'), -1);
    EXPECT_EQ(descriptor.getLargeInteger('comp'), 5'000'000'000);
    EXPECT_EQ(descriptor.getDouble('doub'), 0.5);
    EXPECT_EQ(descriptor.getUnitDouble('UntF').value, 50);
    EXPECT_EQ(descriptor.getString('TEXT'), u"\u00e4 b");
    EXPECT_EQ(descriptor.getEnumeratedOfType("kind", 'BlnM'), TypeID("linearBurn"));
    // The value is stored under the type 'BlnM'; asking for it as 'Ordn' raises 1200 instead of
    // returning it.
    EXPECT_THAT(codesOf([&] { descriptor.getEnumeratedOfType("kind", 'Ordn'); }), ElementsAre(1200));
    EXPECT_EQ(descriptor.getClass('type'), 'RGBM');
    VxCore::FileSpec file;
    descriptor.getPath('alis', file);
    EXPECT_EQ(file.getPath(), u"C:\\Temp\\none.png");
    VxCore::String data;
    descriptor.getData('tdta', data);
    EXPECT_EQ(data, VxCore::String(std::u16string { u'\0', u'\u00ff' }));
    // Keys keep the order in which they were put, counted from 0, so index 10 is the eleventh,
    // 'Objc', which is also the code of its type.
    EXPECT_EQ(descriptor.getType(descriptor.getKey(10)), 'Objc');

    CLxHostDescriptor copy;
    descriptor.copyTo(copy);
    EXPECT_TRUE(copy.isEqual(descriptor));
    // If the copy shared the original's contents, both would lose the key and still be equal.
    copy.erase('Objc');
    EXPECT_FALSE(copy.isEqual(descriptor));

    VxCore::String stream;
    descriptor.toStream(stream);
    copy.fromStream(stream);
    // An empty stream leaves the descriptor as it was, so the copy still equals the original.
    copy.fromStream({});
    EXPECT_TRUE(copy.isEqual(descriptor));

    // Copying from an empty descriptor does clear the target, unlike reading an empty stream. Its
    // own stream is empty too and replaces the text held before.
    CLxHostDescriptor().copyTo(copy);
    EXPECT_TRUE(copy.isEmpty());
    copy.toStream(stream);
    EXPECT_TRUE(stream.isEmpty());
}

TEST_F(HoldersTest, MissingKeysAreRefusedOrIgnored)
{
    CLxHostDescriptor descriptor;
    EXPECT_EQ(descriptor.getCount(), 0u);
    EXPECT_FALSE(descriptor.hasKey('none'));
    // The integer getter passes on the host's failure, a result followed by 8800, whereas the
    // boolean, text and list getters below raise 8500 alone.
    EXPECT_THAT(codesOf([&] { descriptor.getInteger('none'); }), ElementsAre(testing::_, 8800));

    descriptor.putString('void', {});
    CLxHostList list;
    VxCore::String text = u"before";
    EXPECT_THAT(codesOf([&] { descriptor.getBoolean('none'); }), ElementsAre(8500));
    EXPECT_THAT(codesOf([&] { descriptor.getString('none', text); }), ElementsAre(8500));
    EXPECT_THAT(codesOf([&] { descriptor.getList('none', list); }), ElementsAre(8500));

    // With IfMissing::Ignore a missing boolean reads as false, and a missing text leaves the
    // caller's variable alone.
    EXPECT_FALSE(descriptor.getBoolean('none', IfMissing::Ignore));
    descriptor.getString('none', text, IfMissing::Ignore);
    // An empty stored text does not overwrite the variable either, so "before" survives; the form
    // that returns its result gives an empty text.
    descriptor.getString('void', text);
    EXPECT_EQ(text, u"before");
    EXPECT_EQ(descriptor.getString('void'), u"");
}

TEST_F(HoldersTest, RectanglesAreStoredInSwappedPairs)
{
    CLxHostDescriptor descriptor;
    // Each pair is swapped on the way in, 1, 2, 3, 4 becoming 2, 1, 4, 3, and swapped back when
    // read.
    descriptor.putIntegerRect('Rctn', { 1, 2, 3, 4 });
    EXPECT_EQ(
        valueOf(descriptor.getHandle()), (host::Descriptor { { 'Rctn', host::List { { 2, 1, 4, 3 } } } }));
    EXPECT_THAT(descriptor.getIntegerRect('Rctn'), ElementsAre(1, 2, 3, 4));
}

TEST_F(HoldersTest, LongPathsAreReadWholeOrNotAtAll)
{
    CLxHostDescriptor descriptor;
    // Three characters and 597 more make 600, the longest path that can be read. One more can
    // still be put, but reading it fails and the file keeps its earlier path.
    const std::u16string longest = u"C:\\" + std::u16string(597, u'a');
    descriptor.putPath('fits', VxCore::FileSpec(longest));
    descriptor.putPath('long', VxCore::FileSpec(longest + u'a'));
    VxCore::FileSpec file;
    descriptor.getPath('fits', file);
    EXPECT_EQ(file.getPath().view(), longest);
    EXPECT_THAT(codesOf([&] { descriptor.getPath('long', file); }), ElementsAre(testing::_, 8800));
    EXPECT_EQ(file.getPath().view(), longest);
}

TEST_F(HoldersTest, ListsTakeTheNumbersAndTextsOfArrays)
{
    CLxHostList list;
    VxCore::Array array { 7 };
    // An empty list leaves the array untouched, so the 7 stays.
    list.toScriptArray(array);
    EXPECT_EQ(array, (VxCore::Array { 7 }));

    // 1.9 is cut to 1, the text is kept and the boolean is skipped, so the double added next is
    // the third item.
    list.putScriptArray(VxCore::Array { 1.9, "two", true });
    list.putDouble(0.5);
    EXPECT_EQ(valueOf(list.getHandle()), (host::List { { 1, u"two", 0.5 } }));
    list.toScriptArray(array);
    // The double has no counterpart here, but it leaves an empty element, which keeps the
    // positions in step with the list.
    EXPECT_EQ(array, (VxCore::Array { 1, "two", {} }));
    // Indexes start at 0, so 3 is just past the last of the three items.
    EXPECT_THAT(codesOf([&] { list.getInteger(3); }), ElementsAre(testing::_, 8800));
}

TEST_F(HoldersTest, ReferencesAreReadFromTheirFirstItem)
{
    CLxHostReference reference;
    // The order of the puts matters: the first item is what the reference is read as, and the
    // later ones are its containers, from the inside out.
    reference.putPropertyKey('Nm  ');
    reference.putName('Lyr ', u"Sky");
    reference.putTarget('Dcmn');
    EXPECT_EQ(reference.getForm(), HostReferenceSuite::kProperty);
    EXPECT_EQ(reference.getDesiredClass(), 'Prpr');
    EXPECT_EQ(reference.getProperty(), 'Nm  ');

    CLxHostReference container;
    reference.getContainer(container);
    EXPECT_EQ(container.getName(), u"Sky");
    // Source and target may be the same holder, which lets a loop walk outwards. After the
    // document nothing is left, and the next step raises an error.
    container.getContainer(container);
    EXPECT_EQ(container.getEnumerated().value, 'Trgt');
    EXPECT_THAT(codesOf([&] { container.getContainer(container); }), ElementsAre(testing::_, 8800));
}

TEST_F(HoldersTest, ListsAndReferencesAreCopiedWhole)
{
    CLxHostList list;
    list.putInteger(1);
    CLxHostList listCopy;
    list.copyTo(listCopy);
    list.putInteger(2);
    EXPECT_EQ(valueOf(listCopy.getHandle()), (host::List { { 1 } }));
    // An empty source empties the target instead of leaving the old item in it.
    CLxHostList().copyTo(listCopy);
    EXPECT_TRUE(listCopy.isEmpty());

    CLxHostReference reference;
    reference.putName('Lyr ', u"Sky");
    CLxHostReference referenceCopy;
    reference.copyTo(referenceCopy);
    // The copy has to outlive its source, so the source is let go before the copy is read.
    reference.release();
    EXPECT_EQ(referenceCopy.getName(), u"Sky");
}

TEST_F(HoldersTest, IdsAndTheirNames)
{
    VxCore::String name;
    hostTypeIDToStringID(hostStringIDToTypeID("hasBackgroundLayer"), name);
    EXPECT_EQ(name, u"hasBackgroundLayer");
    EXPECT_EQ(hostStringIDToTypeIDFromString(u"hasBackgroundLayer"), host::typeID("hasBackgroundLayer"));
    EXPECT_THAT(codesOf([] { hostStringIDToTypeID(""); }), ElementsAre(testing::_, 8800));

    EXPECT_EQ(fourCharStringToTypeID(u"Lyr "), 'Lyr ');
    // Too short, too long, and four characters of which one is not ASCII: all three are refused
    // with 1220.
    for (const char16_t* text : { u"Lyr", u"Layer", u"L\u00e4yr" })
        EXPECT_THAT(codesOf([&] { fourCharStringToTypeID(text); }), ElementsAre(1220));
}
