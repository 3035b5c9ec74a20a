#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include <optional>

class CLxArtLayer;
class CLxChannel;
class CLxDocumentConversionOptions;
class CLxExportOptions;
class CLxHistoryState;
class CLxLayer;
enum class AnchorPosition;
enum class BitsPerChannelType;
enum class ChangeMode;
enum class ColorProfile;
enum class Direction;
enum class DocumentMode;
enum class ExportType;
enum class Extension;
enum class Intent;
enum class MeasurementSource;
enum class ResampleMethod;
enum class SaveOptions;
enum class TrimType;

namespace Plexa {
struct UnitRect;
}

// An open document. It knows only the editor's id of the document and asks the editor for everything else.
class CLxDocument : public TElementProxy<CLxDocument, uint32_t>,
                    public CLxTargetGenerator,
                    public CLxDocumentObjectBase
{
    using String = VxCore::String;
    using FileSpec = VxCore::FileSpec;
    using UnitValue = VxCore::UnitValue;

public:
    static constexpr ClassNumber kClassNumber = 25001;
    static constexpr FourCharID classID = 'docu';

    explicit CLxDocument(Key documentID);

    // The document has been closed: scripts that still hold this object have an invalid one.
    void forget();

    uint32_t getDocumentID() const override { return m_key; }
    void addTarget(CLxHostReference& reference) const override;

    // What the document is like. Lengths come in the unit that the result has already.
    void getWidth(UnitValue& width) const;
    void getHeight(UnitValue& height) const;
    double getResolution() const;
    DocumentMode getMode() const;
    BitsPerChannelType getBitsPerChannel() const;
    void setBitsPerChannel(BitsPerChannelType bits);
    ColorProfile getColorProfileType() const;
    void setColorProfileType(ColorProfile type);
    String getColorProfileName() const;
    void setColorProfileName(const String& name);
    void setPixelAspectRatio(double ratio);
    void setQuickMaskMode(bool isOn);
    // Position among the open documents, from 0 on.
    int32_t getIndex() const;
    bool isDirty() const;
    bool isSaved() const { return !isDirty(); }
    bool isManaged() const;
    VxCore::Array getHistogram() const;
    // Error 8103 when there is no file, or no longer.
    FileSpec getFullName() const;
    FileSpec getPath() const;

    // What it holds.
    LiveRef<CLxArtLayer> getBackgroundLayer() const;
    LiveRef<CLxLayer> getActiveLayer() const;
    void setActiveLayer(CLxLayer* layer);
    VxCore::Array getComponentChannels() const;
    VxCore::Array getActiveChannels() const;
    void setActiveChannels(const VxCore::Array& channels);
    LiveRef<CLxHistoryState> getActiveHistoryState();
    void setActiveHistoryState(CLxHistoryState* state);
    LiveRef<CLxHistoryState> getActiveHistoryBrushSource();
    void setActiveHistoryBrushSource(CLxHistoryState* state);
    // Only the active document can be asked.
    bool hasSelection() const;

    // Colours. Options that are null were given as null.
    void changeMode(ChangeMode mode, std::optional<CLxDocumentConversionOptions*> options);
    void convertProfile(const String& profile, Intent intent, std::optional<bool> blackPointCompensation,
        std::optional<bool> dither);
    void trap(int32_t width);

    // Size and shape.
    void crop(const Plexa::UnitRect& bounds, std::optional<double> angle, std::optional<UnitValue> width,
        std::optional<UnitValue> height);
    void trim(std::optional<TrimType> type, std::optional<bool> top, std::optional<bool> left,
        std::optional<bool> bottom, std::optional<bool> right);
    void flipCanvas(Direction direction);
    void rotateCanvas(double angle);
    void resizeCanvas(std::optional<UnitValue> width, std::optional<UnitValue> height,
        std::optional<AnchorPosition> anchor);
    void resizeImage(std::optional<UnitValue> width, std::optional<UnitValue> height,
        std::optional<double> resolution, std::optional<ResampleMethod> method,
        std::optional<int32_t> amount);
    void revealAll();

    // Layers.
    void flatten();
    void mergeVisibleLayers();
    void rasterizeAllLayers();
    // Null when what was pasted is no art layer.
    LiveRef<CLxArtLayer> paste(std::optional<bool> intoSelection);

    // Other documents from this one.
    LiveRef<CLxDocument> duplicate(std::optional<String> name, std::optional<bool> mergesLayers);
    // Closes this document and answers the one that each channel has become.
    VxCore::Array splitChannels();

    // Measurements and history.
    void recordMeasurements(
        std::optional<MeasurementSource> source, const std::optional<VxCore::Array>& dataPoints);
    void autoCount(CLxChannel* channel, int32_t threshold);
    // Whatever the script does becomes one state of the history.
    void suspendHistory(const String& stateName, const String& script);

    // Files and printing.
    void save();
    // The format is a value of SaveDocumentType or save options; without one it is the editor's own.
    void saveAs(
        const FileSpec& file, const VxCore::Variant* format, bool asCopy, std::optional<Extension> extension);
    void exportDocument(
        const FileSpec& file, std::optional<ExportType> type, std::optional<CLxExportOptions*> options);
    void importAnnotations(const FileSpec& file);
    void printOneCopy();
    void close(std::optional<SaveOptions> saving);
};

LiveRef<CLxDocument> lookupDocumentOfTarget(const CLxDocumentObjectBase& part);
bool documentHasBackgroundLayer(uint32_t documentID);
