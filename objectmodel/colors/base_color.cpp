/*
 * Implements the record that the script objects for colours share: taking over another colour,
 * cloning, and snapping to web colours. The model in the record decides what assign() does: with
 * one, the other colour is converted into it; without one, the other colour is adopted together
 * with its model.
 */
#include "objectmodel/colors/base_color.h"

#include "exposure/arguments.h"
#include "hostactions/errors.h"
#include <cmath>

using namespace Plexa;
using VxCore::LiveObject;
using VxCore::String;
using VxCore::Variant;

CLxBaseColor::CLxBaseColor(const ScriptClass& scriptClass, ColorModel model)
    : CreatableDirect(scriptClass)
{
    setColorToWhite(m_record, model);
}

void CLxBaseColor::assign(const ColorRecord& color)
{
    m_record = m_record.model == ColorModel::NONE ? color : convertColor(color, m_record.model);
}

ColorRecord CLxBaseColor::getNearestWebColor() const
{
    constexpr double kStep = 51;
    ColorRecord web = convertColor(m_record, ColorModel::RGB);
    // Goes to the nearest multiple of 51: 200 / 51 is 3.92, which rounds to 4, so 200 becomes 204.
    for (double& component : web.components)
        component = std::round(toByte(component) / kStep) * kStep;
    return web;
}

bool CLxBaseColor::putProperty(FourCharID id, const Variant& value)
{
    if (id != 0)
        return CreatableDirect::putProperty(id, value);
    // Id 0 replaces the whole colour. Nothing is converted here, so the source must have the same
    // class code.
    LiveObject* source = value.getLiveObject();
    if (!source || source->getObjectID() != getObjectID())
        throwError(Fault::IllegalArgument, String(getClassDescription()->name) + " expected");
    m_record = liveCast<CLxBaseColor>(source)->getRecord();
    return true;
}

void* CLxBaseColor::getInterface(uint32_t number)
{
    return number == static_cast<uint32_t>(kClassNumber) ? this : nullptr;
}

LiveRef<LiveObject> CLxBaseColor::cloneObject()
{
    const auto copy = getClassDescription()->create();
    if (!copy)
        throwError(Fault::NullPointer);
    // A new object has the initial colour of its class until the record, model included, is copied
    // over it.
    liveCast<CLxBaseColor>(copy.get())->m_record = m_record;
    return copy;
}
