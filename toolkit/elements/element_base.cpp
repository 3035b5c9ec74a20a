#include "toolkit/elements/element_base.h"

#include "toolkit/elements/children_array.h"
#include "toolkit/elements/element_log.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/properties/childname_properties.h"
#include "toolkit/script_values.h"
#include <algorithm>

namespace Vantix {

ElementBase& requireElement(LiveObject& object)
{
    if (ElementBase* element = elementOf(&object))
        return *element;
    throw RuntimeError(VxCore::kInternalError);
}

// Life.

ElementBase::ElementBase(const ElementClass& elementClass, WidgetCreator creator)
    : ElementBase(elementClass, elementClass.types[0].name, nullptr)
{
    ElementRegistry& registry = ElementRegistry::get();
    // Before anything has changed: an object that is not made to its end must not be registered.
    registry.requireOwnInterface(elementClass);
    for (const ElementType& type : elementClass.types)
        if (type.name)
            registry.requireNewType(type.name, type.container);
    registry.setWidgetCreator(elementClass.name, {}, creator);
    registry.addClass(elementClass.name, *this);
    for (const ElementType& type : elementClass.types)
        if (type.name)
            registry.addType(type.name, elementClass.name, type.container);
}

ElementBase::ElementBase(const ElementClass& elementClass, const String& type, ElementBase* parent)
    : LiveObject(elementClass.name)
    , m_class(elementClass)
    , m_type(type)
    , m_defaultEvent(elementClass.defaultEvent)
    , m_parent(parent)
    , m_containerClass(parent ? parent->getClassName() : String())
    , m_attributes(elementClass.attributes)
    , m_sharedComponents(SharedComponents::of(elementClass))
{
    attachEventTarget();
    logLifecycle(*this, "Created");
    for (const ComponentMaker& maker : elementClass.components)
        if (maker.make)
            attach(maker);
}

ElementBase::~ElementBase()
{
    logLifecycle(*this, "Begin destruction");
    m_isAlive = false;
    while (!m_children.empty())
        letGoOf(*m_children.back());
    if (m_holder)
        std::erase(m_holder->m_children, this);
    if (m_parent)
        m_parent->removeNamedChild(*this);
    m_formerWidgets.clear();
    m_widget.reset();
    logLifecycle(*this, "Destroyed");
}

void ElementBase::release()
{
    if (referenceCount() == 1) {
        invalidate();
        ElementMessage message(kVnMsgDestroyElement, this);
        if (auto* listener = ElementRegistry::get().findListener(m_type, m_containerClass, getClassName()))
            listener->notify(nullptr, message);
    }
    LiveObject::release();
}

void ElementBase::invalidate()
{
    if (!m_isAlive)
        return;
    m_isAlive = false;
    if (m_holder)
        m_holder->m_mayHoldDead = true;
    const Ref<ElementBase> keep(this);
    while (!m_children.empty())
        removeChild(*m_children.back());
    // They may hold the element in their turn.
    const std::vector<Variant> values = m_store.takeValues();
    const HashTable<Variant> creationProperties = std::exchange(m_creationProperties, {});
    for (const Variant& value : values)
        if (ElementBase* element = elementOf(value))
            element->invalidate();
    releaseWidgets();
    LiveObject::invalidate();
    while (!m_arrays.empty())
        m_arrays.front()->endWithOwner();
}

void ElementBase::visitReferences(VxCore::ReferenceVisitor& visitor)
{
    for (ElementBase* child : m_children)
        if (!child->has(kIsWindow))
            visitor.visit(*child);
    m_store.visitValues(visitor);
    for (auto& [name, value] : m_creationProperties)
        visitor.visit(value);
    if (m_parent)
        visitor.visitNeighbour(*m_parent.get());
}

void* ElementBase::getAs(uint32_t number) const
{
    auto* self = const_cast<ElementBase*>(this);
    switch (number) {
    case kElementID:
        return self;
    case kContainerID:
        return isContainer() ? self : nullptr;
    case kWidgetID:
        return getValidWidget();
    case kFrameworkControlID:
        return m_widget ? m_widget->getFrameworkControl() : nullptr;
    case kInterfaceID:
        return static_cast<UIElementInterface*>(self);
    case MemoryHolder::kInterfaceID:
        return static_cast<MemoryHolder*>(self);
    default:
        return m_class.interfaceID == number ? self : LiveObject::getAs(number);
    }
}

// Components.

UIElementProperties& ElementBase::attach(const ComponentMaker& maker)
{
    const Ref<UIElementProperties> component =
        maker.isShared ? &m_sharedComponents->get(maker) : Ref<UIElementProperties>::adopt(maker.make());
    addComponent(component.get());
    if (auto* names = dynamic_cast<ChildnameProperties*>(component.get()))
        m_namedChildren = names;
    component->initialize(*this);
    return *component;
}

UIElementProperties* ElementBase::ownerOf(uint32_t id) const
{
    return dynamic_cast<UIElementProperties*>(lookupComponent(id));
}

// Access by the engine.

namespace {

bool contains(const std::vector<uint32_t>& ids, uint32_t id)
{
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}

}

int ElementBase::get(uint32_t id, Variant& value, Error* error)
{
    if (contains(m_hiddenIDs, id))
        return setError(*this, VxCore::kUnknownMember, id, error);
    return LiveObject::get(id, value, error);
}

int ElementBase::put(uint32_t id, const Variant& value, Error* error)
{
    if (contains(m_hiddenIDs, id))
        return setError(*this, VxCore::kUnknownMember, id, error);
    if (contains(m_readOnlyIDs, id))
        return setError(*this, VxCore::kReadOnly, id, error);
    if (id == kVnProperty_Enabled && m_wasEnabled)
        m_wasEnabled = value.toBoolean();
    if (id == kVnProperty_Visible && m_wasVisible)
        m_wasVisible = value.toBoolean();
    ElementBase* child = elementOf(value);
    if (child && std::exchange(child->m_isUnplaced, false) && placeChild(id, *child))
        return VxCore::kDone;
    return LiveObject::put(id, value, error);
}

// "ok: Button { ... }": the engine has made a property for the name. The child's own member takes its place,
// which goes with the child.
bool ElementBase::placeChild(uint32_t id, ElementBase& child)
{
    String name;
    if (!m_namedChildren || lookupComponent(id) || getNameForID(id, name, VxCore::kJavaScriptNames))
        return false;
    deleteID(id);
    m_namedChildren->add(name, child, ChildnameProperties::Label::Given);
    return true;
}

int ElementBase::call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error)
{
    if (contains(m_hiddenIDs, id))
        return setError(*this, VxCore::kUnknownMember, id, error);
    if ((id == kVnProperty_Hide || id == kVnProperty_Show) && m_wasVisible)
        m_wasVisible = id == kVnProperty_Show;
    const bool hasOwnWindow = !isContainer() || has(kIsWindow);
    const int code = hasOwnWindow ? VxCore::kDone : answerCode(error, [&] {
        if (id == kVnProperty_Hide)
            hideChildren();
        if (id == kVnProperty_Show)
            showChildren();
    });
    return code ? code : LiveObject::call(id, arguments, result, error);
}

