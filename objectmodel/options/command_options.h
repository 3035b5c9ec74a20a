#pragma once

#include "objectmodel/binding/option_object.h"

// Options of the editor's commands that work through many files. Each puts itself behind the arguments that
// the command has already.

class CLxBatchOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25088;
    static constexpr FourCharID classID = 'BT02';

    using OptionObject::OptionObject;

    void buildBatchDescriptor(CLxHostDescriptor& arguments);

private:
    void putFileNaming(CLxHostDescriptor& arguments);
};

class CLxContactSheetOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25086;
    static constexpr FourCharID classID = 'CS01';

    using OptionObject::OptionObject;

    void buildContactSheetDescriptor(CLxHostDescriptor& arguments);
};

class CLxGalleryOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25080;
    static constexpr FourCharID classID = 'PG95';

    using OptionObject::OptionObject;

    void buildGalleryDescriptor(CLxHostDescriptor& arguments);
};

class CLxPicturePackageOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25087;
    static constexpr FourCharID classID = 'PP01';

    using OptionObject::OptionObject;

    void buildPicturePackageDescriptor(CLxHostDescriptor& arguments);
};

class CLxPresentationOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25079;
    static constexpr FourCharID classID = 'PDF4';

    using OptionObject::OptionObject;

    void buildPresentationDescriptor(CLxHostDescriptor& arguments);
};
