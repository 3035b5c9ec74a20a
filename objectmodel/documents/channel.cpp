/*
 * Describes a channel to scripts and carries out its members by asking the host for a descriptor
 * or by playing events. An object holds only a key, with a position for a component channel and an
 * id for the others, so names, positions and options are fetched anew. The events name a channel
 * by its position without its document, so that document has to be frontmost before one is played.
 * Name, kind, opacity and colour are written through one helper that selects the channel and then
 * sets the current one.
 */
#include "objectmodel/documents/channel.h"

#include "exposure/property_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/target_state.h"
#include "hostactions/targets.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/colors/solid_color.h"
#include "objectmodel/documents/document.h"

using namespace Plexa;
using VxCore::Variant;
using Channel = CLxChannel;

namespace {

// Whatever a script changes in the colour goes to the channel.
void readColor(Channel& channel, Variant& value)
{
    // For a component channel getColor throws, so nothing is attached and the script's value stays
    // as it was.
    const LiveRef<CLxSolidColor> color = channel.getColor();
    // The id is that of the color row below, whose writer is setColor. If one of the two changes,
    // the other has to follow.
    attachAutostore(channel, *color, 'pCCC');
    value = color;
}

// A read-only row has no writer. The 'pCCr' row has neither reader nor writer: it gives the
// terminology the name "channel color", while the color row, which does the work, is kept out of
// there.
constexpr PropertyRow<Channel> kProperties[] = {
    { property("histogram", 'Hist', Kind::ReadOnly, 'long').list(), reading<&Channel::getHistogram> },
    { property("name", 'pnam', Kind::ReadWrite, 'utxt'), reading<&Channel::getName>,
        writingOrTypeError<&Channel::setName> },
    { property("kind", 'Kind', Kind::ReadWrite, 'enum', 'e660'), reading<&Channel::getKind>,
        writingOrTypeError<&Channel::setKind> },
    { property("opacity", 'Opct', Kind::ReadWrite, 'doub'), reading<&Channel::getOpacity>,
        writingOrTypeError<&Channel::setOpacity> },
    { property("visible", 'pVSb', Kind::ReadWrite, 'bool'), reading<&Channel::isVisible>,
        writingOrTypeError<&Channel::setVisible> },
    { property("color", 'pCCC', Kind::ReadWrite, 'objD', 'Cvlu').notInTerminology(), readColor,
        writingOrTypeError<&Channel::setColor> },
    { property("", 'pCCr', Kind::ReadWrite, '****').names("channel color").onlyInTerminology() },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').notInTerminology(),
        reading<lookupDocumentOfTarget> },
    { kIndexMember, reading<&Channel::getIndex> },
};

constexpr ParameterDescription kDuplicate[] = { parameter("TargetDocument", 0, 'obj ', 'docu').optional() };
// Merging and duplicating have two rows each. The first has the function, and the later one with
// its own id only lists a name in the terminology.
constexpr MethodRow<Channel> kMethods[] = {
    { method("duplicate", 'DpCh', kDuplicate).notInTerminology().returns('obj ', 'cCHn'),
        bind<&Channel::duplicate> },
    { method("merge", 'MLZC').notInTerminology(), bind<&Channel::mergeSpotChannel> },
    { method("remove", 'delo').notInTerminology(), bind<&Channel::remove> },
    { method("", 'MgLZ').names("merge").onlyInTerminology() },
    { method("", 'clon').names("duplicate").onlyInTerminology() },
};
const TScriptClass<Channel> kClass(
    { "Channel", "A color channel of a document, or one for a mask or a spot color" }, kProperties, kMethods,
    kUsualMembers);

}

// What the editor tells of a channel.

CLxHostDescriptor getChannelDescriptor(uint32_t documentID, uint32_t index)
{
    // The reference goes from the inside out, first the channel and then the document that holds
    // it. As the document is named, it need not be the active one.
    CLxHostReference reference;
    reference.putIndex('Chnl', index);
    reference.putIdentifier('Dcmn', documentID);
    CLxHostDescriptor channel;
    getHostObject(reference, channel);
    return channel;
}

// Callers test this before they read 'Idnt' or the options, which they take from the other
// channels only.
bool isComponentChannelDescriptor(const CLxHostDescriptor& channel)
{
    return !channel.hasKey('Idnt');
}

namespace {

CLxHostDescriptor optionsOf(const CLxHostDescriptor& channel)
{
    CLxHostDescriptor options;
    channel.getObject('AChn', options);
    return options;
}

ChannelType kindOf(const CLxHostDescriptor& channel)
{
    // Serves reading only. setKind writes the two mask values itself, and a spot colour is written
    // by the class 'SCch' instead of an enumeration value.
    static constexpr HostEnumValue kKinds[] = {
        { ChannelType::MASKEDAREA, 'MskA' },
        { ChannelType::SELECTEDAREA, 'SlcA' },
        { ChannelType::SPOTCOLOR, 'Spot' },
    };
    if (isComponentChannelDescriptor(channel))
        return ChannelType::COMPONENT;
    return ChannelType(fromHostValue(kKinds, optionsOf(channel).getEnumeratedOfType('ClrI', 'MskI')));
}

// The position is the one from when the descriptor was fetched. Adding or removing channels in
// between can shift it, so fetch, build the reference and play the event in one go.
CLxHostReference referenceTo(const CLxHostDescriptor& channel)
{
    CLxHostReference reference;
    reference.putIndex('Chnl', static_cast<uint32_t>(channel.getInteger('ItmI')));
    return reference;
}

}

