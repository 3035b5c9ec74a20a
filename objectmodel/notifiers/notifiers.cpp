#include "objectmodel/notifiers/notifiers.h"

#include "exposure/method_binding.h"
#include "hostactions/errors.h"
#include "objectmodel/notifiers/notifier.h"
#include "objectmodel/notifiers/notifier_store.h"

using namespace Plexa;

namespace {

constexpr ParameterDescription kAdd[] = {
    parameter("Event", 'EN04', 'utxt'),
    parameter("EventFile", 'EN05', 'fss '),
    parameter("EventClass", 'EN07', 'utxt').optional(),
};
constexpr MethodRow<CLxNotifiers> kMethods[] = {
    { method("removeAll", 'RAEl').unlistedInTerminology(), bind<&CLxNotifiers::removeAll> },
    { method("add", 'EN02', kAdd)
            .returns('obj ', 'EN02')
            .help("works after app.notifiersEnabled = true; both stay for later runs until they are taken "
                  "back; the file finds the event's descriptor in arguments[0] and its id in arguments[1]"),
        bind<&CLxNotifiers::add> },
};
const TScriptClass<CLxNotifiers> kClass({ "Notifiers", "The scripts that run when events occur" }, kMethods,
    kNamelessCollectionMembers<'EN02', 'capp'>);

}

LiveRef<CLxNotifiers> CLxNotifiers::create(VxCore::LiveObject* parent)
{
    auto notifiers = newProxy<CLxNotifiers>();
    notifiers->setParent(parent);
    return notifiers;
}

CLxNotifiers::CLxNotifiers()
    : LiveCollectionBase(kClass)
{
}

uint32_t CLxNotifiers::getCount()
{
    return static_cast<uint32_t>(NotifierStore::instance().records().size());
}

LiveRef<VxCore::LiveObject> CLxNotifiers::getElement(uint32_t position)
{
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    return CLxNotifier::getOrCreate(NotifierStore::instance().records()[position].id);
}

LiveRef<CLxNotifier> CLxNotifiers::add(
    const String& event, const VxCore::FileSpec& file, const std::optional<String>& eventClass)
{
    return CLxNotifier::getOrCreate(
        NotifierStore::instance().add({ event, file, eventClass.value_or(String()) }));
}

void CLxNotifiers::removeAll()
{
    NotifierStore::instance().removeAll();
}
