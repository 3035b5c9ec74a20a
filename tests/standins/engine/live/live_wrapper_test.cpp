/*
 * Runs scripts against native objects and checks what the scripts see: members, errors, identity
 * and lifetime. Layer, Layers and Modes are small host classes that the fixture publishes as
 * globals, and expect runs pairs of script and expected text in one engine, so a row sees what
 * earlier rows changed. A failed script yields its error as "number: message". Layer::alive counts
 * the native layers, which lets the lifetime tests tell whether wrappers and properties keep
 * objects or let them go. When the fixture ends, it gives up its own references and destroys the
 * engine before it requires that count to be zero.
 */
#include "tests/standins/engine/script_fixture.h"

#include "standins/engine/live_collection.h"
#include "standins/engine/live_component.h"
#include "standins/engine/live_property_manager.h"
#include "standins/engine/memory.h"
#include "standins/engine/script_object.h"
#include <map>

using namespace VxCore;

namespace {

// Codes that come without a text, so scripts see them as "1302: Unknown error" and "1320: Unknown
// error".
constexpr int kNoSuchElement = 1302;
constexpr int kNoSuchValue = 1320;

// A layer of a small picture: a name to read and write, an id that refuses to change, and methods.
class Layer : public LiveObject
{
public:
    explicit Layer(const char* name = "")
        : LiveObject("Layer")
        , m_name(name)
    {
        // "broken" is kept out of listings because reading it throws: for-in, Object.keys and
        // JSON.stringify over a layer would otherwise run into it. The empty row ends the table.
        static const LivePropertyInfo kMembers[] = {
            { "name", 'pnam', kJavaScriptNames | kReadWriteProperty, "string" },
            { "id", 'ID  ', kJavaScriptNames | kReadOnlyProperty, "number" },
            { "rename", 'renm', kJavaScriptNames | kMethod, "Layer,name:string" },
            { "broken", 'brkn', kJavaScriptNames | kNotEnumerated | kReadWriteProperty, "undefined" },
            { "fail", 'fail', kJavaScriptNames | kMethod, "undefined" },
            {},
        };
        static LivePropertyManager names(kMembers);
        setPropertyManager(&names);
        setVocabulary(&names);
        ++alive;
    }
    ~Layer() override { --alive; }

    // The copy has an empty name. For an object made by a script, the name comes from initialize
    // afterwards.
    int clone(LiveObject*& copy) override
    {
        copy = new Layer;
        return kDone;
    }
    int initialize(const BasicArray& arguments, Error* error) override
    {
        // Makes "new Layer" without arguments fail with "20: Missing argument".
        if (arguments.isEmpty())
            return setError(*this, kMissingArgument, 0, error);
        m_name = arguments[0].toString();
        return kDone;
    }
    // Throws instead of returning a code, so the tests cover a C++ exception that leaves a host
    // method. The entry pushed last stands on top: scripts see number 8800 and its text first,
    // then "- The host said no" on a line of its own.
    static void fail()
    {
        Error failure(-50, "The host said no");
        failure.push(8800, "General error");
        throw failure;
    }
    int get(uint32_t id, Variant& value, Error* error) override
    {
        if (id == 'brkn')
            fail();
        // Other numbers belong to properties that scripts added, such as layer.note, and the base
        // class stores those. put makes the same split.
        if (id != 'pnam' && id != 'ID  ')
            return LiveObject::get(id, value, error);
        value = id == 'pnam' ? Variant(m_name) : Variant(7);
        return kDone;
    }
    int put(uint32_t id, const Variant& value, Error* error) override
    {
        if (id == 'brkn')
            fail();
        // Returns a bare code without filling in the error, so the script gets "1282: Unknown
        // error".
        if (id == 'ID  ')
            return 1282;
        if (id != 'pnam')
            return LiveObject::put(id, value, error);
        // The conversion runs before the assignment. If it fails, as with a script's toString that
        // throws, the old name stays.
        m_name = value.toString();
        return kDone;
    }
    int call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error) override
    {
        if (id == 'fail')
            fail();
        m_name = arguments[0].toString();
        // Returns the layer itself, which must reach the script as the wrapper it already has:
        // layer.rename('Bay') === layer.
        result = this;
        return kDone;
    }
    void toString(String& text) override { text = u"[Layer " + m_name + u"]"; }

