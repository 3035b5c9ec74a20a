#pragma once

#include "framework/core/alive_guard.h"
#include "standins/engine/memory.h"
#include "toolkit/elements/element_class.h"
#include "toolkit/elements/element_interface.h"
#include "toolkit/elements/property_store.h"
#include "toolkit/layout/units.h"
#include <functional>
#include <list>
#include <optional>

namespace Vantix {

class ChildnameProperties;
class ChildrenArray;
class KeyState;

// What every element of a dialog is: windows, groups, panels, menus, controls and list items. It holds the
// values of the element, its children and its widget. The members that scripts see come from components.
//
// The container holds its children; they know it only as long as it lives.
class ElementBase : public LiveObject,
                    public UIElementInterface,
                    public VxCore::MemoryHolder,
                    public Zalmo::Guarded
{
public:
    static constexpr uint32_t kElementID = 'M   ';
    static constexpr uint32_t kContainerID = 'M  !';
    static constexpr uint32_t kWidgetID = 'M  6';
    static constexpr uint32_t kFrameworkControlID = 'M  7';
    static constexpr uint32_t kInterfaceID = 'M  9';
    // What "getAs" answers for elements of any class.
    static constexpr uint32_t kSharedIDs[] = { kElementID, kContainerID, kWidgetID, kFrameworkControlID,
        kInterfaceID, MemoryHolder::kInterfaceID };

    ~ElementBase() override;

    // What the classes of elements usually override:

    // For a new element: takes the arguments of "add" after the bounds.
    virtual void applyArguments(const BasicArray& arguments);
    // Takes the creation properties, and again with those of a container around.
    virtual void applyCreationProperties();
    // After "type" has changed.
    virtual void typeChanged(const String& type);
    // In units of scripts.
    virtual Size getPreferredSize();

    // And what they usually call:

    // As a script reads, writes and calls; failures are thrown. What cannot be read is undefined.
    Variant readProperty(uint32_t id);
    void writeProperty(uint32_t id, const Variant& value);
    Variant callMethod(uint32_t id, const BasicArray& arguments = {});
    // Stores a value that needs no further look and tells the widget.
    void storeProperty(uint32_t id, const Variant& value);
    // What "add" and resource texts give beside the members: undefined when it was not given.
    Variant getCreationProperty(const String& name) const;
    // The same for what happens once, such as the making of items: undefined from the second time on.
    Variant takeCreationProperty(const String& name);
    // Puts the argument as "properties" and applies them. Answers whether there were any.
    bool putCreationPropertiesFromArgument(std::size_t index, const BasicArray& arguments);
    // An invalid widget counts as none.
    UIWidget* getValidWidget() const;
    // Also that of a dialog that closes: the handlers of its elements still measure, color and repaint.
    UIWidget* getPresentWidget() const;

    // All that follows is for containers, windows, properties and the back end.

    // The engine's operations.
    void release() override;
    void* getAs(uint32_t number) const override;
    using LiveObject::getAs;
    void invalidate() override;
    // Its window is there as long as a script holds one of the elements.
    void visitReferences(VxCore::ReferenceVisitor& visitor) override;
    int createLocal(const String& className, LiveObject*& object) override;
    bool operator==(const LiveObject& other) const override { return this == &other; }
    using LiveObject::call;
    using LiveObject::get;
    using LiveObject::put;
    int get(uint32_t id, Variant& value, Error* error) override;
    int put(uint32_t id, const Variant& value, Error* error) override;
    int call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error) override;

    // What it is.
    bool isAlive() const { return m_isAlive && isValid(); }
    const ElementClass& getClass() const { return m_class; }
    const String& getElementType() const { return m_type; }
    const String& getName() const { return m_name; }
    uint32_t getAttributes() const { return m_attributes; }
    void setAttributes(uint32_t attributes) { m_attributes = attributes; }
    bool has(Attribute attribute) const { return m_attributes & attribute; }
    bool isContainer() const { return has(kIsContainer); }
    uint32_t getStyle() const { return m_style; }
    void addStyle(uint32_t bits) { m_style |= bits; }
    const String& getDefaultEventName() const { return m_defaultEvent; }
    void setDefaultEventName(const String& name) { m_defaultEvent = name; }

    // A new element of the same class. It is not among the container's children yet.
    virtual Ref<ElementBase> newInstance(
        ElementBase& parent, const String& type, const BasicArray& arguments) = 0;

