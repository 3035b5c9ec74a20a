#pragma once

#include "hostactions/host_reference.h"
#include "objectmodel/actions/action_object.h"

// "ActionReference" in scripts: names an object of the editor or a property of one.
class CLxActionReference : public ActionObject<CLxActionReference, CLxHostReference>
{
public:
    static constexpr ClassNumber kClassNumber = 25093;
    static constexpr FourCharID classID = 'ARfr';
    static const Plexa::TScriptClass<CLxActionReference> kClass;

    CLxHostReference& getHostReference() { return m_value; }
};

template <> struct Plexa::RowTarget<CLxHostReference>
{
    static CLxHostReference& of(VxCore::LiveObject& object)
    {
        return static_cast<CLxActionReference&>(object).getHostReference();
    }
};