    // Includes layers held by native code and the factory's prototype, so the lifetime tests
    // compare with a count taken beforehand instead of with zero.
    static inline int alive = 0;

private:
    String m_name;
};

// Takes any name for that of a layer, as collections of the object model do.
class Layers : public LiveCollection
{
public:
    explicit Layers(std::initializer_list<const char*> names)
        : LiveCollection("Layers", 0, false)
    {
        for (const char* name : names)
            m_layers.push_back(Ref<Layer>::adopt(new Layer(name)));
    }
    // Accepts whatever name it is given, so a lookup proves nothing. Whether a layer exists shows
    // only in get, which finds the name again through m_names. Each request is noted in asked, so
    // a test can check which names never got this far.
    int getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override
    {
        asked.push_back(name);
        id = name == u"add" ? 'add ' : getNextID();
        kind = name == u"add" ? kMethod : kReadOnlyProperty;
        m_names[id] = name;
        return kDone;
    }
    int get(uint32_t id, Variant& value, Error* error) override
    {
        // Compares with the names the layers have now, so a renamed layer is found under its new
        // name. With equal names the first layer wins.
        for (const auto& layer : m_layers) {
            Variant name;
            layer->get('pnam', name, nullptr);
            if (name == Variant(m_names[id])) {
                value = layer;
                return kDone;
            }
        }
        return kNoSuchElement;
    }
    int call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error) override
    {
        // Uses the first argument and ignores the rest. That lets forEach(layers.add) work,
        // although forEach also passes the index and the array.
        m_layers.push_back(Ref<Layer>::adopt(new Layer(arguments[0].toString().toUtf8().c_str())));
        result = m_layers.back();
        return kDone;
    }
    int getLength(uint32_t& length, Error*) override
    {
        length = static_cast<uint32_t>(m_layers.size());
        return kDone;
    }
    int getByIndex(uint32_t index, Variant& value, Error*) override
    {
        // The script sees this refusal as undefined, as with a real array: layers[3] of three
        // layers.
        if (index >= m_layers.size())
            return kOutOfRange;
        value = m_layers[index];
        return kDone;
    }

    std::vector<String> asked;

private:
    std::vector<Ref<Layer>> m_layers;
    std::map<uint32_t, String> m_names;
};

// Refuses every name but one.
class Modes : public LiveObject
{
public:
    // Sets number and kind even when it refuses, so a caller must go by the returned code. Scripts
    // see a refusal in two ways: Mode.NOSUCH raises error 1320, while 'NOSUCH' in Mode is just
    // false.
    int getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t) override
    {
        id = 'norm';
        kind = kReadOnlyProperty;
        return name == u"NORMAL" ? int { kDone } : kNoSuchValue;
    }
    int get(uint32_t, Variant& value, Error*) override
    {
        value = 1;
        return kDone;
    }
};

class LiveWrapperTest : public ScriptTest
{
protected:
    LiveWrapperTest()
    {
        // The temporary Ref ends here, so the factory list keeps the prototype alive until
        // removeFactory.
        LiveObject::addFactory(Ref<Layer>::adopt(new Layer).get(), kJavaScriptNames);
        // One layer is called "map" on purpose, to clash with the array method of that name.
        layers = Ref<Layers>::adopt(new Layers { "Sky", "Sea", "map" });
        define("layers", layers);
        define("layer", Ref<Layer>::adopt(new Layer("Land")));
        define("fixed", Ref<LiveObject>::adopt(new LiveObject("Fixed", false)));
        define("Mode", Ref<Modes>::adopt(new Modes));
    }
    ~LiveWrapperTest() override
    {
        // The order matters: the fixture's reference, the factory's prototype and what the engine
        // holds must all be gone before the count is checked. engine is cleared because the base
        // fixture's destructor still runs after this one.
        layers.reset();
        LiveObject::removeFactory("Layer");
        engine->destroy();
        engine = nullptr;
        EXPECT_EQ(Layer::alive, 0);
    }

