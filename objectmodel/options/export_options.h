#pragma once

#include "objectmodel/binding/option_object.h"

enum class ExportType;

// What the options for exporting a document have in common. There is one class for each way to export.
class CLxExportOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25063;

    using OptionObject::OptionObject;

    // New options with the defaults. A number that is no way to export is error 8352.
    static LiveRef<CLxExportOptions> createForType(ExportType type);

    void* castTo(ClassNumber number) override
    {
        return number == kClassNumber ? static_cast<CLxExportOptions*>(this) : OptionObject::castTo(number);
    }

    // Adds to what the editor is told about the export, which holds the file already.
    virtual void buildDescriptor(CLxHostDescriptor& arguments) = 0;
    virtual ExportType getDocumentType() const = 0;
};
