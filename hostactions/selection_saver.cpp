#include "hostactions/selection_saver.h"

#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"

namespace {

VxCore::String nextChannelName()
{
    static int number = 0;
    return "ScriptingTempSelectionSave-" + std::to_string(++number);
}

}

CLxSelectionSaver::CLxSelectionSaver()
    : m_documentID(getActiveDocumentID())
    , m_channelName(nextChannelName())
{
    CLxHostDescriptor arguments = argumentsFor(SelectionTarget());
    arguments.putString('Nm  ', m_channelName);
    // Fails when nothing is selected.
    m_isSaved = tryPlayEventSilently('Dplc', arguments) == 0;
}

CLxSelectionSaver::~CLxSelectionSaver()
{
    ignoringErrors([this] {
        selectDocument(m_documentID);
        CLxHostDescriptor arguments = argumentsFor(SelectionTarget());
        if (!m_isSaved) {
            arguments.putEnumerated('T   ', 'Ordn', 'None');
            tryPlayEventSilently('setd', arguments);
            return;
        }
        CLxHostReference channel;
        channel.putName('Chnl', m_channelName);
        arguments.putReference('T   ', channel);
        tryPlayEvent('setd', arguments);
        tryPlayEvent('Dlt ', argumentsFor(channel));
    });
}