    void expect(std::initializer_list<std::pair<const char*, const char*>> cases)
    {
        // Runs the rows in order in the same engine. Variables and changed names carry over, so
        // rows can't be reordered freely.
        for (auto [script, result] : cases)
            EXPECT_EQ(run(script), result) << script;
    }

    Ref<Layers> layers;
};

}

TEST_F(LiveWrapperTest, ShowsMembersAsAScriptExpects)
{
    // toString can be found in a layer but is not its own member, as with ordinary objects.
    // Listings show "name" and "id" but neither methods nor "broken". Mode.toString() gives the
    // usual object text even though Modes refuses that name.
    expect({
        { "layer.name", "Land" },
        { "layer.name = 'Isle'; layer.name + layer.id", "Isle7" },
        { "layer.rename('Bay') === layer && layer.name", "Bay" },
        { "layer + '|' + layer.toString() + '|' + String(layer.valueOf())",
            "[Layer Bay]|[Layer Bay]|[Layer Bay]" },
        { "layer.nosuch", "undefined" },
        { "typeof layer + typeof layer.rename + typeof layer.nosuch", "objectfunctionundefined" },
        { "['name' in layer, 'nosuch' in layer, 'toString' in layer, "
          "layer.hasOwnProperty('toString')].join()",
            "true,false,true,false" },
        { "var names = []; for (var name in layer) names.push(name); names.join()", "name,id" },
        { "Object.keys(layer).join() + JSON.stringify(layer)", "name,id{\"name\":\"Bay\",\"id\":7}" },
        { "Mode.NORMAL + ' ' + Mode.toString() + ('NOSUCH' in Mode)", "1 [object Object]false" },
    });
}

TEST_F(LiveWrapperTest, KeepsPropertiesThatScriptsAdd)
{
    // A function stored as a property gets the layer as this: 'Land' + '!' is "Land!". Properties
    // added by scripts are listed after the native ones and can be deleted, while the native
    // "name" can't. An object created with false refuses additions.
    expect({
        { "layer.note = { a: 1 }; layer.note.a++; layer.note.a", "2" },
        { "layer.call = function (x) { return this.name + x }; layer.call('!')", "Land!" },
        { "Object.keys(layer).join()", "name,id,note,call" },
        { "delete layer.note; layer.note + ' ' + ('note' in layer)", "undefined false" },
        { "layer.toString = function () { return 'mine' }; String(layer)", "mine" },
        { "delete layer.name", "false" },
        { "fixed.note = 1", "46: note is read-only" },
    });
}

TEST_F(LiveWrapperTest, TurnsFailuresIntoErrors)
{
    // An error keeps its number and both texts when it is caught and thrown again. The row that
    // reads layer.name after the failed conversion shows that the write left "Land" in place.
    expect({
        { "layer.id = 1", "1282: Unknown error" },
        { "layer.fail()", "8800: General error\n- The host said no" },
        { "layer.broken", "8800: General error\n- The host said no" },
        { "layer.broken = 1", "8800: General error\n- The host said no" },
        { "try { layer.fail() } catch (e) { [e instanceof Error, e.number, e.message].join() }",
            "true,8800,General error\n- The host said no" },
        { "try { layer.fail() } catch (e) { throw e }", "8800: General error\n- The host said no" },
        { "layer.name = { toString() { throw new Error('No text') } }", "1: No text" },
        { "layer.name", "Land" },
        { "Mode.NOSUCH", "1320: Unknown error" },
        { "layers.nosuch", "1302: Unknown error" },
    });
    // The leading line break puts the call on the second line, and 1 is expected below, so lines
    // count from zero.
    run("\nlayer.fail()");
    EXPECT_EQ(engine->getError().getTop().line, 1);
}

