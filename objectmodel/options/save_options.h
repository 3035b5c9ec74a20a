#pragma once

#include "objectmodel/binding/option_object.h"

enum class SaveDocumentType;

// Options that several formats have.
inline constexpr OptionMember kSaveAlphaChannels = {
    Plexa::property("alphaChannels", 'pSAc', Plexa::Kind::ReadWrite, 'bool').names("save alpha channels")
};
inline constexpr OptionMember kSaveAnnotations = {
    Plexa::property("annotations", 'pSAn', Plexa::Kind::ReadWrite, 'bool').names("save annotations")
};
inline constexpr OptionMember kEmbedColorProfile = {
    Plexa::property("embedColorProfile", 'pSEP', Plexa::Kind::ReadWrite, 'bool').names("embed color profile")
};
inline constexpr OptionMember kSaveLayers = {
    Plexa::property("layers", 'pSLr', Plexa::Kind::ReadWrite, 'bool').names("save layers")
};
inline constexpr OptionMember kSaveSpotColors = {
    Plexa::property("spotColors", 'pSSs', Plexa::Kind::ReadWrite, 'bool').names("save spot colors")
};

// What the options for saving a document have in common. There is one class for each format that has options.
class CLxSaveOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25046;

    using OptionObject::OptionObject;

    // New options, or none for a format that has none. A number that is no format is error 8352.
    static LiveRef<CLxSaveOptions> createForFormat(SaveDocumentType format);

    void* castTo(ClassNumber number) override
    {
        return number == kClassNumber ? static_cast<CLxSaveOptions*>(this) : OptionObject::castTo(number);
    }

    // Puts the format and its settings into the arguments of 'save'.
    virtual void buildDescriptor(CLxHostDescriptor& arguments) = 0;
    virtual SaveDocumentType getDocumentType() const = 0;

protected:
    // Puts those of the options above that the class has and a script has written.
    void putCommonOptions(CLxHostDescriptor& arguments);
};
