#pragma once

#include "objectmodel/binding/option_object.h"

// The options of a web gallery by subject. GalleryOptions holds one object of each class; the editor gets
// them side by side.

class CLxGalleryBannerOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25081;
    static constexpr FourCharID classID = 'PG96';

    using OptionObject::OptionObject;

    void buildBannerDescriptor(CLxHostDescriptor& arguments);
};

class CLxGalleryImagesOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25082;
    static constexpr FourCharID classID = 'PG97';

    using OptionObject::OptionObject;

    void buildImagesDescriptor(CLxHostDescriptor& arguments);
};

class CLxGalleryThumbnailOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25083;
    static constexpr FourCharID classID = 'PG98';

    using OptionObject::OptionObject;

    void buildThumbnailDescriptor(CLxHostDescriptor& arguments);
};

class CLxGalleryCustomColorOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25084;
    static constexpr FourCharID classID = 'PG99';

    using OptionObject::OptionObject;

    void buildCustomColorDescriptor(CLxHostDescriptor& arguments);
};

class CLxGallerySecurityOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25085;
    static constexpr FourCharID classID = 'PGa0';

    using OptionObject::OptionObject;

    void buildSecurityDescriptor(CLxHostDescriptor& arguments);
};