// Identity.

LiveRef<Channel> CLxChannel::fromDescriptor(uint32_t documentID, const CLxHostDescriptor& channel)
{
    // The field that is not used stays 0, because keys are compared over all their fields. In
    // document 7 the third component channel gives {7, 0, 3, true}, and a spot colour with the id
    // 45 gives {7, 45, 0, false}.
    if (isComponentChannelDescriptor(channel))
        return getOrCreate({ documentID, 0, static_cast<uint32_t>(channel.getInteger('ItmI')), true });
    return getOrCreate({ documentID, static_cast<uint32_t>(channel.getInteger('Idnt')), 0, false });
}

CLxChannel::CLxChannel(const Key& key)
    : TElementProxy(kClass, key)
{
}

// Costs one request for a component channel, but for the others a search with a request for each
// channel looked at. A method that needs several values should therefore keep the descriptor.
CLxHostDescriptor CLxChannel::getDescriptor() const
{
    if (m_key.byIndex)
        return getChannelDescriptor(m_key.documentID, m_key.itemIndex);

    // The editor does not find channels by their ids. Those that have one lie behind the colours.
    const int32_t count = CLxActionUtils().getInteger(DocumentTarget(m_key.documentID), 'NmbO');
    // Counting down meets the channels with ids first. With three colours and two spot channels
    // the count is 5, and the spot channel at 4 is found at the second request. A count of 0 goes
    // straight to the error.
    for (int32_t index = count; index > 0; --index) {
        CLxHostDescriptor channel = getChannelDescriptor(m_key.documentID, static_cast<uint32_t>(index));
        if (!isComponentChannelDescriptor(channel)
            && static_cast<uint32_t>(channel.getInteger('Idnt')) == m_key.channelID)
            return channel;
    }
    throwError(Fault::NoSuchElement);
}

uint32_t CLxChannel::getItemIndex() const
{
    return static_cast<uint32_t>(getDescriptor().getInteger('ItmI'));
}

int32_t CLxChannel::getIndex() const
{
    return static_cast<int32_t>(getItemIndex()) - 1;
}

// A channel with an id that is gone makes getItemIndex throw, so callers fail here before they
// play their event.
void CLxChannel::putReference(CLxHostReference& reference) const
{
    reference.putIndex('Chnl', getItemIndex());
}

// Properties.

VxCore::Array CLxChannel::getHistogram() const
{
    // One descriptor serves both the check and the list, so the levels belong to the state that
    // was checked.
    const CLxHostDescriptor channel = getDescriptor();
    if (!channel.getBoolean('Vsbl'))
        throwPluginError(Fault::HistogramRequiresVisible);
    CLxHostList levels;
    channel.getList('Hstg', levels);
    VxCore::Array histogram;
    levels.toScriptArray(histogram);
    return histogram;
}

VxCore::String CLxChannel::getName() const
{
    return getDescriptor().getString('ChnN');
}

ChannelType CLxChannel::getKind() const
{
    // A component channel is known by its key, so the host is not asked. CLxChannels::removeAll
    // benefits from this when it passes over the colours.
    return m_key.byIndex ? ChannelType::COMPONENT : kindOf(getDescriptor());
}

double CLxChannel::getOpacity() const
{
    refuseComponent();
    return optionsOf(getDescriptor()).getInteger('Opct');
}

bool CLxChannel::isVisible() const
{
    return getDescriptor().getBoolean('Vsbl');
}

LiveRef<CLxSolidColor> CLxChannel::getColor() const
{
    refuseComponent();
    CLxHostDescriptor color;
    // getObject fills in the components and returns their class. Both are needed, as the
    // components alone do not say which colour model they belong to.
    const HostID colorClass = optionsOf(getDescriptor()).getObject('Clr ', color);
    return createSolidColorFromDescriptor(color, colorClass);
}

void CLxChannel::refuseComponent() const
{
    // Looks at the key alone, so callers can put it before their first request.
    if (m_key.byIndex)
        throwPluginError(Fault::NotValidForComponentChannel);
}

namespace {

void select(const CLxHostDescriptor& channel)
{
    playEvent('slct', argumentsFor(referenceTo(channel)));
}

// The editor changes the current channel only.
void change(const CLxHostDescriptor& channel, ChannelType kind, const CLxHostDescriptor& values)
{
    // Has to exist before select changes the current channel. It lives to the end of the function,
    // so its scope covers both events, also when one of them throws.
    const CLxTargetStateSaver saver;
    select(channel);
    // Means the channel that select has just made current. The class of the object in 'T   ' tells
    // a spot colour ('SCch') from the two kinds of mask ('Chnl').
    CLxHostDescriptor arguments = argumentsFor(CurrentTarget('Chnl'));
    // Nothing describes how a channel would become a colour of the mode, so the editor has to refuse that.
    if (kind != ChannelType::COMPONENT)
        arguments.putObject('T   ', kind == ChannelType::SPOTCOLOR ? 'SCch' : 'Chnl', values);
    playEvent('setd', arguments);
}

}

