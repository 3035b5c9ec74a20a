#include "toolkit/graphics/draw_state.h"

#include "exposure/component_table.h"

namespace Vantix {

namespace {

class DrawStateObject : public Plexa::TableObject<DrawStateObject>
{
public:
    explicit DrawStateObject(const DrawState& state);

    template <auto field> static void readField(DrawStateObject& object, Variant& value)
    {
        value = object.m_state.*field;
    }
    // Whatever else is held.
    template <auto keys, uint32_t bit> static void readKey(DrawStateObject& object, Variant& value)
    {
        value = (object.m_state.*keys & bit) != 0;
    }

private:
    const DrawState m_state;
};

using Object = DrawStateObject;
constexpr Plexa::ComponentRow<DrawStateObject> kMembers[] = {
    { "mouseOver", 0, kSharedReadOnly, nullptr, Object::readField<&DrawState::isMouseOver> },
    { "leftButtonPressed", 1, kSharedReadOnly, nullptr, Object::readField<&DrawState::isLeftButtonPressed> },
    { "middleButtonPressed", 2, kSharedReadOnly, nullptr,
        Object::readField<&DrawState::isMiddleButtonPressed> },
    { "rightButtonPressed", 3, kSharedReadOnly, nullptr,
        Object::readField<&DrawState::isRightButtonPressed> },
    { "hasFocus", 4, kSharedReadOnly, nullptr, Object::readField<&DrawState::hasFocus> },
    { "shiftKeyPressed", 5, kSharedReadOnly, nullptr, Object::readKey<&DrawState::modifierKeys, 1> },
    { "ctrlKeyPressed", 6, kSharedReadOnly, nullptr, Object::readKey<&DrawState::modifierKeys, 2> },
    { "cmdKeyPressed", 7, kSharedReadOnly, nullptr, Object::readKey<&DrawState::modifierKeys, 8> },
    { "optKeyPressed", 8, kSharedReadOnly, nullptr, Object::readKey<&DrawState::modifierKeys, 4> },
    { "altKeyPressed", 9, kSharedReadOnly, nullptr, Object::readKey<&DrawState::modifierKeys, 4> },
    { "numLockKeyPressed", 10, kSharedReadOnly, nullptr, Object::readKey<&DrawState::lockKeys, 2> },
    { "capsLockKeyPressed", 11, kSharedReadOnly, nullptr, Object::readKey<&DrawState::lockKeys, 1> },
};
constinit const DrawStateObject::Table kTable(kMembers);

DrawStateObject::DrawStateObject(const DrawState& state)
    : TableObject(nullptr, kTable)
    , m_state(state)
{
}

}

Ref<LiveObject> newDrawStateObject(const DrawState& state)
{
    return newObject<DrawStateObject>(state);
}

}
