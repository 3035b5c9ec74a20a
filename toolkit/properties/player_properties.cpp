#include "toolkit/properties/player_properties.h"

#include "toolkit/elements/element_log.h"
#include "toolkit/peers/control_interfaces.h"
#include "toolkit/peers/player_call.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/script_values.h"
#include "toolkit/text_utilities.h"

namespace Vantix {

namespace {

UIWidgetMoviraPlayerInterface& playerOf(const ElementBase& element)
{
    if (const UIWidget* widget = element.getValidWidget())
        return widget->getMoviraPlayerInterface();
    throw RuntimeError(VxCore::kInternalError, element.getClassName());
}

String locationOf(const Variant& movie)
{
    VxCore::FileSpec file;
    if (const VxCore::FileSpec* given = movie.getFileSpec()) {
        file = *given;
    } else {
        constexpr std::string_view kFileScheme = "file://";
        const String text = movie.toString();
        if (startsWith(text, "http:") || startsWith(text, "https:"))
            return text;
        const bool hasScheme = startsWith(text, kFileScheme.data());
        file = VxCore::FileSpec(text.view().substr(hasScheme ? kFileScheme.length() : 0));
    }
    if (!file.isFile())
        throw RuntimeError(VxCore::kFileNotFound, movie);
    return file.getResolvedPath();
}

Variant loadMovie(ElementBase& element, const BasicArray& arguments)
{
    playerOf(element).loadMovie(locationOf(getRequiredArgument(arguments, 0)));
    return {};
}

Variant invokePlayerFunction(ElementBase& element, const BasicArray& arguments)
{
    const MoviraPlayerCall call { getRequiredArgument(arguments, 0).toString(), argumentsFrom(arguments, 1) };
    const Variant result = parsePlayerValue(playerOf(element).invokeFunction(call.serialize()));
    logPlayerCall(element, call, result);
    return result;
}

// Movies play by themselves.
Variant leaveToMovie(ElementBase&, const BasicArray&)
{
    return {};
}

constexpr PropertyRow kMembers[] = {
    { .member = { "invokePlayerFunction", 'ivpf', kMethodMember, nullptr }, .call = invokePlayerFunction },
    { .member = { "loadMovie", 'ldmv', kMethodMember, nullptr }, .call = loadMovie },
    { .member = { "playMovie", 'play', kMethodMember, nullptr }, .call = leaveToMovie },
    { .member = { "stopMovie", 'spmv', kMethodMember, nullptr }, .call = leaveToMovie },
};
constinit const PropertyTable kTable(kMembers);

}

MoviraPlayerProperties::MoviraPlayerProperties()
    : UIElementProperties(kTable)
{
}

int MoviraPlayerProperties::call(
    LiveObject& object, uint32_t id, const BasicArray& arguments, Variant& result, Error* error)
{
    const int code = answerCode(error, [&] { playerOf(requireElement(object)); });
    return code ? setError(object, code, id, error)
                : UIElementProperties::call(object, id, arguments, result, error);
}

}
