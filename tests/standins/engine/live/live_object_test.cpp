/*
 * Checks the native object model directly, without running scripts, by comparing returned codes,
 * kinds, values and error texts. BoxComponent supplies members from a static table, and Value is
 * an object that reports each successful write to its owner, so the tests can follow a change from
 * object to object. Objects made through make belong to the test's Ref, and they end with it
 * unless something else holds them. The counter countOfValues is shared by the whole program:
 * Autostore.LeavesNothingBehind requires it to be zero at its start and so depends on Values made
 * earlier being gone.
 */
#include "standins/engine/live_collection.h"
#include "standins/engine/live_component.h"
#include "standins/engine/live_property_manager.h"
#include <gmock/gmock.h>

using namespace VxCore;
using testing::ElementsAre;

namespace {

// Two rows share the number 'bnds'. kSecondName marks "placement" as the lesser name, so asking
// for the name of 'bnds' gives "bounds" although it comes second. The row with the empty name
// gives 'name' a kind but no name to find it by: getType('name') works, while looking up "" or
// "name" fails. The row of nulls ends the table.
constexpr LivePropertyInfo kBoxMembers[] = {
    { "placement", 'bnds', kSharedReadWrite | kSecondName, nullptr },
    { "bounds", 'bnds', kSharedReadWrite, "Bounds" },
    { "parent", 'prnt', kSharedReadOnly, "object" },
    { "show", 'show', kSharedMethod, "any" },
    { "", 'name', 0x21, nullptr },
    { nullptr, 0, 0, nullptr },
};

// Answers every member with its own number and remembers what is written.
struct BoxComponent : LiveComponent
{
    explicit BoxComponent(int number)
        : number(number)
    {
        // One manager serves all boxes. It is static because the component is handed its address,
        // which must stay valid as long as a box exists.
        static LivePropertyManager manager(kBoxMembers);
        setPropertyManager(&manager);
    }
    int get(LiveObject&, uint32_t, Variant& value, Error*) override
    {
        value = number;
        return kDone;
    }
    int call(
        LiveObject& object, uint32_t id, const BasicArray& arguments, Variant& result, Error* error) override
    {
        if (id != 'show')
            return LiveComponent::call(object, id, arguments, result, error);
        // The script that runs here lets go of the object and all that belongs to it.
        object.release();
        // The object and this component are both read after the release above. That works only if
        // the caller, LiveObject::call, holds the object until the component has returned.
        result = object.getClassName() + " " + String::fromNumber(number);
        return kDone;
    }
    int number;
};

// A new object starts with one reference, and adopt takes that one over without adding another.
// Wrapping the pointer in a way that counts again would leave the object alive for good.
template <class T, class... Arguments> Ref<T> make(Arguments&&... arguments)
{
    return Ref<T>::adopt(new T(std::forward<Arguments>(arguments)...));
}

int countOfValues = 0;

// A value whose "x" stores the whole value again where it came from.
struct Value : LiveObject
{
    // Fixed numbers let the tests use 1 and "x", or 2 and "inner", for the same property.
    explicit Value(const char* name = "Value")
        : LiveObject(name)
    {
        ++countOfValues;
        defineIDForName("x", 1, kReadWriteProperty);
        defineIDForName("inner", 2, kReadWriteProperty);
    }
    ~Value() override { --countOfValues; }
    using LiveObject::put;
    // Stores first and reports afterwards, so an owner is told only of a value that was accepted.
    // An owner that is a Value is reached through this same method, which is how one write climbs
    // a whole chain. The count rises before anything can fail, so refused writes count too.
    int put(uint32_t id, const Variant& value, Error* error) override
    {
        ++writes;
        if (int code = LiveObject::put(id, value, error))
            return code;
        return invokeAutostore(error);
    }
    // The copy is a fresh Value with the default name and no stored properties. Its first
    // reference goes to the caller.
    int clone(LiveObject*& copy) override
    {
        copy = new Value;
        return kDone;
    }
    int writes = 0;
};

}

