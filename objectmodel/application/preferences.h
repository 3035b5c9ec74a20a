#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include <variant>

enum class SaveBehavior;

// The user's settings. Each member is one value of the editor, read and written at once.
class CLxPreferences : public TElementProxy<CLxPreferences, std::monostate>, public CLxTargetGenerator
{
public:
    static constexpr ClassNumber kClassNumber = 25003;
    static constexpr FourCharID classID = 'cPrf';
    // In preference_table.cpp.
    static const Plexa::TScriptClass<CLxPreferences> kClass;

    static LiveRef<CLxPreferences> get() { return getOrCreate({}); }
    explicit CLxPreferences(Key);

    using TProxyBase::get;
    void addTarget(CLxHostReference& reference) const override;

    // What counts when a document is saved under a new name.
    SaveBehavior getAppendExtension();
    void setAppendExtension(SaveBehavior behavior);
    bool getLowerCaseExtension();
    void setLowerCaseExtension(bool isLowerCase);
};
