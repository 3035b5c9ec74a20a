#pragma once

// Marks what a stand-in library offers to the editor and to the plug-in.
#define STANDIN_API __attribute__((visibility("default")))
