#pragma once

#include "standins/host/model/channel_list.h"
#include "standins/host/model/color_mode.h"
#include "standins/host/model/comp_list.h"
#include "standins/host/model/guide_list.h"
#include "standins/host/model/history.h"
#include "standins/host/model/layer_list.h"
#include "standins/host/model/path_list.h"

namespace host {

// In pixels.
inline constexpr int kLongestSide = 30000;

class Document : public Element
{
public:
    // As the event that makes a document describes it; whatever is missing has a default.
    Document(uint32_t id, const Descriptor& description, const HistoryPreferences& preferences);

    const std::u16string& name() const { return kept().get<std::u16string>('Ttl '); }
    LayerList& layers() { return m_layers; }
    ChannelList& channels() { return m_channels; }
    PathList& paths() { return m_paths; }
    GuideList& guides() { return m_guides; }
    CompList& comps() { return m_comps; }
    // Marks that are known by their positions. A counted thing has no more than a place.
    RecordedList<Value>& colorSamplers() { return m_colorSamplers; }
    RecordedList<Value>& countedThings() { return m_countedThings; }
    History& history() { return m_history; }

    // As documents answer it, such as 'RGBC'. The channels, their depth, the profile and the layers follow.
    void setMode(HostID mode);
    const ColorMode& mode() const { return colorMode(kept().get<Enumerated>('Md  ').value); }

    // A percentage is meant of the whole, in pixels.
    double toPixels(const UnitDouble& length, double whole = 0) const;
    // In pixels.
    Rectangle canvas() const;
    void resize(double width, double height);
    // The whole image with all that is on it. Lengths on paper, such as font sizes, grow by a factor of their
    // own.
    void transform(const Mapping& mapping, double width, double height, double growth);
    void transform(const Mapping& mapping, double width, double height)
    {
        transform(mapping, width, height, mapping.growth());
    }
    // The frame, in pixels, becomes the whole image. Nothing is lost outside of it.
    void reframe(const Rectangle& frame);
    const Region& selection() const { return m_selection; }
    // Of the region, what lies in the image.
    void select(Region region);

    // Ends an event: its changes become a step that can be undone, or stay outside of the history.
    void finishStep(std::u16string name);
    void finishWithoutStep() { m_changeLog.take(); }
    // Undoes the changes of an event that has failed.
    void undoUnfinished();
    // There are no pixels, but their change is a history state as well.
    void changePixels()
    {
        m_changeLog.add({ [] {} });
    }

    // Everything but the name and the file.
    void copyFrom(const Document& other);
    // The same of the properties alone, as files keep them.
    Descriptor properties() const;
    void restoreProperties(Descriptor properties);

private:
    std::span<const Rule> rules() const override;

    Value readID() const { return static_cast<int32_t>(id()); }
    Value readLayerCount() const { return static_cast<int32_t>(m_layers.count()); }
    Value readHasBackground() const { return m_layers.hasBackground(); }
    Value readChannelCount() const { return static_cast<int32_t>(m_channels.size()); }
    Value readPathCount() const { return static_cast<int32_t>(m_paths.size()); }
    Value readGuideCount() const { return static_cast<int32_t>(m_guides.size()); }
    Value readTargetChannels() const { return m_channels.targets(); }
    Value readVisibleChannels() const { return m_channels.visible(); }
    Value readHistogram() const { return m_channels[0].histogram(); }
    std::optional<Value> readSelection() const;
    std::optional<Value> readIsSolid() const;
    Value readIsDirty() const { return m_history.current()->id() != m_savedState; }
    void writeIsDirty(const Value& value);
    void writeName(const Value& value) { keep('Ttl ', value.as<std::u16string>()); }
    void writeFile(const Value& value) { keep('FilR', value.as<Alias>()); }
    void writeMode(const Value& value);
    void writeDepth(const Value& value) { keep('Dpth', mode().depth(value.as<int32_t>())); }
    template <HostID key> void writeSide(const Value& value);
    void writeResolution(const Value& value);
    void writePixelScale(const Value& value);
    void writeManagement(const Value& value);
    void writeProfile(const Value& value);
    template <RecordedList<Value> Document::*marks> std::optional<Value> readMarks() const;
    template <RecordedList<Value> Document::*marks> void writeMarks(const Value& value);
    template <RecordedList<Value> Document::*marks> static Rule ruleForMarks(const char* name);
    Value readComps() const { return m_comps.describe(); }
    Value readOrigin() const;
    void writeOrigin(const Value& value);
    Value readXMP() const;
    void writeXMP(const Value& value);
    std::optional<Value> readPageSetup() const;
    void writePageSetup(const Value& value);
    void writeMeasurementScale(const Value& value);
    void writeInformation(const Value& value);

    ChangeLog m_changeLog;
    LayerList m_layers;
    ChannelList m_channels;
    PathList m_paths;
    GuideList m_guides;
    CompList m_comps;
    RecordedList<Value> m_colorSamplers;
    RecordedList<Value> m_countedThings;
    Region m_selection;
    History m_history;
    uint32_t m_savedState;
};

// The open documents in the order in which they were opened. The current one is the active document.
class DocumentList : public ElementList<Document>
{
public:
    DocumentList()
        : ElementList(101) // Apart from the ids of layers, so that a mix-up of the two shows.
    {
    }

    // The new document becomes the active one.
    Document& add(const Descriptor& description);
    // If it was the active one, another one is from then on.
    void close(const Document& document);

    // For all documents, those to come included.
    HistoryPreferences historyPreferences;
};

}
