/*
 * Keeps a selection in a temporary channel for as long as an object lives. The constructor
 * duplicates the selection of the active document into a channel with a name of its own and notes
 * whether that worked. The destructor returns to that document, loads the channel as the selection
 * and deletes it, or selects nothing if nothing was saved.
 */
#include "hostactions/selection_saver.h"

#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"

namespace {

VxCore::String nextChannelName()
{
    // Goes up for each saver, so nested ones never share a channel.
    static int number = 0;
    return "ScriptingTempSelectionSave-" + std::to_string(++number);
}

}

bool isAnythingSelected()
{
    CLxHostDescriptor answer;
    CLxActionUtils().getObjectDescriptor(CurrentTarget('Dcmn'), 'fsel', answer);
    return answer.hasKey('fsel');
}

CLxSelectionSaver::CLxSelectionSaver()
    : m_documentID(getActiveDocumentID())
    , m_channelName(nextChannelName())
{
    CLxHostDescriptor arguments = argumentsFor(SelectionTarget());
    arguments.putString('Nm  ', m_channelName);
    CLxHostDescriptor answer;
    const HostResult result = playEventSilentlyUnchecked(answer, 'Dplc', arguments);
    m_isSaved = result == 0;
    // Fails when nothing is selected, too.
    if (!m_isSaved && isAnythingSelected())
        checkPlayResult(result, answer);
}

CLxSelectionSaver::~CLxSelectionSaver()
{
    // An exception must not leave a destructor, which may run during another failure.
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
        // Otherwise the channel is all that is left of the selection.
        if (tryPlayEvent('setd', arguments) == 0)
            tryPlayEvent('Dlt ', argumentsFor(channel));
    });
}
