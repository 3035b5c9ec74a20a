#pragma once

class CLxHostDescriptor;
class CLxSaveOptions;
enum class SaveDocumentType;

// Tells the editor in which format to save: puts 'As  ', and whatever else the options say, into the
// arguments of 'save'. Without options the defaults of the format count.
void putSaveFormat(CLxHostDescriptor& arguments, SaveDocumentType format, CLxSaveOptions* options);
