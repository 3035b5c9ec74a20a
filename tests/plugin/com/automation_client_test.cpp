/*
 * Drives the plug-in over COM by class ids and member names, and checks the outcome from both the
 * client's side and the editor's. Value owns what goes in and out of a call, while the fixture's
 * call() looks up the names, orders the arguments, invokes the member and leaves the HRESULT in a
 * shared field. That field has to be read before the next call overwrites it. Some tests go past
 * call() to the raw interfaces for enumeration, type information and creation, and two compare the
 * tables of members and constants behind them.
 */
#include "exposure/lookup.h"
#include "exposure/script_class.h"
#include "framework/core/process/environment.h"
#include "plugin/com/com_ids.h"
#include "standins/windows/com_servers.h"
#include "standins/windows/modules.h"
#include "standins/windows/type_library.h"
#include "tests/objectmodel/script_fixture.h"
#include <map>
#include <sstream>

// Another program, which knows nothing of the plug-in but its classes' ids.

namespace {

// A value that clears itself, and its text for comparisons.
struct Value : VARIANT
{
    Value() = default;
    Value(int32_t number) { vt = VT_I4, lVal = number; }
    Value(double number) { vt = VT_R8, dblVal = number; }
    Value(bool truth) { vt = VT_BOOL, boolVal = truth ? VARIANT_TRUE : VARIANT_FALSE; }
    // The text is copied, so the caller's literal stays its own and VariantClear frees the copy.
    Value(const char16_t* text) { vt = VT_BSTR, bstrVal = SysAllocString(text); }
    Value(IDispatch* object)
    {
        vt = VT_DISPATCH, pdispVal = object;
        // VariantClear releases the object, so the Value needs a reference of its own. The caller
        // still has to give back the one it holds.
        if (object)
            object->AddRef();
    }
    // The lower bound can be other than zero, since COM arrays may start at any index.
    Value(std::initializer_list<double> numbers, LONG first = 0)
    {
        const SAFEARRAYBOUND bound { static_cast<ULONG>(numbers.size()), first };
        vt = VT_ARRAY | VT_VARIANT;
        parray = SafeArrayCreate(VT_VARIANT, 1, &bound);
        // Wider than LONG because the last step goes one past the last index. With two numbers
        // from INT32_MAX - 1, the indices are 2147483646 and 2147483647, and the counter ends at
        // 2147483648.
        int64_t place = first;
        for (const double number : numbers) {
            const Value element(number);
            const auto index = static_cast<LONG>(place++);
            SafeArrayPutElement(parray, &index, static_cast<const VARIANT*>(&element));
        }
    }
    // Duplicates a text or an array and adds a reference to an object, so that both Values can be
    // cleared independently.
    Value(const Value& other) { VariantCopy(this, &other); }
    Value& operator=(const Value&) = delete;
    ~Value() { VariantClear(this); }

    // An array gives its elements with a space after each one, the last included: 3 and 4 become
    // "3 4 ". Types without a case here show as their number, so a comparison fails with a
    // readable text.
    std::string text() const
    {
        switch (vt) {
        case VT_I4:
            return std::to_string(lVal);
        case VT_R8:
            return VxCore::String::fromNumber(dblVal).toUtf8();
        case VT_BOOL:
            return boolVal ? "true" : "false";
        case VT_BSTR:
            // A BSTR carries its length, so the text is not cut at a null character inside it.
            return host::toUtf8({ bstrVal, SysStringLen(bstrVal) });
        case VT_DISPATCH:
            return pdispVal ? "object" : "null";
        case VT_ARRAY | VT_VARIANT: {
            LONG last = 0;
            SafeArrayGetUBound(parray, 1, &last);
            std::string all;
            // Reads from index 0, so it suits arrays with that lower bound, as the plug-in returns
            // them even for a position that was set with another bound.
            for (LONG i = 0; i <= last; ++i) {
                // SafeArrayGetElement hands out a copy, which this Value clears at the end of each
                // round.
                Value element;
                SafeArrayGetElement(parray, &i, static_cast<VARIANT*>(&element));
                all += element.text() + " ";
            }
            return all;
        }
        default:
            return "type " + std::to_string(vt);
        }
    }
};

// An argument passed by its parameter's name instead of its place.
struct Named
{
    const char16_t* name;
    Value value;
};

class AutomationClient : public ScriptTest
{
protected:
    AutomationClient()
    {
        // GetActiveObject hands over a reference, which the fixture keeps until its destructor.
        IUnknown* found = nullptr;
        EXPECT_EQ(GetActiveObject(Plexa::getComClassGuids('capp').classID, nullptr, &found), S_OK);
        application = static_cast<IDispatch*>(found);
    }
    // Runs before the destructor of the base class, so the object is given back while the fixture
    // below it still stands.
    ~AutomationClient() override { application->Release(); }

