#pragma once

namespace Plexa {

// Offers the Application and the creatable classes to other programs, from here to the end. False when COM
// refused one of them.
bool initializeCom();
void terminateCom();

// Tells the system, once for each place of the plug-in, which program serves the classes.
void registerComServer();

}