    // Children.
    const std::vector<ElementBase*>& getChildren() const { return m_children; }
    // For those who run handlers meanwhile, which may remove some.
    std::vector<Ref<ElementBase>> copyOfChildren() const { return { m_children.begin(), m_children.end() }; }
    // For lists that scripts keep: how many children there have been, and which of them this one was.
    std::size_t countInsertions() const { return m_insertions; }
    std::size_t getInsertion() const { return m_insertion; }
    // Only windows, and what another element has taken along, stay after their end.
    bool mayHoldDead() const { return m_mayHoldDead; }
    // Those that scripts have of the children. A loop leaves one for each of its rounds, so they are no
    // listeners, which would have to be searched.
    std::list<ChildrenArray*>& getArrays() { return m_arrays; }
    // Null as well when the container is no longer alive.
    ElementBase* getParent() const;
    enum class Ancestors { Any, Alive };
    // The topmost ancestor, when it is a window.
    ElementBase* getWindow(Ancestors ancestors = Ancestors::Alive) const;
    // Error 502 for a type that the element does not take.
    Ref<ElementBase> createChild(const String& type, const BasicArray& arguments);
    // Whether "add" takes the type. Lists take only those that are made for them.
    virtual bool isTypeRegisteredAnywhere(const String& type) const;
    // Appends for any index that no child has.
    virtual void insertChild(ElementBase& child, int index);
    // Also for one that was made for this container and never inserted.
    virtual void removeChild(ElementBase& child);
    // For windows: the child of it, or of an element below, is going.
    virtual void elementRemoved(ElementBase& element);
    // For windows: it has become the active one, or is no longer.
    virtual void activationChanged(bool isActive);
    // For the windows' prototype: a modal loop begins (1) or has ended (-1).
    virtual void modalDepthChanged(int delta);
    // For windows: the one of their elements that has the focus; null for none.
    virtual ElementBase* getActiveElement() const { return nullptr; }
    virtual void setActiveElement(ElementBase* element) { }
    bool containsElement(const ElementBase& element) const;
    // 'adnm' and 'rmnm' of scripts do the same. Another child of that name is forgotten.
    void addNamedChild(const String& name, ElementBase& child);
    void removeNamedChild(const ElementBase& child);
    ChildnameProperties* getNamedChildren() const { return m_namedChildren; }

    // Values. An undefined value is none; null is one.
    bool hasPropertyValue(uint32_t id) const;
    // What the element holds, or what its widget says when that knows better; without any default.
    Variant getPropertyValue(uint32_t id);
    enum class From { Script, Widget };
    // Answers whether the widget has to be told.
    bool storePropertyValue(uint32_t id, const Variant& value, From from, bool* hasChanged = nullptr);
    // As if it had never been written: no widget is told of it.
    void forgetProperty(uint32_t id) { m_store.restore({ id }); }

    // For new elements: the argument, when it is there, as a script would put it. Answers whether it did.
    bool putPropertyFromArgument(uint32_t id, std::size_t index, const BasicArray& arguments);
    // Walks up the parents to the first value that is neither missing nor the default.
    virtual Variant getInheritedValue(uint32_t id, const Variant& defaultValue);

    // Whether the store has the value, or the widget.
    bool isValueStored(uint32_t id) const { return !m_store.has(id, PropertyStore::Stale); }
    void setValueStored(uint32_t id, bool isStored) { m_store.set(id, PropertyStore::Stale, !isStored); }
    // Whether the widget has the value that is stored.
    bool isViewInSync(uint32_t id) const { return !m_store.has(id, PropertyStore::Pending); }
    void setViewInSync(uint32_t id, bool isInSync) { m_store.set(id, PropertyStore::Pending, !isInSync); }
    // Whether a new widget gets what the one before it had.
    bool isRestored(uint32_t id) const { return m_store.has(id, PropertyStore::Restored); }
    void resendPropertyToView(uint32_t id);
    Variant getViewProperty(uint32_t id);
    void refreshPropertyFromWidget(uint32_t id);
    // Answers whether the stored value changed.
    bool updatePropertyFromWidget(uint32_t id);
    // The pending values; or every value that there is, for a new widget.
    enum class Push { Pending, All };
    virtual void pushPropertiesToWidget(Push push);
    void markUnsetPropertiesFromWidget();