    // The result, or what the client learns of the error.
    Value call(IDispatch* object, const char16_t* name, WORD flags, std::vector<Value> arguments = {},
        const std::vector<Named>& named = {})
    {
        // GetIDsOfNames wants the member first and then names of its parameters. ids[0] is
        // therefore the member, and the ids from ids[1] on belong to the named arguments in the
        // same order.
        std::vector<WCHAR*> names { const_cast<WCHAR*>(name) };
        for (const Named& each : named)
            names.push_back(const_cast<WCHAR*>(each.name));
        std::vector<DISPID> ids(names.size());
        code = object->GetIDsOfNames(IID_NULL, names.data(), static_cast<UINT>(names.size()), 0, ids.data());
        if (code != S_OK)
            return { u"no such name" };

        // Invoke takes the named arguments first, in the order of their ids, and then the others
        // from last to first. Add(300, 200) with Name and Resolution becomes Harbour, 72, 200,
        // 300. These are plain VARIANT copies without ownership: the texts and objects in them
        // still belong to the Values of the caller, which outlive the call.
        std::vector<VARIANT> reversed;
        for (const Named& each : named)
            reversed.push_back(each.value);
        std::copy(arguments.rbegin(), arguments.rend(), std::back_inserter(reversed));
        DISPPARAMS parameters { reversed.data(), ids.data() + 1, static_cast<UINT>(reversed.size()),
            static_cast<UINT>(named.size()) };
        Value result;
        EXCEPINFO exception;
        code = object->Invoke(ids[0], IID_NULL, 0, flags, &parameters, &result, &exception, nullptr);
        // The exception is filled in only for this code. Other failures return the result as it
        // is, and the caller has to look at the code.
        if (code != DISP_E_EXCEPTION)
            return result;
        // The Value copies the text, so the strings of the exception, which belong to the client,
        // are freed here.
        Value description(exception.bstrDescription);
        SysFreeString(exception.bstrDescription);
        SysFreeString(exception.bstrSource);
        return description;
    }
    static HRESULT create(FourCharID classCode)
    {
        // CoCreateInstance writes the new object straight into the Value, which releases it on
        // return. After a failure the pointer is null and there is nothing to release.
        Value object(static_cast<IDispatch*>(nullptr));
        return CoCreateInstance(Plexa::getComClassGuids(classCode).classID, nullptr, CLSCTX_LOCAL_SERVER,
            IID_IDispatch, reinterpret_cast<void**>(&object.pdispVal));
    }
    Value get(IDispatch* object, const char16_t* name) { return call(object, name, DISPATCH_PROPERTYGET); }
    Value get(const Value& object, const char16_t* name) { return get(object.pdispVal, name); }

