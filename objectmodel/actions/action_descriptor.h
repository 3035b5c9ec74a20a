#pragma once

#include "hostactions/host_descriptor.h"
#include "objectmodel/actions/action_object.h"

// "ActionDescriptor" in scripts: the arguments or the result of any event of the editor.
class CLxActionDescriptor : public ActionObject<CLxActionDescriptor, CLxHostDescriptor>
{
public:
    static constexpr ClassNumber kClassNumber = 25091;
    static constexpr FourCharID classID = 'ADtr';
    static const Plexa::TScriptClass<CLxActionDescriptor> kClass;

    CLxActionDescriptor();
    ~CLxActionDescriptor() override;

    CLxHostDescriptor& getHostDescriptor() { return m_value; }

    // What changes the descriptor changes that of the member it was read from.
    bool callMethod(FourCharID id, const VxCore::BasicArray& arguments, VxCore::Variant& result) override;

private:
    void readAgain();
};

template <> struct Plexa::RowTarget<CLxHostDescriptor>
{
    static CLxHostDescriptor& of(VxCore::LiveObject& object)
    {
        return static_cast<CLxActionDescriptor&>(object).getHostDescriptor();
    }
};
