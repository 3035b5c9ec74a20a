#pragma once

#include "exposure/class_description.h"
#include "exposure/live_ref.h"
#include "exposure/script_enums.h"
#include "standins/engine/live_object.h"

namespace Plexa {

// What native code asks an enumeration value for; reached through typed access with the number 'm   '.
class EnumValueServices
{
public:
    virtual FourCharID getTypeID() const = 0;
    virtual FourCharID getValueID() const = 0;
    virtual int32_t getNumber() const = 0;
    virtual int32_t getComNumber() const = 0;

protected:
    virtual ~EnumValueServices() = default;
};

// Null for anything but an enumeration value.
const EnumValueServices* asEnumValue(const VxCore::Variant& value);

// One value, such as ElementPlacement.INSIDE. There is one object per value at a time, so that scripts can
// compare values with "==".
class EnumValueObject : public VxCore::LiveObject, public EnumValueServices
{
public:
    EnumValueObject(FourCharID typeID, FourCharID valueID);
    ~EnumValueObject() override;

    void* getAs(uint32_t number) const override;
    void* getAs(uint32_t number) override;
    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    using LiveObject::get;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    void toString(VxCore::String& text) override;

    FourCharID getTypeID() const override { return m_type->id; }
    FourCharID getValueID() const override { return m_value->id; }
    int32_t getNumber() const override { return m_value->number; }
    int32_t getComNumber() const override { return m_value->comNumber(); }

private:
    const EnumTypeDescription* m_type;
    const EnumValueDescription* m_value;
};

// One type, such as ElementPlacement: its properties are the values.
class EnumTypeObject : public VxCore::LiveObject
{
public:
    explicit EnumTypeObject(FourCharID typeID);
    ~EnumTypeObject() override;

    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    uint32_t getType(uint32_t id) const override;
    using LiveObject::get;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    void toString(VxCore::String& text) override;

private:
    FourCharID m_typeID;
    const EnumTypeDescription* m_type;
};

void getEnumTypeObject(FourCharID typeID, VxCore::Variant& out);
LiveRef<VxCore::LiveObject> getEnumValueObject(FourCharID typeID, FourCharID valueID);

// Puts the value with that id, or with that script number, into a result. A number that the type does not
// have is error 1200.
void setEnumValueByID(FourCharID typeID, FourCharID valueID, VxCore::Variant& out);
void setEnumValue(FourCharID typeID, int32_t number, VxCore::Variant& out);

template <ScriptEnum E> void setEnumValue(E value, VxCore::Variant& out)
{
    setEnumValue(kEnumTypeID<E>, static_cast<int32_t>(value), out);
}

}
