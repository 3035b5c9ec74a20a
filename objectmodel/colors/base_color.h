#pragma once

#include "exposure/creatable.h"
#include "objectmodel/colors/color_record.h"

// What all colour objects of scripts have in common. Functions that hand a colour to the editor take any of
// them:
//     HostID colorClass = liveCast<CLxBaseColor>(object)->putToDescriptor(values);
//     arguments.putObject('Clr ', colorClass, values);
class CLxBaseColor : public Plexa::CreatableDirect
{
public:
    static constexpr ClassNumber kClassNumber = 30000;

    const ColorRecord& getRecord() const { return m_record; }
    // Converts the other colour into the model of this one, if it has one already.
    void assign(const ColorRecord& color);

    // Answers the editor's class of the colour; a colour without a model is error 1200.
    HostID putToDescriptor(CLxHostDescriptor& values) const { return putHostColor(m_record, values); }
    ColorRecord getNearestWebColor() const;

    // Takes over another colour of the class.
    bool putProperty(FourCharID id, const VxCore::Variant& value) override;
    void* getInterface(uint32_t number) override;
    LiveRef<VxCore::LiveObject> cloneObject() override;

protected:
    CLxBaseColor(const Plexa::ScriptClass& scriptClass, ColorModel model);

    ColorRecord m_record;
};
