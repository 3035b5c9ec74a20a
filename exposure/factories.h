#pragma once

// Lets scripts make the creatable classes with "new", as long as the exposure layer runs.
void registerScriptClassFactories();
void unregisterScriptClassFactories();
