/*
 * Reads five of the user's settings for saving files when constructed and plays them back in a set
 * event when destroyed, so that code in between may change them. Preferences that are not read
 * here are not restored.
 */
#include "hostactions/file_save_preferences_saver.h"

#include "hostactions/set_event.h"
#include "hostactions/targets.h"

CLxFileSavePrefsSaver::CLxFileSavePrefsSaver()
{
    CLxHostDescriptor current;
    CLxActionUtils().getObject(CurrentTarget('capp'), 'FlSP', current);
    for (const HostID key : { 'PrvQ', 'ExtQ' })
        m_preferences.putEnumerated(key, 'QurS', current.getEnumeratedOfType(key, 'QurS'));
    for (const TypeID key : { TypeID('LwCs'), TypeID("preferEnhancedTIFF") })
        m_preferences.putBoolean(key, current.getBoolean(key, IfMissing::Ignore));
    m_preferences.putInteger('Rcnf', current.getInteger('Rcnf'));
}

CLxFileSavePrefsSaver::~CLxFileSavePrefsSaver()
{
    // A destructor must not let an exception out, since that would end the process.
    ignoringErrors([this] {
        CLxHostReference target;
        target.putPropertyKey('FlSP');
        target.putTarget('capp');
        playSetEvent(target, 'FlSv', m_preferences);
    });
}
