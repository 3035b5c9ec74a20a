#pragma once

namespace VxScript {
class Engine;
}

// The dialog toolkit. It costs some milliseconds and is set up when a script first names one of its classes.
void offerDialogToolkit(VxScript::Engine& engine);
// At the end of the session.
void freeDialogToolkit();
