/*
 * Gives scripts the methods alert, confirm and prompt. The table ties each name to an id and a
 * signature, the constructor hands it to the property manager, and call() turns an id into a modal
 * question and its answer into the script's value.
 */
#include "standins/engine/global_dialogs.h"

#include "standins/engine/dialogs.h"
#include "standins/engine/live_property_manager.h"

namespace VxScript {

using VxCore::BasicArray;
using VxCore::Dialogs;
using VxCore::String;
using VxCore::Variant;

enum DialogMember { kAlert = 1, kConfirm, kPrompt };

namespace {

constexpr VxCore::LivePropertyInfo kDialogs[] = {
    { "alert", kAlert, VxCore::kJavaScriptNames | VxCore::kMethod,
        "undefined,message:string,title:string,errorIcon:boolean" },
    { "confirm", kConfirm, VxCore::kJavaScriptNames | VxCore::kMethod,
        "boolean,message:string,noAsDefault:boolean,title:string" },
    { "prompt", kPrompt, VxCore::kJavaScriptNames | VxCore::kMethod,
        "string,message:string,default:string,title:string" },
    {},
};

}

GlobalDialogs::GlobalDialogs()
{
    static VxCore::LivePropertyManager names(kDialogs);
    setPropertyManager(&names);
}

namespace {

// What people read, in their language where the script gives a key.
String textOr(const Variant& value, const char16_t* fallback)
{
    // Only a missing value gets the fallback, which is shown as it stands; an empty text stays
    // empty.
    return value.isMissing() ? String(fallback) : value.toString().localize();
}

}

int GlobalDialogs::call(VxCore::LiveObject& object, uint32_t id, const BasicArray& arguments, Variant& result,
    VxCore::Error* error)
{
    String message = textOr(arguments[0], u"");
    result.clear();
    // The title is the second argument of alert but the third of the others, while the native
    // dialogs take it first.
    switch (id) {
    case kAlert:
        Dialogs::alert(textOr(arguments[1], u"Script Alert"), message, arguments[2].toBoolean());
        return VxCore::kDone;
    case kConfirm:
        result = Dialogs::confirm(textOr(arguments[2], u"Script Alert"), message, arguments[1].toBoolean());
        return VxCore::kDone;
    case kPrompt: {
        String answer = textOr(arguments[1], u"");
        // The answer goes in as the default and comes out as what the user entered. Cancelling
        // gives null, which scripts can tell from an empty text.
        if (Dialogs::prompt(textOr(arguments[2], u"Script Prompt"), message, answer))
            result = answer;
        else
            result = nullptr;
        return VxCore::kDone;
    }
    default:
        return LiveComponent::call(object, id, arguments, result, error);
    }
}

}
