#pragma once

#include "exposure/proxy_base.h"
#include "hostactions/action_utils.h"

enum class SaveBehavior;

// The user's settings. Each member is one value of the editor, read and written at once.
class CLxPreferences : public Plexa::TProxyBase<VxCore::LiveObject>, public CLxTargetGenerator
{
public:
    static constexpr ClassNumber kClassNumber = 25003;
    static constexpr FourCharID classID = 'cPrf';
    // In preference_table.cpp.
    static const Plexa::TScriptClass<CLxPreferences> kClass;

    // The one object, as long as there is a reference to it.
    static LiveRef<CLxPreferences> get();
    ~CLxPreferences() override;

    using TProxyBase::get;
    void addTarget(CLxHostReference& reference) const override;

    // What counts when a document is saved under a new name.
    SaveBehavior getAppendExtension();
    void setAppendExtension(SaveBehavior behavior);
    bool getLowerCaseExtension();
    void setLowerCaseExtension(bool isLowerCase);

private:
    CLxPreferences();
};
