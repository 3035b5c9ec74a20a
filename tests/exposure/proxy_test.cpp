/*
 * Calls a Shape through its proxy, the way the engine does, and checks the codes, names and lists
 * that come back. The proxy tests the kind of a member before each access, translates names by
 * mode, and turns exceptions into codes. The last test goes the other way, from the object back to
 * its C++ class and description.
 */
#include "tests/exposure/shapes.h"
#include <gmock/gmock.h>

using namespace Plexa;
using testing::ElementsAre;
using VxCore::Variant;

namespace {

TEST(Proxy, ChecksEachAccessAgainstTheKindOfTheMember)
{
    auto shape = newProxy<Shape>("square");
    Variant value;
    auto get = [&](FourCharID id) { return shape->get(id, value, nullptr); };
    auto put = [&](FourCharID id) { return shape->put(id, "round", nullptr); };
    auto call = [&](FourCharID id) { return shape->call(id, { 2 }, value, nullptr); };

    // A method can be neither read nor written, 1283; a read-only property refuses writing, 1282;
    // a property cannot be called, 1284.
    EXPECT_EQ(get('Scrt'), 1286);
    EXPECT_EQ(get('Scal'), 1283);
    EXPECT_EQ(put('Scal'), 1283);
    EXPECT_EQ(put('Crnr'), 1282);
    EXPECT_EQ(call('pnam'), 1284);
    EXPECT_EQ(get('none'), VxCore::kUnknownMember);

    EXPECT_EQ(put('pnam'), VxCore::kDone);
    EXPECT_EQ(get('pnam'), VxCore::kDone);
    EXPECT_EQ(value, Variant("round"));
    EXPECT_EQ(call('Scal'), VxCore::kDone);
    EXPECT_EQ(value, Variant(4));
}

TEST(Proxy, KnowsItsMembersInThreeForms)
{
    auto shape = newProxy<Shape>("square");
    // JavaScript names must match in case, terminology and COM names need not. Terminology keeps
    // the space in "Corner Count", COM drops it. Two modes at once find nothing for "name", and
    // the empty name stands for 'capp'.
    for (auto [name, flags, id] : std::initializer_list<std::tuple<const char*, uint32_t, int>> {
             { "name", kJavaScript, 'pnam' },
             { "Name", kJavaScript, 0 },
             { "NAME", kTerminology, 'pnam' },
             { "corners", kTerminology, 0 },
             { "Corner Count", kTerminology, 'Crnr' },
             { "cornercount", kCom | VxCore::kListMethods, 'Crnr' },
             { "name", kCom | kJavaScript, 0 },
             { "", kJavaScript, 'capp' },
         }) {
        // The return value is not checked: an ID still at 0 after the call means that the name was
        // not found.
        uint32_t found = 0;
        uint32_t kind = 0;
        shape->getIDForName(name, found, kind, flags);
        EXPECT_EQ(found, static_cast<uint32_t>(id)) << name;
    }

    VxCore::String name;
    EXPECT_EQ(shape->getNameForID('pnam', name, kCom), VxCore::kDone);
    EXPECT_EQ(name, "Name");
    EXPECT_EQ(shape->getNameForID('Hddn', name, kJavaScript), VxCore::kUnknownMember);
}

TEST(Proxy, ListsWhatAModeShows)
{
    auto shape = newProxy<Shape>("square");
    auto list = [&](uint32_t flags) {
        VxCore::SimpleArray<uint32_t> ids;
        shape->enumerate(ids, flags);
        return ids;
    };
    EXPECT_THAT(list(kJavaScript | VxCore::kListReadWrite), ElementsAre('pnam', 'Pant'));
    // Hidden members appear in JavaScript only on request. COM leaves 'Hddn' out unless
    // terminology is asked for as well.
    EXPECT_THAT(list(kJavaScript | VxCore::kListReadWrite | VxCore::kListHidden),
        ElementsAre('pnam', 'Hddn', 'Pant'));
    EXPECT_THAT(list(kCom | VxCore::kListReadWrite), ElementsAre('pnam', 'Pant'));
    EXPECT_THAT(list(kCom | kTerminology | VxCore::kListReadWrite), ElementsAre('pnam', 'Hddn', 'Pant'));
    EXPECT_THAT(
        list(kCom | VxCore::kListMethods | VxCore::kListReadOnly), ElementsAre('capp', 'Crnr', 'Scal'));
}

TEST(Proxy, LetsNoExceptionReachTheEngine)
{
    auto shape = newProxy<Shape>("square");
    Variant value;
    // The exception behind this read carries no code of its own and comes back as kFailed.
    EXPECT_EQ(shape->get('Crnr', value, nullptr), VxCore::kFailed);

    VxCore::Error error;
    // The conversion pushes 1238 first and the position 1242 on top of it; the call returns the
    // latter.
    EXPECT_EQ(shape->call('Scal', { Variant() }, value, &error), 1242);
    EXPECT_EQ(error.getEntry(0).code, 1238);

    VxCore::LiveObject* copy = nullptr;
    EXPECT_EQ(shape->clone(copy), VxCore::kFailed);
}

TEST(Proxy, IsReachedThroughItsClassNumberAndItsDescription)
{
    auto shape = newProxy<Shape>("square");
    // A cast to the right class gives the same address, one to another class gives nullptr.
    EXPECT_EQ(liveCast<Shape>(shape.get()), shape.get());
    EXPECT_EQ(liveCast<Paint>(shape.get()), nullptr);
    EXPECT_EQ(findClassOf(shape.get()), &kShapeClass);
}

}