    IDispatch* application = nullptr;
    // What the last call gave, failed lookups of names included. Nested calls leave the code of
    // the outermost one, which ends last.
    HRESULT code = S_OK;
};

TEST_F(AutomationClient, DrivesTheEditor)
{
    EXPECT_EQ(get(application, u"Name").text(), "Oxbel Lumivorex");
    // Elements count from one here: 1 is "Back" and 2 is "Front". Their member names are found in
    // either case, as the next lines show.
    const Value document = call(application, u"Documents", DISPATCH_METHOD, { Value(2) });
    EXPECT_EQ(get(document, u"name").text(), "Front");
    EXPECT_EQ(get(document, u"Name").text(), "Front");

    for (const char16_t* name : { u"Count", u"Length" })
        EXPECT_EQ(get(get(application, u"Documents"), name).text(), "2") << host::toUtf8(name);

    const Value layers = get(document, u"ArtLayers");
    // Held to the end of the test, so the address cannot be reused and comparing pointers below
    // does prove identity.
    const Value layer = call(layers.pdispVal, u"Add", DISPATCH_METHOD);
    call(layer.pdispVal, u"Name", DISPATCH_PROPERTYPUT, { Value(u"Sky") });
    call(layer.pdispVal, u"Opacity", DISPATCH_PROPERTYPUT, { Value(40) });
    // Scripts count from zero, so the layer that is Item 1 for the client is layers[0] for them.
    EXPECT_EQ(run("activeDocument.layers[0].name + activeDocument.layers[0].opacity"), "Sky40");
    EXPECT_EQ(get(layer, u"Opacity").text(), "40");
    EXPECT_EQ(get(layer, u"Visible").text(), "true");
    EXPECT_EQ(get(get(document, u"Selection"), u"missing").text(), "no such name");
    EXPECT_EQ(code, DISP_E_UNKNOWNNAME);

    EXPECT_EQ(get(application, u"Visible").text(), "true");
    call(application, u"Visible", DISPATCH_PROPERTYPUT, { Value(false) });
    EXPECT_FALSE(editor.settings.isWindowVisible);

    // The same object as before, whatever way it was reached.
    EXPECT_EQ(call(layers.pdispVal, u"Item", DISPATCH_METHOD, { Value(1) }).pdispVal, layer.pdispVal);
    EXPECT_EQ(call(layers.pdispVal, u"Item", DISPATCH_METHOD, { Value(u"Sky") }).pdispVal, layer.pdispVal);
}

TEST_F(AutomationClient, GivesArgumentsByPlaceAndByName)
{
    const Value documents = get(application, u"Documents");
    // Two arguments by place and two by name in one call.
    const Value made = call(documents.pdispVal, u"Add", DISPATCH_METHOD, { Value(300), Value(200) },
        { { u"Name", Value(u"Harbour") }, { u"Resolution", Value(72) } });
    EXPECT_EQ(get(made, u"Name").text(), "Harbour");

    // A text that is no number is reported as an exception that tells the place of the argument,
    // counted from one.
    EXPECT_THAT(call(documents.pdispVal, u"Add", DISPATCH_METHOD, { Value(u"wide") }).text(),
        testing::HasSubstr("Illegal argument - argument 1"));
    EXPECT_EQ(code, DISP_E_EXCEPTION);
    int32_t width = 300;
    // Points at a local number. VariantClear leaves the target of a VT_BYREF value alone, so the
    // local is not freed. The plug-in does not follow the reference to the number but asks for a
    // numeric value.
    Value reference;
    reference.vt = VT_BYREF | VT_I4;
    reference.pvarVal = reinterpret_cast<VARIANT*>(&width);
    EXPECT_THAT(call(documents.pdispVal, u"Add", DISPATCH_METHOD, { reference }).text(),
        testing::HasSubstr("Numeric value expected"));
    // Too many arguments give a plain error code, without a description to read.
    const std::vector<Value> tooMany(20, Value(1));
    call(documents.pdispVal, u"Add", DISPATCH_METHOD, tooMany);
    EXPECT_EQ(code, E_INVALIDARG);
}

TEST_F(AutomationClient, GivesPointsAsArrays)
{
    // The layer that the script adds becomes the active one, through which the client then reaches
    // its text.
    run("activeDocument.artLayers.add().kind = LayerKind.TEXT");
    const Value text = get(get(get(application, u"ActiveDocument"), u"ActiveLayer"), u"TextItem");
    // The braces zero the VARIANT, which makes it VT_EMPTY.
    const Value nothing {};
    LONG second = 1;
    // Starts as two numbers. The second one is then replaced by the empty value, so the array has
    // the right length but one element that is no number.
    Value half { 1, 2 };
    Value nowhere;
    nowhere.vt = VT_BYREF | VT_VARIANT;
    SafeArrayPutElement(half.parray, &second, static_cast<const VARIANT*>(&nothing));
    // The order matters: the first two values are taken, and the later ones must leave the
    // position at 5, 6. Three numbers, a missing number and a reference in place of an array are
    // among those refused.
    const struct
    {
        Value value;
        std::string answer;
    } cases[] = {
        { Value({ 3, 4 }), "3 4 " },
        { Value({ 5, 6 }, INT32_MAX - 1), "5 6 " },
        { Value({ 7, 8, 9 }), "5 6 " },
        { half, "5 6 " },
        { nowhere, "5 6 " },
    };
    for (const auto& [value, answer] : cases) {
        call(text.pdispVal, u"Position", DISPATCH_PROPERTYPUT, { value });
        EXPECT_EQ(get(text, u"Position").text(), answer);
    }
}

TEST_F(AutomationClient, MakesValueObjects)
{
    IDispatch* options = nullptr;
    ASSERT_EQ(CoCreateInstance(Plexa::getComClassGuids('cSJP').classID, nullptr, CLSCTX_LOCAL_SERVER,
                  IID_IDispatch, reinterpret_cast<void**>(&options)),
        S_OK);
    // 11 is accepted and kept, while 13 is above the maximum and gives an exception that says so.
    call(options, u"Quality", DISPATCH_PROPERTYPUT, { Value(11) });
    EXPECT_EQ(get(options, u"Quality").text(), "11");
    EXPECT_THAT(
        call(options, u"Quality", DISPATCH_PROPERTYPUT, { Value(13) }).text(), testing::HasSubstr("maximum"));
    options->Release();

    // The base id belongs to no class of its own, so creating an object from it has to fail.
    void* other = nullptr;
    EXPECT_EQ(CoCreateInstance(Plexa::kComBaseID, nullptr, CLSCTX_LOCAL_SERVER, IID_IDispatch, &other),
        REGDB_E_CLASSNOTREG);
}

TEST_F(AutomationClient, WalksElements)
{
    const Value documents = get(application, u"Documents");
    DISPPARAMS none;
    Value holder;
    ASSERT_EQ(documents.pdispVal->Invoke(
                  DISPID_NEWENUM, IID_NULL, 0, DISPATCH_PROPERTYGET, &none, &holder, nullptr, nullptr),
        S_OK);
    // Borrowed from the holder, which releases the enumerator, so there is no Release for it here.
    auto* const elements = static_cast<IEnumVARIANT*>(holder.punkVal);
    std::string names;
    // Next overwrites the variant without clearing it, so each element is released before the next
    // round. The count may be null only because one element is asked for.
    for (Value each; elements->Next(1, &each, nullptr) == S_OK; VariantClear(&each))
        names += get(each, u"Name").text() + " ";
    EXPECT_EQ(names, "Back Front ");

    Value both[3];
    ULONG fetched = 0;
    elements->Reset();
    // Three are wanted and two are there, which gives S_FALSE together with the two.
    EXPECT_EQ(elements->Next(3, both, &fetched), S_FALSE);
    EXPECT_EQ(fetched, 2u);
    // Skipping past the end reports S_FALSE but leaves the enumerator on its last element, so the
    // next call still succeeds.
    EXPECT_EQ(elements->Skip(5), S_FALSE);
    EXPECT_EQ(elements->Next(1, &both[2], nullptr), S_OK) << "the last one again";
}

TEST_F(AutomationClient, HasToWaitForModalDialogs)
{
    // While this property is 1, looking at members and creating a 'cSJP' object are turned away
    // with a request to try again later. Creating the application object still works, and setting
    // the property back to 0 makes the members usable again.
    editor.settings.properties['msia'] = 1;
    get(application, u"Name");
    EXPECT_EQ(code, RPC_E_SERVERCALL_RETRYLATER);
    EXPECT_EQ(create('cSJP'), RPC_E_SERVERCALL_RETRYLATER);
    EXPECT_EQ(create('capp'), S_OK);
    editor.settings.properties['msia'] = 0;
    EXPECT_EQ(get(application, u"Name").text(), "Oxbel Lumivorex");
}

// Scripts may know another member by the same word.
TEST_F(AutomationClient, FindsItsOwnMembersByName)
{
    for (const Plexa::ScriptClass* each : Plexa::classDictionary())
        for (const Plexa::MemberDescription& member : each->members) {
            // Members that COM clients do not get to see need not be found by a COM name.
            if (member.availability.com != Plexa::kListed)
                continue;
            const VxCore::String name = getComName(member);
            EXPECT_EQ(findMemberByName(*each, name, Plexa::kCom)->id, member.id)
                << each->name << '.' << name.toUtf8();
        }
}

TEST_F(AutomationClient, FindsTheTypesOfTheObjects)
{
    ITypeInfo* types = nullptr;
    ASSERT_EQ(application->GetTypeInfo(0, 0, &types), S_OK);
    // A member and its parameters. "Name" is another member.
    const std::vector<const char16_t*> cases[] = { { u"ActiveDocument" }, { u"doAction", u"From", u"Action" },
        { u"Open", u"Name", u"As" }, { u"missing", u"Action" } };
    // The first name is the member and the rest are its parameters. The last case has an unknown
    // member, so failures are compared too.
    for (const auto& each : cases) {
        std::vector<WCHAR*> names;
        for (const char16_t* name : each)
            names.push_back(const_cast<WCHAR*>(name));
        const UINT count = static_cast<UINT>(names.size());
        std::vector<DISPID> fromTypes(count), fromObject(count);
        // Both ways have to give the same result code, not merely the same ids, because clients
        // may ask either the type information or the object.
        EXPECT_EQ(types->GetIDsOfNames(names.data(), count, fromTypes.data()),
            application->GetIDsOfNames(IID_NULL, names.data(), count, 0, fromObject.data()));
        EXPECT_EQ(fromTypes, fromObject) << host::toUtf8(each[0]);
    }
    BSTR text = nullptr;
    // DISPID_UNKNOWN asks about the type itself and not one of its members. The null pointer means
    // that its name is not wanted.
    EXPECT_EQ(types->GetDocumentation(DISPID_UNKNOWN, nullptr, &text), S_OK);
    EXPECT_EQ(host::toUtf8(text), "The Lumivorex application");
    SysFreeString(text);
    types->Release();
}

// Programs see the constants of all enumerations together, and write the defaults of parameters with them.
TEST_F(AutomationClient, KnowsEachConstantByOneNumber)
{
    const HMODULE module = Zalmo::getInstanceHandle();
    const HRSRC library = FindResourceA(module, MAKEINTRESOURCEA(1), "TYPELIB");
    // The resource has no terminating null, so the text is built from its address and its size.
    std::istringstream lines({ static_cast<const char*>(LockResource(LoadResource(module, library))),
        SizeofResource(module, library) });
    std::map<std::string, std::string> constants;
    std::vector<std::string> defaults;
    // The words are new for each line, so a short line leaves the later ones empty and cannot
    // inherit a default from the line before.
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string kind, first, second, sign, value;
        words >> kind >> first >> second >> sign >> value;
        // Such a line has the number second and the name third. The first number seen for a name
        // stays in the map, so a second enumeration that gives the same name another number fails
        // here.
        if (kind == "value")
            EXPECT_EQ(constants.try_emplace(second, first).first->second, first) << second;
        else if (value.starts_with("lx"))
            defaults.push_back(value);
    }
    // A missing name would be added with an empty text and fail the comparison.
    EXPECT_EQ(constants["lxColorMatchRGB"], "1");
    EXPECT_THAT(defaults, testing::IsSupersetOf({ "lxMiddleCenter", "lxHexagon" }));
    for (const std::string& each : defaults)
        EXPECT_TRUE(constants.contains(each)) << each;
}

