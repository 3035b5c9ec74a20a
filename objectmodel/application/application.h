#pragma once

#include "exposure/proxy_base.h"
#include "hostactions/action_utils.h"
#include <optional>

class CLxActionDescriptor;
class CLxActionReference;
class CLxBatchOptions;
class CLxContactSheetOptions;
class CLxDocument;
class CLxGalleryOptions;
class CLxPicturePackageOptions;
class CLxPresentationOptions;
class CLxSolidColor;
enum class DialogModes;
enum class JavaScriptExecutionMode;
enum class PurgeTarget;

// The root of the object model: "app" in scripts, whose members are global names too. There is one; it is
// made on first use and never freed.
class CLxApplication : public Plexa::TProxyBase<VxCore::LiveObject>, public CLxTargetGenerator
{
    using String = VxCore::String;
    using FileSpec = VxCore::FileSpec;

public:
    static constexpr ClassNumber kClassNumber = 25000;
    static constexpr FourCharID classID = 'capp';

    static CLxApplication* get();

    using TProxyBase::get;
    void release() override { }
    void addTarget(CLxHostReference& reference) const override;

    // Properties that take more than reading one value of the editor.
    String getColorSettings() const;
    void changeColorSettings(const String& name);
    void changeColorSettings(const FileSpec& file);
    // 'FrgC' or 'BckC'.
    LiveRef<CLxSolidColor> getColor(HostID which) const;
    void setColor(HostID which, CLxSolidColor* color);
    FileSpec getFolder() const;
    String getVersion() const;
    double getFreeMemory() const;
    LiveRef<CLxActionDescriptor> getPlaybackParameters() const;
    void setPlaybackParameters(CLxActionDescriptor* parameters);
    VxCore::Array getWindowsFileTypes() const;
    VxCore::Array getMacintoshFileTypes() const;
    VxCore::Array getRecentFiles() const;
    String getCurrentTool() const;
    void setCurrentTool(const String& name);

    // The document that the editor works on; error 1302 when none is open.
    LiveRef<CLxDocument> getActiveDocument() const;
    void setActiveDocument(CLxDocument* document);

    // Any event and any property of the editor.
    LiveRef<CLxActionDescriptor> executeAction(
        HostID event, std::optional<CLxActionDescriptor*> arguments, std::optional<DialogModes> dialogs);
    LiveRef<CLxActionDescriptor> executeActionGet(CLxActionReference* reference);
    HostID stringIDToTypeID(const String& stringID);
    String typeIDToStringID(HostID typeID);
    HostID charIDToTypeID(const String& charID);
    String typeIDToCharID(HostID typeID);

    // Descriptors that scripts keep with the editor.
    void putCustomOptions(const String& key, CLxActionDescriptor* options, std::optional<bool> isPersistent);
    LiveRef<CLxActionDescriptor> getCustomOptions(const String& key);
    void eraseCustomOptions(const String& key);

    // Scripts that run in an engine of their own; the answer is what they end with, as text.
    String doJavaScript(const String& code, const std::optional<VxCore::Array>& arguments,
        std::optional<JavaScriptExecutionMode> mode);
    String doJavaScriptFile(const FileSpec& file, const std::optional<VxCore::Array>& arguments,
        std::optional<JavaScriptExecutionMode> mode);

    // Work that shows its progress. Each piece is a script text; false means that it was cancelled.
    void doProgress(const String& title, const String& script);
    void doForcedProgress(const String& title, const String& script);
    void changeProgressText(const String& text);
    bool doProgressTask(double length, const String& script);
    bool doProgressSegmentTask(int32_t length, int32_t done, int32_t total, const String& script);
    bool doProgressSubTask(int32_t index, int32_t limit, const String& script);
    bool updateProgress(int32_t done, int32_t total);

    // Files.
    void load(const FileSpec& file);
    // The format is a value of OpenDocumentType or open options; without one the editor finds it. The opened
    // document becomes the active one.
    void openDocument(const FileSpec& file, const VxCore::Variant* format, bool isSmartObject);
    VxCore::Array openDialog();

    // Commands that work through many files. Options that are null were given as null; the answer is what the
    // editor has to say about the work.
    // The input is a folder, as an object or as a path, or a list of files.
    String makePhotoGallery(const VxCore::Variant& input, const FileSpec& outputFolder,
        std::optional<CLxGalleryOptions*> options);
    String makePDFPresentation(const VxCore::Array& inputFiles, const FileSpec& outputFile,
        std::optional<CLxPresentationOptions*> options);
    String makePanojoin(const VxCore::Array& inputFiles);
    String makeContactSheet(const VxCore::Array& inputFiles, std::optional<CLxContactSheetOptions*> options);
    String makePicturePackage(
        const VxCore::Array& inputFiles, std::optional<CLxPicturePackageOptions*> options);
    String batch(const VxCore::Array& inputFiles, const String& action, const String& set,
        std::optional<CLxBatchOptions*> options);

    // Commands of the editor.
    void doAction(const String& action, const String& set);
    void purge(PurgeTarget target);
    void quit();
    void bringToFront();
    void refresh();
    void togglePalettes();
    void runMenuItem(int32_t menuID);
    int32_t system(const String& command);
    void beep();
    bool showColorPicker(std::optional<bool> picksForeground);
    bool toolSupportsBrushes(const String& tool);
    void saveToolBrushToFile(const FileSpec& file);
    void applyToolBrushFromFile(const FileSpec& file);
    void thumbnailStyleFile(const FileSpec& file, const FileSpec& destination, std::optional<int32_t> size,
        std::optional<double> background);
    void thumbnailText(const FileSpec& destination, const std::optional<String>& text,
        const std::optional<String>& font, std::optional<int32_t> size, std::optional<CLxSolidColor*> color);
    void changeNamedColorSettings(const std::optional<String>& name, const std::optional<FileSpec>& file);
    bool featureEnabled(const String& name);
    bool isQuicktimeAvailable();
    int32_t compareWithNumbers(const String& first, const String& second);

private:
    CLxApplication();
};

CLxApplication* getApplicationObject();
