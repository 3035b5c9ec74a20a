#include "hostactions/active_document.h"

#include "hostactions/targets.h"
#include "tests/hostactions/host_actions_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

using ActiveDocumentTest = HostActionsTest;

TEST_F(ActiveDocumentTest, IsRequiredForChanges)
{
    // With no document open the code is 1302; an open document that is not in front gives 8100
    // below.
    EXPECT_THAT(codesOf([] { requireFrontmostDocument(1); }), ElementsAre(1302));
    const uint32_t first = editor.model.documents.add({}).id();
    const uint32_t second = editor.model.documents.add({}).id();
    EXPECT_THAT(codesOf([&] { requireFrontmostDocument(second); }), IsEmpty());
    EXPECT_THAT(codesOf([&] { requireFrontmostDocument(first); }), ElementsAre(8100));
    EXPECT_THAT(played, IsEmpty());
}

TEST_F(ActiveDocumentTest, ChangesForTheTimeBeing)
{
    const uint32_t first = editor.model.documents.add({}).id();
    const uint32_t second = editor.model.documents.add({}).id();
    {
        // The second document is active already, so the activator plays nothing, neither on entry
        // nor on leaving the scope.
        const CLxDocumentActivator activator(second);
    }
    EXPECT_THAT(played, IsEmpty());
    {
        // Selects 101 now and 102 again when the scope ends, which is the order of the two logged
        // events.
        const CLxDocumentActivator activator(first);
        EXPECT_EQ(getActiveDocumentID(), first);
    }
    EXPECT_EQ(getActiveDocumentID(), second);
    EXPECT_THAT(played,
        ElementsAre(
            R"({"play":"slct","dialogs":"errors","arguments":[["null","reference",[["id","Dcmn",101]]]],"result":0})",
            R"({"play":"slct","dialogs":"errors","arguments":[["null","reference",[["id","Dcmn",102]]]],"result":0})"));
}

TEST_F(ActiveDocumentTest, PropertiesAreReadByTheirType)
{
    editor.model.documents.add({ { 'Nm  ', u"Sky" } });
    const CurrentTarget document('Dcmn');
    const CLxActionUtils read;
    EXPECT_EQ(read.getString(document, 'Ttl '), u"Sky");
    EXPECT_TRUE(read.getBoolean(document, "hasBackgroundLayer"));
    EXPECT_EQ(read.getUnitDouble(document, 'Wdth').unit, '#Pxl');
    EXPECT_EQ(read.getEnumerated(document, 'Md  ', 'ClrS'), 'RGBC');
    EXPECT_FALSE(read.getPath(CurrentTarget('capp'), 'Path').isEmpty());
    EXPECT_EQ(read.getList(CurrentTarget('capp'), 'Rcnf').getCount(), 0u);
    CLxHostDescriptor version;
    // The class comes back as the return value, while the contents go into the descriptor passed
    // in.
    EXPECT_EQ(read.getObject(CurrentTarget('capp'), 'HstV', version), 'Vrsn');
    EXPECT_EQ(version.getInteger('VrsM'), 18);
    EXPECT_THAT(codesOf([&] { read.getString(document, 'none'); }), ElementsAre(8500));
}