TEST(LiveObject, FindsMembersThroughItsComponents)
{
    auto object = make<LiveObject>("Box");
    // The temporary Ref ends with this statement, so the component lives on only through the
    // reference the object takes.
    object->addComponent(make<BoxComponent>(1).get());
    object->addComponent(make<BoxComponent>(2).get());

    uint32_t id = 0, kind = 0;
    EXPECT_EQ(object->getIDForName("bounds", id, kind, kJavaScriptNames), kDone);
    EXPECT_EQ(id, uint32_t { 'bnds' });
    EXPECT_EQ(kind, kReadWriteProperty);
    EXPECT_EQ(object->getIDForName("", id, kind, kJavaScriptNames), kUnknownMember);
    EXPECT_EQ(object->getIDForName("name", id, kind, kJavaScriptNames), kUnknownMember);
    // The earlier successful lookup left kReadWriteProperty in kind, so this shows that a failed
    // lookup overwrites it.
    EXPECT_EQ(kind, kUnknownMemberKind);
    EXPECT_EQ(object->getType('name'), kReadOnlyProperty);

    String name;
    EXPECT_EQ(object->getNameForID('bnds', name, kNamingMask), kDone);
    EXPECT_EQ(name, "bounds");

    Variant value;
    EXPECT_EQ(object->get('prnt', value, nullptr), kDone);
    EXPECT_EQ(value, Variant(2)) << "the component attached last answers";

    struct Shy : BoxComponent
    {
        using BoxComponent::BoxComponent;
        // Fails and fills in the error as well, so the test can see that a later component's
        // success also clears what was reported here.
        int get(LiveObject& object, uint32_t id, Variant&, Error* error) override
        {
            return setError(object, kUnknownMember, id, error);
        }
    };
    auto shy = make<Shy>(3);
    object->addComponent(shy.get());
    Error error;
    EXPECT_EQ(object->get('prnt', value, &error), kDone) << "the next one knows it";
    EXPECT_EQ(value, Variant(2));
    EXPECT_TRUE(error.isEmpty());
    object->removeComponent(shy.get());

    object->put("note", "x");
    SimpleArray<uint32_t> ids;
    // The filter leaves out the read-only 'prnt' and the method 'show', and the two names of
    // 'bnds' give one entry. The second number belongs to "note", which the object numbered
    // itself, so only its kind is checked.
    EXPECT_EQ(object->enumerate(ids, kListReadWrite | kJavaScriptNames), kDone);
    ASSERT_EQ(ids.size(), 2u);
    EXPECT_EQ(ids[0], uint32_t { 'bnds' });
    EXPECT_EQ(object->getType(ids[1]), kReadWriteProperty);
}

TEST(LiveObject, SaysWhatIsWrongWithAnAccess)
{
    auto object = make<LiveObject>("Box");
    object->addComponent(make<BoxComponent>(1).get());
    Variant result;
    // The texts show how a member is named in an error: a name is used as given, a known number is
    // turned back into its name ('prnt' becomes "parent"), and a number without a name, such as
    // 12345, becomes "Value". The last case uses a collection created with false, which takes no
    // new properties.
    const struct
    {
        std::function<int(Error&)> access;
        int code;
        const char* text;
    } cases[] = {
        { [&](Error& error) { return object->get("depth", result, &error); }, 2, "depth is undefined" },
        { [&](Error& error) { return object->put('prnt', 1, &error); }, 46, "parent is read-only" },
        { [&](Error& error) { return object->put(12345, 1, &error); }, 2, "Value is undefined" },
        { [&](Error& error) { return object->call("hide", {}, result, &error); }, 24,
            "hide is not a function" },
        { [&](Error& error) { return object->call('bnds', {}, result, &error); }, 24,
            "bounds is not a function" },
        { [&](Error& error) { return make<LiveCollection>("Boxes", 0, false)->put("a", 1, &error); }, 46,
            "a is read-only" },
    };
    for (const auto& [access, code, text] : cases) {
        // A fresh Error for each case keeps one failure's text out of the next comparison.
        Error error;
        EXPECT_EQ(access(error), code) << text;
        EXPECT_EQ(error.getFullText(), text);
    }
}

