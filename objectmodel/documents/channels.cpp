/*
 * Gives scripts the channels of one document as a collection, and adds and removes them. Count and
 * elements are asked of the host at each call by the document's id, and elements come from
 * CLxChannel::fromDescriptor, which picks the right key. Positions that come in count from 0,
 * those sent to the host from 1.
 */
#include "objectmodel/documents/channels.h"

#include "exposure/method_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "objectmodel/documents/channel.h"
#include "objectmodel/documents/document.h"

using namespace Plexa;

namespace {

constexpr ParameterDescription kChannel[] = { parameter("Channel", 0, 'obj ', 'cCHn') };

constexpr MethodRow<CLxChannels> kMethods[] = {
    { method("add", 'cCHn')
            .returns('obj ', 'cCHn')
            .help("the new channel is the only active one: activeChannels = componentChannels goes back to "
                  "the picture"),
        bind<&CLxChannels::add> },
    { method("removeAll", 'RAEl').notInTerminology(), bind<&CLxChannels::removeAll> },
    { method("", 'delo', kChannel).names(nullptr, "Remove").onlyInCom(), bind<&CLxChannels::remove> },
};
const TScriptClass<CLxChannels> kClass(
    { "Channels", "The channels of a document" }, kMethods, kCollectionMembers<'cCHn', 'docu'>);

}

LiveRef<CLxChannels> CLxChannels::create(CLxDocument& document)
{
    return newProxy<CLxChannels>(document);
}

CLxChannels::CLxChannels(CLxDocument& document)
    : LiveCollectionBase(kClass, ElementNames::Yes)
    , m_documentID(document.getDocumentID())
{
    setParent(&document);
}

// Makes the collection itself a target, which getCount passes to the host. add uses it to complete
// its own reference.
void CLxChannels::addTarget(CLxHostReference& reference) const
{
    reference.putIdentifier('Dcmn', m_documentID);
}

uint32_t CLxChannels::getCount()
{
    return static_cast<uint32_t>(CLxActionUtils().getInteger(*this, 'NmbO'));
}

LiveRef<VxCore::LiveObject> CLxChannels::getElement(uint32_t position)
{
    // Comes before the addition below, so the largest position cannot overflow. With three
    // channels, position 2 asks for index 3, and position 3 throws.
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    return CLxChannel::fromDescriptor(m_documentID, getChannelDescriptor(m_documentID, position + 1));
}

LiveRef<VxCore::LiveObject> CLxChannels::getByName(const VxCore::String& name)
{
    const uint32_t count = getCount();
    for (uint32_t index = 1; index <= count; ++index) {
        const CLxHostDescriptor channel = getChannelDescriptor(m_documentID, index);
        // If several channels have the same name, the one with the lowest index is found.
        if (channel.getString('ChnN') == name)
            return CLxChannel::fromDescriptor(m_documentID, channel);
    }
    throwError(Fault::NoSuchElement);
}

LiveRef<CLxChannel> CLxChannels::add()
{
    requireFrontmostDocument(m_documentID);
    CLxHostDescriptor red;
    red.putDouble('Rd  ', 255);
    red.putDouble('Grn ', 0);
    red.putDouble('Bl  ', 0);
    CLxHostDescriptor options;
    options.putEnumerated('ClrI', 'MskI', 'MskA');
    options.putObject('Clr ', 'RGBC', red);
    options.putInteger('Opct', 50);
    CLxHostDescriptor arguments;
    arguments.putObject('Nw  ', 'Chnl', options);
    playEvent('Mk  ', arguments);

    // The new channel is the current one after the event. Its descriptor is fetched to learn the
    // id that the key needs.
    CLxHostReference current;
    current.putTarget('Chnl');
    addTarget(current);
    CLxHostDescriptor channel;
    getHostObject(current, channel);
    return CLxChannel::fromDescriptor(m_documentID, channel);
}

void CLxChannels::remove(CLxChannel* channel)
{
    requireObject(channel);
    channel->remove();
}

void CLxChannels::removeAll()
{
    // From the end, so that the positions of the remaining ones stay.
    for (uint32_t position = getCount(); position-- > 0;) {
        // The reference keeps the object alive while the plain pointer is used. With three colours
        // and two masks, positions 4 and 3 are removed, and 2 to 0 are passed over.
        const LiveRef<VxCore::LiveObject> element = getElement(position);
        auto* channel = liveCast<CLxChannel>(element.get());
        if (channel->getKind() != ChannelType::COMPONENT)
            channel->remove();
    }
}