void CLxChannel::setName(const String& name)
{
    refuseComponent();
    requireFrontmostDocumentOf(*this);
    const CLxHostDescriptor channel = getDescriptor();
    CLxHostDescriptor values;
    values.putString('Nm  ', name);
    // The present kind goes along so that the class fits: a spot channel that is renamed is still
    // sent as 'SCch'.
    change(channel, kindOf(channel), values);
}

void CLxChannel::setKind(ChannelType kind)
{
    refuseComponent();
    const CLxHostDescriptor channel = getDescriptor();
    // With the same kind nothing is played, so this succeeds even if the document is not
    // frontmost.
    if (kind == kindOf(channel))
        return;
    requireFrontmostDocumentOf(*this);
    // Stays empty for a spot colour, as the class that change picks says enough.
    CLxHostDescriptor values;
    if (kind == ChannelType::MASKEDAREA || kind == ChannelType::SELECTEDAREA)
        values.putEnumerated('ClrI', 'MskI', kind == ChannelType::MASKEDAREA ? 'MskA' : 'SlcA');
    change(channel, kind, values);
}

void CLxChannel::setOpacity(double percent)
{
    refuseComponent();
    const CLxHostDescriptor channel = getDescriptor();
    requireFrontmostDocumentOf(*this);
    CLxHostDescriptor values;
    values.putUnitDouble('Opct', '#Prc', percent);
    change(channel, kindOf(channel), values);
}

void CLxChannel::setColor(const CLxSolidColor* color)
{
    requireFrontmostDocumentOf(*this);
    refuseComponent();
    requireObject(color);
    const CLxHostDescriptor channel = getDescriptor();
    CLxHostDescriptor components;
    // The class that comes back has to go with the components into 'Clr ', the same pair that
    // getColor reads.
    const HostID colorClass = color->putToDescriptor(components);
    CLxHostDescriptor values;
    values.putObject('Clr ', colorClass, components);
    change(channel, kindOf(channel), values);
}

void CLxChannel::setVisible(bool isVisible)
{
    // Component channels are welcome here. The event names its channels in a list, so nothing has
    // to be selected as in change.
    requireFrontmostDocumentOf(*this);
    CLxHostReference reference;
    putReference(reference);
    CLxHostList channels;
    channels.putReference(reference);
    CLxHostDescriptor arguments;
    arguments.putList('null', channels);
    playEvent(isVisible ? 'Shw ' : 'Hd  ', arguments);
}

// Methods.

LiveRef<Channel> CLxChannel::duplicate(std::optional<CLxDocument*> target)
{
    requireFrontmostDocumentOf(*this);
    // A missing argument and a null one both mean the channel's own document.
    CLxDocument* other = target.value_or(nullptr);
    const uint32_t targetID = other ? other->getDocumentID() : m_key.documentID;

    CLxHostReference reference;
    putReference(reference);
    CLxHostDescriptor arguments = argumentsFor(reference);
    // Giving the channel's own document is the same as giving none: no target goes into the event.
    if (targetID != m_key.documentID)
        arguments.putReference('T   ', referenceTo(DocumentTarget(targetID)));
    playEvent('Dplc', arguments);

    // The copy is the only channel that is worked on in its document.
    VxCore::Array channels;
    // The event's result is not used, so the copy is found through the active channels of the
    // target document.
    stepInto(targetID, m_key.documentID,
        [&] { channels = CLxDocument::getOrCreate(targetID)->getActiveChannels(); });
    // With another number the copy could not be told from the rest. It has been made by then, and
    // stays.
    if (channels.length() != 1)
        throwError(Fault::Internal);
    return liveCast<Channel>(channels[0].getLiveObject());
}

void CLxChannel::remove()
{
    requireFrontmostDocumentOf(*this);
    // Counts the channels of all kinds, so a spot channel can go while one other channel is left.
    if (CLxActionUtils().getInteger(DocumentTarget(m_key.documentID), 'NmbO') == 1)
        throwPluginError(Fault::CannotDeleteLastChannel);
    CLxHostReference reference;
    putReference(reference);
    playEvent('Dlt ', argumentsFor(reference));
    // Comes after the event, so that an event that throws leaves the object attached to its
    // channel.
    detach();
}

void CLxChannel::mergeSpotChannel()
{
    requireFrontmostDocumentOf(*this);
    const CLxHostDescriptor channel = getDescriptor();
    if (kindOf(channel) != ChannelType::SPOTCOLOR)
        throwPluginError(Fault::YouCanOnlyMergeSpotChannels);
    // The merge event takes no arguments and works on the current channel, so this one has to be
    // selected first.
    select(channel);
    playEventNoArgs('MSpt');
    detach();
}
