#pragma once

#include "standins/engine/live_base.h"
#include "standins/engine/notifications.h"
#include <memory>

namespace VxCore {

class LiveComponent;
struct LiveObjectExtras;

// What an object tells the listeners of its broadcaster: that it has become invalid, and that it is being
// destroyed. The message's object is the LiveObject; of a destroyed one only the address is left.
constexpr uint32_t kObjectInvalidated = 'loIw';
constexpr uint32_t kObjectDeleted = 'DELE';

// Every object that scripts see and native code implements. The engine asks for the id of a member once and
// then reads, writes and calls by id. All operations answer a result code, 0 for success; this class answers
// for the properties that scripts add and for the members of attached components.
class STANDIN_API LiveObject : public LiveBase, public Listener
{
public:
    explicit LiveObject(const char* className = nullptr, bool takesNewProperties = true);
    ~LiveObject() override;

    void release() override;
    void* getAs(uint32_t number) const override;
    void* getAs(uint32_t number) override;
    void invalidate() override;
    void revalidate() override;
    using LiveBase::getErrorText;
    void getErrorText(String& text, int code, uint32_t id, bool isWrite) const override;
    virtual int createProperty(const String& name, const Variant& value, uint32_t flags);
    // Makes the object for a nested text "ClassName { ... }"; it comes with a reference for the caller.
    virtual int createLocal(const String& className, LiveObject*& object);
    // The copy comes with a reference for the caller.
    virtual int clone(LiveObject*& copy);
    // Receives the arguments of "new".
    virtual int initialize(const BasicArray& arguments, Error* error);
    virtual const String& getClassName() const;
    virtual bool operator==(const LiveObject& other) const;
    virtual void setData(std::unique_ptr<Root> data);
    virtual Root* getData() const;
    virtual int addComponent(LiveComponent* component);
    virtual int removeComponent(LiveComponent* component);
    virtual int getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags);
    // Finds the name or makes a property of the object for it. The low bits of the flags give the kind.
    virtual int createIDForName(const String& name, uint32_t& id, uint32_t flags);
    virtual int defineIDForName(const String& name, uint32_t id, uint32_t flags);
    virtual int getNameForID(uint32_t id, String& name, uint32_t flags) const;
    virtual void deleteDynamicProperties();
    virtual bool hasOperators() const;
    virtual int deleteID(uint32_t id);
    virtual void reset();
    virtual int enumerate(SimpleArray<uint32_t>& ids, uint32_t flags);
    virtual uint32_t getType(uint32_t id) const;
    virtual int getClassInfo(uint32_t id, String& signature) const;
    virtual int get(uint32_t id, Variant& value, Error* error);
    virtual int put(uint32_t id, const Variant& value, Error* error);
    virtual int call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error);
    // The object called like a function.
    virtual int apply(const BasicArray& arguments, Variant& result, Error* error);
    virtual void valueOf(Variant& value);
    virtual void toString(String& text);

    // The same by name, for native callers.
    int get(const String& name, Variant& value, Error* error = nullptr);
    int put(const String& name, const Variant& value, Error* error = nullptr);
    int call(const String& name, const BasicArray& arguments, Variant& result, Error* error = nullptr);

    // Whether the member holds a function of a script, and the call of it with this object as "this".
    bool canInvoke(const String& name);
    int invoke(const String& name, const BasicArray& arguments, Variant& result, Error* error = nullptr);

    // Reads object notation into the members, nested objects through createLocal.
    int parse(const String& text, Error* error = nullptr, uint32_t flags = kJavaScriptNames);

    // The component that answers an id: the one attached last wins. After that one comes the next to have it,
    // which is asked when the first does not know the member after all (kUnknownMember, kUnknownMethod).
    LiveComponent* lookupComponent(uint32_t id, const LiveComponent* after = nullptr) const;
    SimpleArray<LiveComponent*> getComponents() const;

    uint32_t getObjectID() const { return m_objectID; }
    void setObjectID(uint32_t id) { m_objectID = id; }

    // Binds a value object to the member it was read from: invokeAutostore, run after each change of the
    // value, puts it there again. A class that keeps the value in fields of its own must be bound weakly, or
    // neither is ever destroyed; when a weakly bound parent is gone the value stands alone and changes
    // succeed. A null parent ends the binding.
    enum class ParentHold { Strong, Weak };
    void setAutostore(LiveObject* parent, uint32_t id, ParentHold hold = ParentHold::Strong);
    int invokeAutostore(Error* error);
    // The parent, null without one or when it is gone, and the member.
    struct Origin
    {
        Ref<LiveObject> parent;
        uint32_t id = 0;
    };
    Origin getAutostore() const;

    Broadcaster& getBroadcaster();

    // Objects with the same vocabulary give the same id and kind to each name of it, so the engine may
    // remember them for all. Null: the names are the object's own.
    const void* getVocabulary() const { return m_vocabulary; }
    void setVocabulary(const void* vocabulary) { m_vocabulary = vocabulary; }

    // Classes that scripts make with "new". A factory is one object of the class: "new" clones it and hands
    // the arguments to initialize. The engine keeps a reference until the name is removed. The text is for
    // people who browse the classes.
    static int addFactory(LiveObject* prototype, uint32_t naming, const char* helpText = "");
    static void removeFactory(const String& className);
    static LiveObject* getFactory(const String& className, uint32_t naming = kJavaScriptNames);
    // Makes an object by the class code of its factory; it comes with a reference for the caller.
    static LiveObject* create(uint32_t classID, uint32_t naming);

private:
    LiveObjectExtras& extras();
    template <class Access> int askComponents(LiveComponent& first, uint32_t id, Error* error, Access access);

    const String* m_className;
    const void* m_vocabulary = nullptr;
    uint32_t m_objectID = 0;
    bool m_takesNewProperties;
    std::unique_ptr<LiveObjectExtras> m_extras;
};

}