Variant ElementBase::readProperty(uint32_t id)
{
    Variant value;
    return get(id, value, nullptr) == VxCore::kDone ? value : Variant();
}

void ElementBase::writeProperty(uint32_t id, const Variant& value)
{
    Error error;
    if (int code = put(id, value, &error))
        throw error.isEmpty() ? RuntimeError(code, value) : RuntimeError(error);
}

Variant ElementBase::callMethod(uint32_t id, const BasicArray& arguments)
{
    Error error;
    Variant result;
    if (int code = call(id, arguments, result, &error))
        throw error.isEmpty() ? RuntimeError(code) : RuntimeError(error);
    return result;
}

// New elements.

bool ElementBase::putPropertyFromArgument(uint32_t id, std::size_t index, const BasicArray& arguments)
{
    return !arguments[index].isUndefined() && put(id, arguments[index], nullptr) == VxCore::kDone;
}

bool ElementBase::putCreationPropertiesFromArgument(std::size_t index, const BasicArray& arguments)
{
    const Ref<LiveObject> properties = variantToLiveObject(arguments[index]);
    if (!properties || put(kVnProperty_CreationProps, properties, nullptr))
        return false;
    applyCreationProperties();
    return true;
}

void ElementBase::applyArguments(const BasicArray& arguments)
{
    std::size_t index = 0;
    for (PropertyID id : m_class.arguments)
        if (id)
            putPropertyFromArgument(id, index++, arguments);
    putCreationPropertiesFromArgument(index, arguments);
}

