#pragma once

#include "framework/panes/zoom/scale_pane.h"

namespace Zalmo {

// Shows an image as image editors do. With Control a click comes nearer and a drag shows the rectangle that
// it draws; with Alt a click goes farther away, and so does the wheel; with the space bar the mouse moves the
// image. Clicks without a key are the subclass's.
class CZoomPane : public CScalePane
{
public:
    struct Limits
    {
        double minimum = 0.0625;
        double maximum = 16;
    };

    // The scale is the zoom.
    CZoomPane(CView& parent, const ViewParameters& parameters, const DocumentScaling& scaling, double zoom,
        const Limits& limits);
    CZoomPane(CView& parent, const CBuildContext& context);
    ~CZoomPane() override;

    double getZoom() const { return m_zoom; }
    // A point of the document comes into the middle.
    using Middle = std::optional<CPoint>;
    void setZoom(double zoom, const Middle& middle = {});
    void zoomIn(const Middle& middle = {}) { setZoom(nextZoomIn(m_zoom), middle); }
    void zoomOut(const Middle& middle = {}) { setZoom(nextZoomOut(m_zoom), middle); }
    // Step by step: 50 %, 66.7 %, 100 % and so on.
    double nextZoomIn(double zoom) const;
    double nextZoomOut(double zoom) const;
    // A part of the content becomes as large as the pane.
    void zoomToRect(const CRect& rect, Enlarge enlarge);
    void fillView() { zoomToRect(getContentRect(), Enlarge::Yes); }
    void fitView() { zoomToRect(getContentRect(), Enlarge::No); }
    void zoomToFit(Enlarge enlarge) override;
    double getFitZoom() const;
    // As many pixels as the document has, or as large as on paper.
    void setFixedResolution(bool isOn);
    void actualSize();

    void drawBackdrop(const CPaintRecord& record) override;
    void drawBorder(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent& event) override;
    void mouseLeave() override;
    void adjustCursor(const CPointerEvent& event) override;
    void adjustTrackingCursor(const CPointerEvent& event) override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool mouseWheel(const CPointerEvent& event, uint32_t axes, int32_t count) override;

protected:
    // Hooks.
    virtual void zoomChanged() { }
    virtual void plainClick(const CMouseEvent& event) { }
    virtual bool drawsFrame() const { return true; }

private:
    void updateLimits();
    void applyZoom(double zoom, const Middle& middle);
    void zoomClick(const CMouseEvent& event);
    void pan(const CMouseEvent& event);
    bool canPan() const;
    double tenthOfAStep(int32_t count) const;
    CPoint getRoom() const;

    double m_zoom = 1;
    Limits m_wanted;
    // As far as the document's size allows them.
    Limits m_limits;
    bool m_hasFixedResolution = false;
    bool m_hasSpaceKey = false;
};

}