    // All creation properties.
    const HashTable<Variant>& getCreationProperties() const override { return m_creationProperties; }
    // "{ text:'OK', ... }", with children in it. Throws error 19, which says where the text is wrong.
    void applyResourceText(const String& text);

    // The widget.
    bool hasValidWidget() const { return getValidWidget(); }
    // The whole tree; the values follow.
    virtual int createWidgets(Error* error);
    virtual void createWidget();
    void setWidget(std::unique_ptr<UIWidget> widget);
    // The boss owns the present widget from now on.
    void adoptBossWidget(UIWidget& boss);
    // Its control leaves the screen at once. The object stays until it cannot be in use any more.
    virtual void releaseWidget();
    // The whole tree. What fails goes to the log.
    void releaseWidgets();

    // Geometry, in units of scripts.
    VxCore::Rect getBoundsRect();
    VxCore::Rect getWindowBounds();
    // The size around a content of that size.
    virtual Size getFrameSize(Size content);
    VxCore::Rect getOutset() const;

    // Writes what the toolkit has worked out. What a script has given stays the script's, also where it has
    // to change.
    void workOutProperty(uint32_t id, const Variant& value);
    void markWorkedOut(uint32_t id) { m_store.set(id, PropertyStore::WorkedOut); }
    bool isWorkedOut(uint32_t id) const { return m_store.has(id, PropertyStore::WorkedOut); }
    // Whether the place and the size are the script's. No layout touches what is inside then.
    bool hasOwnBounds() const;
    // The size that an earlier layout has worked out counts no longer.
    void forgetLayout();

    // For a container without a native window of its own: the places of all that is in it.
    void resendLocations();

    // The scripts' "show" and "hide". What "show" gives is 0 for all but dialogs.
    virtual int show();
    virtual void hide();
    // Containers: a child that was disabled or hidden before its container stays so afterwards.
    void setChildrenEnabled(bool isEnabled);
    // While its container is disabled, or a dialog waits.
    void disableForNow();
    void enableAgain();
    void hideChildren();
    void showChildren();
    // "layoutDirection" or "textDirection" for the widgets of all descendants without a direction of their
    // own.
    void spreadDirection(uint32_t id);

    // Events. The empty name stands for the default event. 24 means that there is no handler. "notify" tells
    // the user when a handler fails, and counts the event as handled.
    int notify(const String& eventName);
    virtual int notifyWithArgs(
        const String& eventName, const BasicArray& arguments, Variant& result, Error* error);
    int dispatchEvent(LiveObject& event, Variant& result, Error* error);

    // Focus. They answer whether an element took the focus, or the key.
    enum class Direction { Forward, Backward };
    bool advanceFocus(ElementBase* from, Direction direction, bool mayLeave);
    bool handleShortcutKey(const KeyState& key);

    // Searches: depth first, the children in their order.
    using Filter = std::function<bool(ElementBase&)>;
    ElementBase* findElementByProperty(uint32_t id, const Variant& value, const Filter& filter = {});
    // By the name of its own, its text, or the name that its container has for it.
    enum class Match { Name, Text, Member };
    ElementBase* findElementByClassAndText(const String& className, const String& text, Match match);
    // The next child from the index on that answers the class query, with a valid widget or null.
    ElementBase* findChild(uint32_t interfaceID, std::size_t& index) const;
    // The unbroken run of radio buttons around this one, from the last to the first.
    std::vector<ElementBase*> getRadioGroup() const;

    // As source text.
    virtual String toSource();
    String appendPropertySource();

    // The back end's side.
    ElementBase& getElement() override { return *this; }
    int defineClass(const String& className, const String& type, uint32_t attributes,
        VxCore::Listener* listener, Error* error) override;
    int registerTypeInScope(
        const String& type, const String& container, VxCore::Listener* listener, Error* error) override;
    int registerType(const String& type, VxCore::Listener* listener, Error* error) override;
    int unregisterType(const String& type, Error* error) override;
    bool isTypeRegistered(const String& type, const String& container) const override;
    ElementBase* findRegistered(const String& key) const override;
    WidgetCreator setClassValue(const String& theme, WidgetCreator creator) override;
    WidgetCreator getClassValue(const String& theme) const override;
    void setReadOnlyProperties(IDs ids) override;
    void setHiddenProperties(IDs ids) override;
    void markPropertiesFromWidget(IDs ids) override;
    int putProperty(uint32_t id, const Variant& value) override;
    int setLocation(int x, int y) override;
    int setSize(int width, int height) override;
    int setFocusCycle() override;
    int notifyWindowActivation(bool isActive) override;
    int setCreationProperty(const String& name, const Variant& value) override;

protected:
    // The prototype of the class: registers it with its types.
    ElementBase(const ElementClass& elementClass, WidgetCreator creator);
    ElementBase(const ElementClass& elementClass, const String& type, ElementBase* parent);