void ElementBase::typeChanged(const String&) { }

Variant ElementBase::getCreationProperty(const String& name) const
{
    const auto found = m_creationProperties.find(name);
    return found == m_creationProperties.end() ? Variant() : found->second;
}

Variant ElementBase::takeCreationProperty(const String& name)
{
    const Variant value = getCreationProperty(name);
    if (value.isUndefined() || std::ranges::find(m_takenProperties, name) != m_takenProperties.end())
        return {};
    m_takenProperties.push_back(name);
    return value;
}

void ElementBase::applyCreationProperties()
{
    for (const Ref<ElementBase>& child : copyOfChildren())
        child->applyCreationProperties();

    const Ref<LiveObject> properties = getPropertyValue(kVnProperty_CreationProps).getLiveObject();
    if (!properties)
        return;
    VxCore::SimpleArray<uint32_t> ids;
    throwIfFailed(properties->enumerate(ids, VxCore::kJavaScriptNames));
    for (uint32_t id : ids) {
        String name;
        if (properties->getNameForID(id, name, VxCore::kJavaScriptNames) == VxCore::kDone)
            throwIfFailed(properties->get(id, m_creationProperties[name], nullptr), name);
    }

    const Variant name = getCreationProperty("name");
    if (m_name.isEmpty() && !name.isUndefined()) {
        storePropertyValue(kVnProperty_Name, name, From::Widget);
        addStyle(kHasCreationName);
    }
    if (!getCreationProperty("style").isUndefined())
        addStyle(kHasCreationStyle);
    if (!getCreationProperty("theme").isUndefined())
        addStyle(kHasCreationTheme);
}

// Resource texts.

int ElementBase::createLocal(const String& className, LiveObject*& object)
{
    ElementBase* prototype = findRegistered(className);
    if (!prototype) {
        const int code = LiveObject::createLocal(className, object);
        return code == VxCore::kUnknownMember ? kUnknownType : code;
    }
    return answerCode(nullptr, [&] {
        const Variant child = callMethod(kVnProperty_Add, { prototype->getElementType() });
        object = child.getLiveObject();
        if (!object)
            throw RuntimeError(VxCore::kInternalError);
        elementOf(object)->m_isUnplaced = true;
        object->addRef();
    });
}

void ElementBase::applyResourceText(const String& text)
{
    const String opening = ": Invalid resource format. Error";
    Error error;
    int code = VxCore::kBadArgument;
    if (text.view().find(u'{') != std::u16string_view::npos)
        code = parse(text, &error);
    if (code == VxCore::kDone)
        return applyCreationProperties();

    if (!error.isEmpty() && error.getTop().line >= 0) {
        // What is wrong there stays in the error.
        RuntimeError failure(error);
        const Error::Entry& place = error.getTop();
        failure.pushWithArgument(VxCore::kBadArgument,
            opening + " in line " + String::fromNumber(place.line + 1) + ", at character offset "
                + String::fromNumber(place.offset) + ", in '" + place.source + "'");
        throw failure;
    }
    String definition;
    String second;
    Error::getErrorDefinition(code, definition, second);
    throw RuntimeError(VxCore::kBadArgument, opening + ": " + definition + " in '" + text + "'");
}

}
