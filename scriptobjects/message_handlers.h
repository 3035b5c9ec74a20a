#pragma once

namespace VxScript {
class Engine;
}

namespace VxObjects {

// Counts the message handlers that scripts have registered in an engine.
void addMessageHandler(const VxScript::Engine& engine);
void removeMessageHandler(const VxScript::Engine& engine);
bool isEngineHandlingMessages(const VxScript::Engine& engine);

}