TEST_F(AutomationClient, LeavesNothingBehindWhenTheEditorEnds)
{
    // Kept across the end of the plug-in, as a client would that does not notice it. Its calls
    // must then report a lost connection, and the running application must no longer be found.
    const Value document = call(application, u"Documents", DISPATCH_METHOD, { Value(1) });
    editor.stopPlugin();
    get(document, u"Name");
    EXPECT_EQ(code, RPC_E_DISCONNECTED);
    IUnknown* found = nullptr;
    EXPECT_NE(GetActiveObject(Plexa::getComClassGuids('capp').classID, nullptr, &found), S_OK);

    editor.start(host::Plugin(PluginMain));
    editor.idle();
    ASSERT_EQ(GetActiveObject(Plexa::getComClassGuids('capp').classID, nullptr, &found), S_OK);
    // Takes a reference of its own, so the one from GetActiveObject is released next.
    const Value restarted(static_cast<IDispatch*>(found));
    found->Release();
    // The old document is still a valid pointer for the client, but the restarted plug-in must not
    // accept it as one of its own.
    EXPECT_THAT(call(restarted.pdispVal, u"ActiveDocument", DISPATCH_PROPERTYPUT, { document }).text(),
        testing::HasSubstr("does not belong to this host"));
    EXPECT_EQ(code, DISP_E_EXCEPTION);
}

}
