#pragma once

#include "hostactions/host_list.h"
#include "objectmodel/actions/action_object.h"

// "ActionList" in scripts: a sequence of values for a descriptor.
class CLxActionList : public ActionObject<CLxActionList, CLxHostList>
{
public:
    static constexpr ClassNumber kClassNumber = 25092;
    static constexpr FourCharID classID = 'ALst';
    static const Plexa::TScriptClass<CLxActionList> kClass;

    CLxHostList& getHostList() { return m_value; }
};

template <> struct Plexa::RowTarget<CLxHostList>
{
    static CLxHostList& of(VxCore::LiveObject& object)
    {
        return static_cast<CLxActionList&>(object).getHostList();
    }
};