    // For an element whose container is known only later.
    void setParent(ElementBase& parent);

    // For components that only some elements of the class have. removeComponent takes them away again.
    UIElementProperties& attach(const ComponentMaker& maker);

private:
    friend UIElementProperties;

    UIElementProperties* ownerOf(uint32_t id) const;
    void sendToView(UIElementProperties& owner, uint32_t id, const Variant& value);
    std::vector<uint32_t> listProperties();
    void letGoOf(ElementBase& child);
    void setVisible(bool isVisible);
    void disableChildren();
    void enableChildren();
    void showAgain();
    bool placeChild(uint32_t id, ElementBase& child);
    void attachEventTarget();

    const ElementClass& m_class;
    bool m_isAlive = true;
    // Made by a resource text, which gives it to the container under a name next.
    bool m_isUnplaced = false;
    String m_type;
    String m_name;
    String m_defaultEvent;
    // The container that it was made for, and the one among whose children it is.
    Zalmo::AliveGuard<ElementBase> m_parent;
    Zalmo::AliveGuard<ElementBase> m_holder;
    String m_containerClass;
    uint32_t m_attributes;
    uint32_t m_style = 0;
    std::vector<ElementBase*> m_children;
    std::size_t m_insertions = 0;
    std::size_t m_insertion = 0;
    bool m_mayHoldDead = false;
    std::list<ChildrenArray*> m_arrays;
    HashTable<Variant> m_creationProperties;
    std::vector<String> m_takenProperties;
    PropertyStore m_store;
    std::vector<uint32_t> m_readOnlyIDs;
    std::vector<uint32_t> m_hiddenIDs;

    // Kept while the container is disabled or hidden, together with what scripts write meanwhile.
    std::optional<bool> m_wasEnabled;
    std::optional<bool> m_wasVisible;
    bool m_hasDisabledChildren = false;
    bool m_hasHiddenChildren = false;

    // Of this element, one within the other.
    int m_notificationDepth = 0;
    bool m_isTooDeep = false;

    std::unique_ptr<UIWidget> m_widget;
    // Invalid ones that may still be running the handler that replaced them.
    std::vector<std::unique_ptr<UIWidget>> m_formerWidgets;

    std::shared_ptr<SharedComponents> m_sharedComponents;
    ChildnameProperties* m_namedChildren = nullptr;
};

// Null for anything but an element.
inline ElementBase* elementOf(const LiveObject* object)
{
    void* element = object ? const_cast<LiveObject*>(object)->getAs(ElementBase::kElementID) : nullptr;
    return static_cast<ElementBase*>(element);
}
inline ElementBase* elementOf(const Variant& value)
{
    return elementOf(value.getLiveObject());
}
// The same for one class; null for elements of another.
template <class Element> Element* elementAs(const Variant& value)
{
    ElementBase* element = elementOf(value);
    return element && element->getAs(Element::kClass.interfaceID) ? static_cast<Element*>(element) : nullptr;
}
// Error -33 in place of null.
ElementBase& requireElement(LiveObject& object);

// What a class of elements derives from: it gives the constructors and makes the instances.
//
//     class ButtonElement : public TElement<ButtonElement>
//     {
//     public:
//         static const ElementClass kClass;
//         using TElement::TElement;
//     };
template <class Element> class TElement : public ElementBase
{
public:
    explicit TElement(WidgetCreator creator)
        : ElementBase(Element::kClass, creator)
    {
    }
    TElement(ElementBase* parent, const String& type)
        : ElementBase(Element::kClass, type, parent)
    {
    }

    Ref<ElementBase> newInstance(
        ElementBase& parent, const String& type, const BasicArray& arguments) override
    {
        const auto element = newObject<Element>(&parent, type);
        element->applyArguments(arguments);
        return element;
    }
};

}