TEST_F(LiveWrapperTest, TakesCollectionsForArrays)
{
    // Spreading gives three items but concat adds the collection as one, so 3 + 1 is 4. The layer
    // "map" stands before the array method, while filter is still the method because no layer has
    // that name.
    expect({
        { "layers.length + ' ' + layers[1].name + ' ' + layers[3]", "3 Sea undefined" },
        { "var names = []; for (const layer of layers) names.push(layer.name); names.join()", "Sky,Sea,map" },
        { "var keys = []; for (var key in layers) keys.push(key); keys.join()", "0,1,2" },
        { "Array.prototype.map.call(layers, layer => layer.name).join()", "Sky,Sea,map" },
        { "layers.filter(layer => layer.name != 'Sea').length", "2" },
        { "[...layers].length + [].concat(layers).length", "4" },
        { "layers.Sky === layers[0]", "true" },
        { "layers.map.name", "map" },
        { "['Sea' in layers, 'nosuch' in layers, 2 in layers, 3 in layers].join()", "true,false,true,false" },
        { "layers[0] = 1", "7: Refused: 0" },
    });
    // The rows above have asked for many names. Clearing the list leaves only what the next two
    // scripts ask for.
    layers->asked.clear();
    run("String(layers) + layers.valueOf() + layers.constructor + layers.hasOwnProperty('length')");
    // await looks for a "then" on its value. A collection that accepts any name must not be asked
    // for it, nor for toString, valueOf, constructor or hasOwnProperty.
    run("(async () => (await layers).length)()");
    EXPECT_THAT(layers->asked, testing::IsEmpty());
}

TEST_F(LiveWrapperTest, ReachesArrayItemsByNameToo)
{
    struct Size : LiveArray
    {
        Size()
            : LiveArray("Size", 'lnth')
        {
            static const LivePropertyInfo kMembers[] = {
                { "width", 1, kJavaScriptNames | kReadWriteProperty, "number" },
                { "height", 2, kJavaScriptNames | kReadWriteProperty, "number" },
                {},
            };
            static LivePropertyManager names(kMembers);
            setPropertyManager(&names);
            items() = { 30, 40 };
        }
        // Keeps the length at two. Writing index 2 would need a longer array, so it fails with "2
        // is read-only".
        int putLength(uint32_t, Error*) override { return kReadOnly; }
        int get(uint32_t id, Variant& value, Error* error) override
        {
            // Numbers 1 and 2 stand for indexes 0 and 1, so "width" and "height" are other names
            // for the two items and not values of their own.
            return id == 1 || id == 2 ? getByIndex(id - 1, value, error) : LiveArray::get(id, value, error);
        }
        int put(uint32_t id, const Variant& value, Error* error) override
        {
            return id == 1 || id == 2 ? putByIndex(id - 1, value, error) : LiveArray::put(id, value, error);
        }
    };
    auto owner = Ref<LiveObject>::adopt(new LiveObject("Button"));
    auto size = Ref<Size>::adopt(new Size);
    owner->put("size", size);
    define("button", owner);
    // height = 50 changes item 1 and size[0]++ turns 30 into 31, so the text is "31,50" and width
    // reads 31. In the next row 2 joined with "0,1" gives "20,1": the keys are the indexes,
    // without "width" and "height".
    expect({
        { "button.size.height = 50; button.size[0]++; button.size + ' ' + button.size.width", "31,50 31" },
        { "[...button.size].length + Object.keys(button.size).join()", "20,1" },
        { "button.size[2] = 1", "46: 2 is read-only" },
    });
}

TEST_F(LiveWrapperTest, IsOneObjectForEachObject)
{
    // A native object has one wrapper per engine however it is reached, by index or by name, and
    // its methods keep their identity too. Without that, === and WeakMap keys would fail between
    // two reads.
    EXPECT_EQ(run("var kept = layers[0]; kept === layers[0] && kept.rename === layers[0].rename"), "true");
    EXPECT_EQ(run("var marks = new WeakMap([[kept, 'marked']]); marks.get(layers.Sky)"), "marked");
    EXPECT_EQ(run("layers[0] === layers[1] || layers[0].rename === layers[1].rename"), "false");
}

