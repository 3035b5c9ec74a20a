#include "hostactions/transform.h"

#include "hostactions/enum_ids.h"
#include "tests/hostactions/host_actions_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

using TransformTest = HostActionsTest;

TEST_F(TransformTest, SendsOnlyWhatChanges)
{
    const uint32_t documentID = editor.model.documents.add({}).id();
    editor.prepare('Trnf', {});
    // Only the angle is set, so no offset is sent, yet width and height go along as 100 percent.
    transformTarget(TransformTarget::CurrentLayer, { .angle = 90 }, documentID);
    editor.prepare('Trnf', {});
    // No angle is sent this time. One inch becomes 72, the unset horizontal offset becomes 0 and
    // the unset height 100 percent.
    transformTarget(TransformTarget::Selection,
        { .anchor = AnchorPosition(1),
            .verticalOffset = VxCore::UnitValue(1, VxCore::kUnitInches),
            .width = 50 },
        documentID);
    EXPECT_THAT(played,
        ElementsAre(HasSubstr(R"([["null","reference",[["enum","Lyr ","Ordn","Trgt"]]],)"
                              R"(["FTcs","enum",["QCSt","Qcsa"]],["Wdth","unit",["#Prc",100]],)"
                              R"(["Hght","unit",["#Prc",100]],["Angl","unit",["#Ang",90]]])"),
            HasSubstr(
                R"([["null","reference",[["property","Chnl","fsel"]]],["FTcs","enum",["QCSt","Qcs0"]],)"
                R"(["Ofst","object",["Ofst",[["Hrzn","unit",["#Rlt",0]],["Vrtc","unit",["#Rlt",72]]]]],)"
                R"(["Wdth","unit",["#Prc",50]],["Hght","unit",["#Prc",100]]])")));
}

TEST_F(TransformTest, ValuesWithoutACounterpartAreRefused)
{
    // Palettes run from 1 to 12, so the values on either side, 0 and 13, are refused.
    EXPECT_EQ(paletteTypeToID(Palette(12)), 'Prvs');
    EXPECT_THAT(codesOf([] { paletteTypeToID(Palette(0)); }), ElementsAre(1200));
    EXPECT_THAT(codesOf([] { paletteTypeToID(Palette(13)); }), ElementsAre(1200));
    EXPECT_EQ(blendModeToID(BlendMode(20)), 'H   ');
    EXPECT_EQ(blendModeToID(BlendMode(30)), host::typeID("blendDivide"));
    EXPECT_THAT(codesOf([] { blendModeToID(BlendMode(1)); }), ElementsAre(1200));
}
