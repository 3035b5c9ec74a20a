#pragma once

#include "hostactions/host_list.h"
#include "objectmodel/actions/action_object.h"

// "ActionList" in scripts: a sequence of values for a descriptor.
class CLxActionList : public ActionObject<CLxActionList, CLxHostList>
{
public:
    static constexpr ClassNumber kClassNumber = 25092;
    static constexpr FourCharID classID = 'ALst';
    static const Plexa::ClassDescription kDescription;

    CLxHostList& getHostList() { return m_value; }

    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    bool callMethod(FourCharID id, const VxCore::BasicArray& arguments, VxCore::Variant& result) override;
};
