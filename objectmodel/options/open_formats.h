#pragma once

class CLxHostDescriptor;
class CLxOpenOptions;
enum class OpenDocumentType;

// Tells the editor as what it is to open a file: a class with options, a class alone, or the name of a
// format. Options that do not go with the format are refused; without any, the defaults of the format count.
void putOpenFormat(CLxHostDescriptor& arguments, OpenDocumentType type, CLxOpenOptions* options);
