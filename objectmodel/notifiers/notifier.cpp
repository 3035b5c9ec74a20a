/*
 * Shows scripts one notifier, with its event, file and class read from the NotifierStore. The key
 * is an ID rather than a position, and reading turns it into the present position through
 * positionOf(), so a held object still means the same notifier after its place in the store has
 * changed.
 */
#include "objectmodel/notifiers/notifier.h"

#include "exposure/property_binding.h"
#include "objectmodel/application/application.h"
#include "objectmodel/notifiers/notifier_store.h"

using namespace Plexa;
using Notifier = CLxNotifier;

namespace {

constexpr PropertyRow<Notifier> kProperties[] = {
    { property("event", 'EN04', Kind::ReadOnly, 'utxt'), reading<&Notifier::getEvent> },
    { property("eventFile", 'EN05', Kind::ReadOnly, 'alis').names("event file"),
        reading<&Notifier::getEventFile> },
    { property("eventClass", 'EN07', Kind::ReadOnly, 'utxt').names("event class"),
        reading<&Notifier::getEventClass> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'capp').unlistedInTerminology(),
        [](Notifier&, VxCore::Variant& value) { value = CLxApplication::get(); } },
    { kIndexMember, reading<&Notifier::getIndex> },
};
constexpr MethodRow<Notifier> kMethods[] = {
    { method("remove", 'delo').names(nullptr, "Delete").unlistedInTerminology(), bind<&Notifier::remove> },
};
const TScriptClass<Notifier> kClass(
    { "Notifier", "A script that runs when an event occurs" }, kProperties, kMethods, kUsualMembers);

}

CLxNotifier::CLxNotifier(Key id)
    : TElementProxy(kClass, id)
{
}

const NotifierRecord& CLxNotifier::record() const
{
    const NotifierStore& store = NotifierStore::instance();
    // The position is looked up at each call and not stored, as it holds only for the records as
    // they are now.
    return store.records()[store.positionOf(m_key)];
}

VxCore::String CLxNotifier::getEvent() const
{
    return record().event;
}

VxCore::FileSpec CLxNotifier::getEventFile() const
{
    return record().file;
}

VxCore::String CLxNotifier::getEventClass() const
{
    return record().eventClass;
}

int32_t CLxNotifier::getIndex() const
{
    // Counts from 0, as it is also the index into the records, and may differ between calls while
    // the key stays the same.
    return static_cast<int32_t>(NotifierStore::instance().positionOf(m_key));
}

void CLxNotifier::remove()
{
    NotifierStore::instance().remove(m_key);
}