TEST(LiveObject, KeepsPropertiesOfItsOwn)
{
    auto object = make<LiveObject>();
    Variant value;
    uint32_t id = 0, again = 0;
    EXPECT_EQ(object->createIDForName("a", id, kJavaScriptNames), kDone);
    // Asking again for an existing name must give the same number, or values stored under the
    // first would be lost from sight.
    EXPECT_EQ(object->createIDForName("a", again, kJavaScriptNames), kDone);
    EXPECT_EQ(id, again);
    EXPECT_EQ(object->put(id, 5, nullptr), kDone);
    EXPECT_EQ(object->createProperty("b", 6, kReadOnlyProperty | kNotEnumerated), kDone);
    EXPECT_EQ(object->get("b", value), kDone);
    EXPECT_EQ(value, Variant(6));

    SimpleArray<uint32_t> ids;
    // Only "a" is listed, because "b" was created with kNotEnumerated. It can still be read by
    // name.
    object->enumerate(ids, kJavaScriptNames);
    EXPECT_THAT(ids, ElementsAre(id));

    EXPECT_EQ(object->deleteID(id), kDone);
    EXPECT_EQ(object->deleteID(id), kUnknownMember);
    EXPECT_EQ(object->get("a", value), kUnknownMember);
    EXPECT_EQ(object->get("b", value), kDone);
    EXPECT_EQ(value, Variant(6));
}

TEST(LiveObject, MayGoWithinItsOwnOperation)
{
    // A plain pointer, since "show" gives up the only reference. A Ref would release it a second
    // time.
    auto* object = new LiveObject("Box");
    object->addComponent(make<BoxComponent>(7).get());
    Variant result;
    EXPECT_EQ(object->call("show", {}, result), kDone);
    EXPECT_EQ(result, Variant("Box 7"));
}

TEST(LiveObject, TellsItsEnd)
{
    struct Watcher : Listener
    {
        bool notify(Broadcaster*, Message& message) override
        {
            EXPECT_EQ(message.object, watched);
            heard.push_back(message.code);
            return false;
        }
        // Kept as a bare address because it is only compared. When kObjectDeleted arrives the
        // object is already on its way out.
        void* watched = nullptr;
        std::vector<uint32_t> heard;
    } watcher;

    auto object = make<LiveObject>();
    watcher.watched = object.get();
    object->getBroadcaster().addListener(watcher);
    object->invalidate();
    object->invalidate();
    object.reset();
    // Two calls of invalidate give one message, and the end of the object gives its own.
    EXPECT_THAT(watcher.heard, ElementsAre(kObjectInvalidated, kObjectDeleted));
}

TEST(Autostore, WritesAChangedValueBackThroughAllItsOwners)
{
    auto application = make<Value>();
    auto color = make<Value>();
    auto part = make<Value>();
    color->setAutostore(application.get(), 2);
    part->setAutostore(color.get(), 2);
    // The write runs part.x = 255, then color.inner = part, then application.inner = color. Each
    // step stores the object that changed, not the bare 255, and the application is written once.
    EXPECT_EQ(part->put(1, 255, nullptr), kDone);

    Variant stored;
    EXPECT_EQ(application->get("inner", stored), kDone);
    EXPECT_EQ(stored.getLiveObject(), color.get());
    EXPECT_EQ(color->get("inner", stored), kDone);
    EXPECT_EQ(stored.getLiveObject(), part.get());
    EXPECT_EQ(application->writes, 1);
}

TEST(Autostore, EndsInACircle)
{
    auto first = make<Value>();
    auto second = make<Value>();
    first->setAutostore(second.get(), 1, LiveObject::ParentHold::Weak);
    second->setAutostore(first.get(), 2, LiveObject::ParentHold::Weak);
    // The write goes round once: first.x = 1, second.x = first, first.inner = second. There the
    // chain stops, which leaves two writes on first and one on second.
    EXPECT_EQ(first->put("x", 1), kDone);
    EXPECT_EQ(first->writes, 2);
    EXPECT_EQ(second->writes, 1);
    // The round trip left each object stored in a property of the other. Dropping the properties
    // of first breaks that ring, so both can be freed.
    first->deleteDynamicProperties();
}