TEST_F(LiveWrapperTest, LetsMethodsBeTakenOff)
{
    // A method remembers the object it was read from. It uses that object when called without one
    // or with something that is no layer, such as {}, but a real layer passed through call takes
    // its place. The last row adds two layers to three.
    expect({
        { "var rename = layers[0].rename; rename('Air').name + layers[0].name", "AirAir" },
        { "rename.call(layers[1], 'Lake'); layers[0].name + layers[1].name", "AirLake" },
        { "rename.call({}, 'Fog'); layers[0].name", "Fog" },
        { "['A', 'B'].forEach(layers.add); layers.length", "5" },
    });
}

TEST_F(LiveWrapperTest, MakesObjectsOfRegisteredClasses)
{
    VxScript::Engine* second = makeEngine();
    // Both engines build their own Layer constructor from the one registered factory, and each
    // must pass the same checks.
    for (VxScript::Engine* each : { engine, second }) {
        EXPECT_EQ(run(*each, "var made = new Layer('New'); made.name"), "New");
        EXPECT_EQ(
            run(*each, "made instanceof Layer && made.constructor === Layer && typeof Layer"), "function");
        EXPECT_EQ(run(*each, "({}) instanceof Layer"), "false");
        EXPECT_EQ(run(*each, "Layer('Old').name"), "Old");
        EXPECT_EQ(run(*each, "new Layer"), "20: Missing argument");
        EXPECT_EQ(
            run(*each, "Layer.prototype.twice = function () { return this.name + this.name }; made.twice()"),
            "NewNew");
    }
    EXPECT_EQ(run("var Kept = Layer; layer instanceof Layer"), "true");
    LiveObject::removeFactory("Layer");
    // Removing the factory takes the name away in both engines. A constructor kept in a variable
    // can still be called but no longer makes objects, which gives a different message.
    EXPECT_EQ(run("new Layer('x')"), "2: Layer is not defined");
    EXPECT_EQ(run("new Kept('x')"), "2: Layer is undefined");
    EXPECT_EQ(run(*second, "typeof Layer"), "undefined");
    // The fixture destroys only engine, so this one has to go here, with the layers it holds,
    // before the final count.
    second->destroy();
}

TEST_F(LiveWrapperTest, ReleasesObjectsThatNoScriptHolds)
{
    int before = Layer::alive;
    // Nothing here asks for a collection, so a smaller count proves that some ran during the loop.
    EXPECT_EQ(run("for (var i = 0; i < 200000; i++) new Layer('x'); i"), "200000");
    EXPECT_LT(Layer::alive, before + 200000) << "collections run while the script does";
}

TEST_F(LiveWrapperTest, FreesObjectsThatHoldEachOther)
{
    VxScript::Engine* second = makeEngine();
    int before = Layer::alive;
    // Builds a ring: button holds itself and other, and other holds button. other never gets an
    // owner, so the last expression fails, but the ring already stands.
    EXPECT_EQ(run(*second,
                  "var button = new Layer('a'), other = new Layer('b'); button.self = button;"
                  "button.owner = other; other.button = button; other.owner.self"),
        "21: other.owner is undefined");
    EXPECT_EQ(Layer::alive, before + 2);
    second->destroy();
    // The ring can't empty its own counts, so destroying the engine has to break it.
    EXPECT_EQ(Layer::alive, before);
}

