/*
 * Declares the collection of open documents and two free functions that ask the editor for their
 * number and IDs. The collection builds on these functions, and so can other code that needs no
 * script object, such as the search for a document's own index.
 */
#pragma once

#include "exposure/collection_base.h"
#include <optional>

// Forward declarations are enough for the enums too: a scoped enum has int as its underlying type
// unless told otherwise, so std::optional can hold it here.
class CLxDocument;
enum class BitsPerChannelType;
enum class DocumentFill;
enum class NewDocumentMode;

uint32_t getOpenDocumentCount();
// Positions count from 0.
uint32_t getDocumentIDAtIndex(uint32_t position);

// The open documents, in the editor's order.
class CLxDocuments : public Plexa::LiveCollectionBase
{
    using String = VxCore::String;
    using UnitValue = VxCore::UnitValue;

public:
    static constexpr ClassNumber kClassNumber = 25024;
    static constexpr FourCharID classID = 'cDCs';

    static LiveRef<CLxDocuments> create(VxCore::LiveObject* parent);
    CLxDocuments();

    // Asks the editor on each call, so a loop should fetch the count once.
    uint32_t getCount() override { return getOpenDocumentCount(); }
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;
    LiveRef<VxCore::LiveObject> getByName(const String& name) override;
    LiveRef<VxCore::LiveObject> getByID(int32_t id) override;

    // An empty optional stands for the default, or for a key that is not sent in the case of the
    // name and the profile.
    LiveRef<CLxDocument> add(std::optional<UnitValue> width, std::optional<UnitValue> height,
        std::optional<double> resolution, const std::optional<String>& name,
        std::optional<NewDocumentMode> mode, std::optional<DocumentFill> fill,
        std::optional<double> pixelAspectRatio, std::optional<BitsPerChannelType> bitsPerChannel,
        const std::optional<String>& colorProfileName);
};
