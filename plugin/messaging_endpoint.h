#pragma once

namespace VxScript {
class Engine;
}

// Messages from other programs and to them. They cost a thread and an engine, and are set up when a script
// first names one of their classes, or when the editor has nothing to do but wait.
void offerMessaging(VxScript::Engine& engine);
void setUpMessagingEndpoint();
// Only the part that others need to reach this editor while its own scripts run. Start-up scripts might
// change what those work with, and wait for the end of the last one.
void openMessagingEndpoint();
// At the end of the session.
void freeMessagingEndpoint();

// An editor that was started for a message has the usual name only because no other was there. When it has
// nothing to lose, it passes on what it gets to one that a user has started to stay, until it can end. To be
// called while the editor waits; answers whether it does so.
bool makeRoom();

// Whether a message waits for its handler, and may have it now.
bool hasPendingMessages();

// Whether the editor was started for a message, so that it has no user who would end it, and nothing would be
// lost with it: neither unsaved changes nor an answer that it waits for.
bool isLeftAlone();