TEST_F(LiveWrapperTest, FreesObjectsWithPropertiesThatNobodyReaches)
{
    const int before = Layer::alive;
    // The scripts hide a layer behind a plain property, a function that refers back to it, a pair
    // that hold each other, and a list with the layer inside. The long chain links 100000 layers,
    // and its two global variables are set to null because they would otherwise keep it reachable.
    for (const char* script : {
             "new Layer('a').note = 1",
             "new Layer('a').onClick = function () { return 1 }",
             "(function () { var a = new Layer('a'); a.onClick = function () { return a } })()",
             "(function () { var a = new Layer('a'), b = new Layer('b'); a.next = b; b.next = a })()",
             "(function () { var a = new Layer('a'); a.list = [{ self: a }] })()",
             "for (var i = 0, last = null; i < 100000; ++i) { var l = new Layer('x'); l.next = last; last = "
             "l }"
             "last = l = null",
             "(class extends Layer { constructor() { super('a'); this.note = () => this } }).name",
         }) {
        run(script);
        // Collects after each script, so a leak is reported with the script that caused it.
        collect();
        EXPECT_EQ(Layer::alive, before) << script;
    }
}

TEST_F(LiveWrapperTest, KeepsWhatSomebodyReaches)
{
    define("memory", Ref<Collector>::adopt(new Collector));
    VxScript::Engine* second = makeEngine();
    second->getService<VxScript::LiveObjectAPI>()->getGlobalObject()->createProperty(
        "shared", layers, kReadWriteProperty);
    // The counterpart of the previous test: here the objects are still in use, some of them
    // reached only through a property of another layer. memory.free is read in the middle of the
    // scripts, so the objects have to survive while code is running.
    expect({
        { "var a = new Layer('a'); a.next = new Layer('b'); a.next.call = function () { return this.name };"
          "memory.free; a.next.call()",
            "b" },
        { "var marks = new WeakMap([[layers[0], 'marked']]); layers[1].note = { kind: 'sea' }; memory.free;"
          "marks.get(layers[0]) + layers[1].note.kind",
            "markedsea" },
        { "class Own extends Layer { twice() { return this.name + this.name } }"
          "a.own = new Own('c'); memory.free; a.own.twice()",
            "cc" },
        { "(function () { var self = new Layer('d'); self.tell = function () { memory.free; return self.name "
          "};"
          "return self.tell() })()",
            "d" },
    });

    // Native code holds a function, and an object with one.
    Variant function;
    Variant object;
    engine->evaluate("(function () { var name = 'kept'; return function () { return name } })()", function);
    engine->evaluate(
        "(function () { var l = new Layer('held'); l.tell = function () { return l.name }; return l })()",
        object);
    // By now only the two Variants hold the function and the layer. What they reach in turn must
    // stay as well: the variable "name" of the finished outer function, and the function "tell"
    // that refers back to its layer.
    collect();
    Variant result;
    EXPECT_EQ(function.getScriptObject()->apply({}, {}, result), kDone);
    EXPECT_EQ(result, Variant("kept"));
    EXPECT_EQ(object.getLiveObject()->invoke("tell", {}, result), kDone);
    EXPECT_EQ(result, Variant("held"));

    // The note was written by a script of the first engine, so properties belong to the native
    // object and are shared by its wrappers.
    EXPECT_EQ(run(*second, "shared[1].note.kind"), "sea");
    second->destroy();
}

TEST_F(LiveWrapperTest, RefusesInvalidObjects)
{
    EXPECT_EQ(run("var made = new Layer('New'); made.name"), "New");
    VxScript::Engine::invalidateClassAll("Layer");
    // The script keeps its wrapper and learns of the end only when it uses it. The collection has
    // another class name and goes on working.
    EXPECT_EQ(run("made.name"), "45: Layer is no longer valid");
    EXPECT_EQ(run("layers.length"), "3");
}

