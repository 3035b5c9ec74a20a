#include "toolkit/elements/environment.h"

#include "toolkit/elements/vantix_base.h"
#include "toolkit/peers/factory.h"

namespace Vantix {

namespace {

template <class Object, class Owner> void readNew(Owner&, Variant& value)
{
    value = newObject<Object>();
}

void readTextDirection(Environment&, Variant& value)
{
    value = frameworkInfo().getDefaultTextDirection();
}

// Undefined while no key is down.
void readKeyName(KeyboardStateObject& keyboard, Variant& value)
{
    const int code = keyboard.getKeyState().getCode();
    const String name = code == KeyState::kNoKey ? String() : KeyState::getKeyName(code);
    if (!name.isEmpty())
        value = name;
}

template <uint32_t Modifier> void readModifier(KeyboardStateObject& keyboard, Variant& value)
{
    value = keyboard.getKeyState().modifierKeyIsPressed(Modifier);
}

constexpr Plexa::ComponentRow<VantixBase> kToolkitMembers[] = {
    { "environment", VantixBase::kPropertyIDStartRange_Env, kSharedReadOnly, "Object", readNew<Environment> },
};
constinit const Plexa::TableComponent<VantixBase>::Table kToolkitTable(kToolkitMembers);

constexpr Plexa::ComponentRow<Environment> kEnvironmentMembers[] = {
    { "keyboardState", 0, 0x10001, "Object", readNew<KeyboardStateObject> },
    { "textDirection", 1, 0x10001, "Number", readTextDirection },
};
constinit const Environment::Table kEnvironmentTable(kEnvironmentMembers);

constexpr Plexa::ComponentRow<KeyboardStateObject> kKeyboardMembers[] = {
    { "keyName", 0, kSharedReadOnly, "string", readKeyName },
    { "ctrlKey", 1, kSharedReadOnly, "bool", readModifier<2> },
    { "shiftKey", 2, kSharedReadOnly, "bool", readModifier<1> },
    { "altKey", 3, kSharedReadOnly, "bool", readModifier<4> },
    { "metaKey", 4, kSharedReadOnly, "bool", readModifier<8> },
};
constinit const KeyboardStateObject::Table kKeyboardTable(kKeyboardMembers);

}

Environment::Environment()
    : TableObject("Environment", kEnvironmentTable)
{
}

KeyboardStateObject::KeyboardStateObject()
    : TableObject("KeyboardState", kKeyboardTable)
    , m_keyState(frameworkInfo().getKeyState())
{
}

void registerEnvironment(VantixBase& toolkit)
{
    toolkit.addComponent(newObject<Plexa::TableComponent<VantixBase>>(kToolkitTable).get());
}

}
