/*
 * Builds script components from tables whose rows tie a name and an ID to C++ functions, and
 * checks what get, put and call answer. The wrappers reading, setting and calling turn member
 * functions into row functions, converting arguments and results. Lamp is a whole object with its
 * own table; the dimmer and Shade are attached to a lamp as further components. The dimmer's
 * functions change the lamp, while Shade keeps its own state.
 */
#include "exposure/component_table.h"

#include "exposure/live_ref.h"
#include <gmock/gmock.h>

using namespace Plexa;
using VxCore::Error;
using VxCore::kSecondName;
using VxCore::kSharedMethod;
using VxCore::kSharedReadWrite;
using VxCore::String;
using VxCore::Variant;

namespace {

// A script object.
class Lamp : public TableObject<Lamp>
{
public:
    // Defined below the table, because the rows need the complete class to take the addresses of
    // its functions.
    Lamp();

    int32_t getWatts() const { return m_watts; }
    void setWatts(int32_t watts)
    {
        // The two limits throw different kinds of exception on purpose of the test: an Error keeps
        // its code, and std::bad_alloc must arrive as kOutOfMemory.
        if (watts < 0)
            throw Error(VxCore::kOutOfRange);
        if (watts > kMostWatts)
            throw std::bad_alloc();
        m_watts = watts;
    }
    bool isLit() const { return m_watts > 0; }
    // An optional parameter may be left out of a call, here giving "ground floor"; leaving out
    // room is kMissingArgument.
    String describe(const String& room, std::optional<String> floor)
    {
        return room + u" " + floor.value_or("ground floor") + u" " + String::fromNumber(m_watts);
    }

private:
    static constexpr int32_t kMostWatts = 100;
    int32_t m_watts = 40;
};

// A row without a setting function is read-only: writing "lit" gives kReadOnly.
constexpr ComponentRow<Lamp> kLampRows[] = {
    { "watts", 1, 0x42, "number;0", reading<&Lamp::getWatts>, setting<&Lamp::setWatts> },
    { "lit", 2, 0x41, "boolean", reading<&Lamp::isLit> },
    { "describe", 101, 0x45, "string,room:string,floor:string", calling<&Lamp::describe> },
};
const ComponentTable kLampTable(kLampRows);

Lamp::Lamp()
    : TableObject("Lamp", kLampTable)
{
}

// A component whose functions work on the object.
constexpr ComponentRow<Lamp> kDimmerRows[] = {
    { "dim", 'dim ', kSharedMethod, "undefined",
        [](Lamp& lamp, const VxCore::BasicArray&, Variant&) { lamp.setWatts(lamp.getWatts() / 2); } },
    { "color", 'colr', kSharedReadWrite, "string", [](Lamp&, Variant& value) { value = "white"; } },
};
const ComponentTable kDimmerTable(kDimmerRows);

// One whose functions work on the component.
class Shade : public TableComponent<Shade>
{
public:
    Shade();
    String getColor() const { return m_color; }
    void setColor(const String& color) { m_color = color; }

private:
    String m_color = "green";
};
// Both names lead to one ID and so to one color: what is written as "colour" is read back as
// "color".
constexpr ComponentRow<Shade> kShadeRows[] = {
    { "colour", 'colr', kSharedReadWrite | kSecondName, nullptr, reading<&Shade::getColor>,
        setting<&Shade::setColor> },
    { "color", 'colr', kSharedReadWrite, "string", reading<&Shade::getColor>, setting<&Shade::setColor> },
};
const ComponentTable kShadeTable(kShadeRows);

Shade::Shade()
    : TableComponent(kShadeTable)
{
}

struct Case
{
    const char* member;
    enum Access { Get, Put, Call } access;
    // A Put case needs at least one value, since the first is read without a check.
    VxCore::Array values;
    int code;
    Variant result = {};
};

void check(VxCore::LiveObject& object, std::initializer_list<Case> cases)
{
    // The cases run in order on one object, so each sees what the earlier ones changed. The code
    // must be the same in the return value and in the error, and the result stays empty where the
    // case names none.
    for (const Case& test : cases) {
        Variant result;
        Error error;
        const int code = test.access == Case::Get ? object.get(test.member, result, &error)
            : test.access == Case::Put            ? object.put(test.member, test.values[0], &error)
                                                  : object.call(test.member, test.values, result, &error);
        EXPECT_EQ(code, test.code) << test.member;
        EXPECT_EQ(error.getCode(), test.code) << test.member;
        EXPECT_EQ(result, test.result) << test.member;
    }
}

TEST(ComponentTable, AnswersForAScriptObject)
{
    // The text "60" is converted on writing. The refused -1 and 101 leave the watts alone, which
    // the 60 in the later descriptions proves.
    check(*newProxy<Lamp>(),
        {
            { "watts", Case::Get, {}, 0, 40 },
            { "watts", Case::Put, { "60" }, 0 },
            { "watts", Case::Put, { -1 }, VxCore::kOutOfRange },
            { "watts", Case::Put, { 101 }, VxCore::kOutOfMemory },
            { "lit", Case::Get, {}, 0, true },
            { "lit", Case::Put, { false }, VxCore::kReadOnly },
            { "describe", Case::Call, { "hall" }, 0, "hall ground floor 60" },
            { "describe", Case::Call, { 7, "attic" }, 0, "7 attic 60" },
            { "describe", Case::Call, {}, VxCore::kMissingArgument },
            { "watts", Case::Call, {}, VxCore::kUnknownMethod },
            { "height", Case::Get, {}, VxCore::kUnknownMember },
        });
}

TEST(ComponentTable, AnswersForSeveralComponentsOfOneObject)
{
    auto lamp = newProxy<Lamp>();
    // The temporary reference ends with this statement, so the lamp has to keep one of its own.
    lamp->addComponent(newProxy<TableComponent<Lamp>>(kDimmerTable).get());
    // Halving 40 gives 20, read through the lamp's own table. The dimmer's color has no setting
    // function and is therefore read-only, whatever its flags say.
    check(*lamp,
        {
            { "dim", Case::Call, {}, 0 },
            { "watts", Case::Get, {}, 0, 20 },
            { "color", Case::Get, {}, 0, "white" },
            { "color", Case::Put, { "red" }, VxCore::kReadOnly },
        });

    // The component that was attached last answers for an id that both have.
    lamp->addComponent(newProxy<Shade>().get());
    // Shade now answers for the color, but "dim" still reaches the older component and halves 20
    // to 10.
    check(*lamp,
        {
            { "color", Case::Get, {}, 0, "green" },
            { "colour", Case::Put, { "red" }, 0 },
            { "color", Case::Get, {}, 0, "red" },
            { "dim", Case::Call, {}, 0 },
            { "watts", Case::Get, {}, 0, 10 },
        });
}

}