TEST_F(LiveWrapperTest, SharesTheGlobalObject)
{
    struct Clock : LiveComponent
    {
        Clock()
        {
            static const LivePropertyInfo kMembers[] = {
                { "hour", 1, kJavaScriptNames | kReadWriteProperty, "number" },
                { "tick", 2, kJavaScriptNames | kMethod, "number" },
                {},
            };
            static LivePropertyManager names(kMembers);
            setPropertyManager(&names);
        }
        int get(LiveObject&, uint32_t, Variant& value, Error*) override
        {
            // The member number needs no check, because "hour" is the only property in the table
            // and "tick" the only method.
            value = hour;
            return kDone;
        }
        int put(LiveObject&, uint32_t, const Variant& value, Error*) override
        {
            hour = value.toInteger();
            return kDone;
        }
        int call(LiveObject&, uint32_t, const BasicArray&, Variant& result, Error*) override
        {
            result = ++hour;
            return kDone;
        }
        int hour = 5;
    };
    LiveObject* global = engine->getService<VxScript::LiveObjectAPI>()->getGlobalObject();
    auto clock = Ref<Clock>::adopt(new Clock);
    global->addComponent(clock.get());
    expect({
        { "hour = 8; tick() + hour", "18" },
        { "var tick = 1; tick", "1" },
        { "free = 2; free + typeof nosuch", "2undefined" },
    });
    EXPECT_EQ(clock->hour, 9);

    global->put("free", 3);
    define("layer", 4);
    define("arguments", layers);
    EXPECT_EQ(run("arguments.length"), "3");
    // "free" stays 2 because the script made its own, whereas "layer" was only ever a shared name
    // and so shows the new value 4.
    EXPECT_EQ(run("free + ' ' + layer"), "2 4") << "a script's own variable stands before a shared name";
    global->removeComponent(clock.get());
    EXPECT_EQ(run("typeof hour"), "undefined");
}

namespace {

struct Picture : LiveObject, MemoryHolder
{
    Picture()
        : LiveObject("Picture")
    {
        mostAlive = std::max(mostAlive, ++alive);
        // Not a reference: it is good only while that picture lives.
        latest = this;
    }
    ~Picture() override { --alive; }
    int clone(LiveObject*& copy) override
    {
        copy = new Picture;
        return kDone;
    }
    int initialize(const BasicArray&, Error*) override { return kDone; }
    using LiveObject::getAs;
    void* getAs(uint32_t number) const override
    {
        // MemoryHolder is a second base with its own address inside the object. The cast to it
        // must come before the pointer loses its type, or the caller would read the wrong part.
        return number == MemoryHolder::kInterfaceID
            ? const_cast<MemoryHolder*>(static_cast<const MemoryHolder*>(this))
            : LiveObject::getAs(number);
    }
    std::size_t getHeldMemory() const override { return size; }
    // Speaks for one picture at a time, and lets a picture stay that no script reaches.
    bool isInUse() const override { return this == shown; }

    static inline std::size_t size = 16 << 20;
    static inline int alive = 0;
    static inline int mostAlive = 0;
    static inline Picture* latest = nullptr;
    static inline Picture* shown = nullptr;
};

}

TEST_F(LiveWrapperTest, LetsGoOfLargeObjectsInTime)
{
    LiveObject::addFactory(Ref<Picture>::adopt(new Picture).get(), kJavaScriptNames);
    EXPECT_EQ(run("for (var i = 0; i < 200; i++) new Picture; i"), "200");
    // 200 pictures of 16 MiB each claim 3200 MiB. Fewer than 50 at once means the claimed size
    // drives the collections, since the objects themselves are small.
    EXPECT_LT(Picture::mostAlive, 50);

    // Ends in 0 so that the picture is not the result of the script, which could keep it alive.
    run("new Picture; 0");
    Picture::shown = Picture::latest;
    collect();
    // The factory's prototype and the shown picture. Once shown is cleared, only the prototype is
    // left.
    EXPECT_EQ(Picture::alive, 2);

    Picture::shown = nullptr;
    run("0");
    collect();
    EXPECT_EQ(Picture::alive, 1);

    // What scripts write into small ones counts, too.
    Picture::size = Picture::mostAlive = 0;
    // The pictures now claim no memory, so only the written text, 8388608 characters long, can
    // make the engine collect early.
    run("var text = 'x'.repeat(1 << 23); for (i = 0; i < 50; i++) new Picture().note = text; 0");
    EXPECT_LT(Picture::mostAlive, 30);
    // The fixture removes only "Layer", so this factory must be taken out here.
    LiveObject::removeFactory("Picture");
}