TEST(Autostore, LeavesNothingBehind)
{
    ASSERT_EQ(countOfValues, 0);
    Error error;
    {
        // The owner holds the value itself, so the value must not hold the owner.
        auto owner = make<Value>();
        auto held = make<Value>();
        owner->put(1, Variant(held), nullptr);
        held->setAutostore(owner.get(), 1, LiveObject::ParentHold::Weak);
        // Frees the owner while held still names it as its parent. The weak link must then count
        // as no owner at all, so the next write succeeds.
        owner.reset();
        EXPECT_EQ(countOfValues, 1);
        EXPECT_EQ(held->put(1, 3, &error), kDone) << "the value stands alone now";
    }
    EXPECT_EQ(countOfValues, 0);

    auto owner = make<Value>();
    auto value = make<Value>();
    value->setAutostore(owner.get(), 1);
    // Unlike an owner that is gone, one that exists but is invalid makes the write fail, and the
    // error names the property the write was meant for.
    owner->invalidate();
    EXPECT_EQ(value->put(1, 3, &error), kInvalidObject);
    EXPECT_EQ(error.getFullText(), "x is no longer valid");
}

TEST(Factories, MakeObjectsUntilRemoved)
{
    auto prototype = make<Value>("Factory");
    prototype->setObjectID('Fact');
    // The flags choose the name spaces of the factory: "Factory" is found among script names,
    // 'Fact' among COM names, and neither among terminology names.
    ASSERT_EQ(LiveObject::addFactory(prototype.get(), kJavaScriptNames | kComNames), kDone);
    EXPECT_EQ(LiveObject::getFactory("Factory"), prototype.get());
    EXPECT_EQ(LiveObject::getFactory("Factory", kTerminologyNames), nullptr);

    // create returns an object whose one reference belongs to the caller, so it is adopted.
    // Removing a factory twice, as below, does no harm.
    auto made = Ref<LiveObject>::adopt(LiveObject::create('Fact', kComNames));
    ASSERT_TRUE(made);
    EXPECT_EQ(made->referenceCount(), 1);
    EXPECT_EQ(LiveObject::create('Fact', kTerminologyNames), nullptr);
    EXPECT_EQ(LiveObject::create('none', kComNames), nullptr);

    LiveObject::removeFactory("Factory");
    LiveObject::removeFactory("Factory");
    EXPECT_EQ(LiveObject::getFactory("Factory"), nullptr);
    EXPECT_EQ(prototype->referenceCount(), 1);
}

TEST(LiveArray, BehavesLikeAScriptArray)
{
    auto array = make<LiveArray>("Bounds", 'lnth');
    auto owner = make<Value>();
    array->setAutostore(owner.get(), 1);
    // Writing index 2 of an empty array makes its length 3 with two empty items before it, hence
    // ",,30". The owner is told once, not once for each added item.
    EXPECT_EQ(array->putByIndex(2, 30, nullptr), kDone);
    EXPECT_EQ(owner->writes, 1);

    Variant value;
    EXPECT_EQ(array->get("length", value), kDone);
    EXPECT_EQ(value, Variant(3));
    EXPECT_EQ(Variant(array).toString(), ",,30");
    EXPECT_EQ(array->getByIndex(3, value, nullptr), kOutOfRange);
    // Far too large an index is refused instead of growing the array to reach it.
    EXPECT_EQ(array->putByIndex(4000000000u, 1, nullptr), kOutOfRange);
    EXPECT_EQ(array->put("length", -1), kOutOfRange);
    EXPECT_EQ(array->put("length", 1), kDone);
    EXPECT_EQ(array->items().length(), 1u);
    // The pointer comes back untyped, so it must be exactly the address of the LiveCollection
    // part.
    EXPECT_EQ(array->getAs(' col'), static_cast<LiveCollection*>(array.get()));
}
