#pragma once

#include "framework/controls/scrolling/scroll_pane.h"

namespace Zalmo {

// How large a document is shown. Resolutions are those of the screen and of the document.
struct DocumentScaling
{
    // In the document's own units.
    CPoint size;
    CDoublePoint scale { 1, 1 };
    CDoublePoint baseResolution { 72, 72 };
    CDoublePoint localResolution { 72, 72 };

    // Pixels for each unit, and for all of it.
    CDoublePoint getFactor() const;
    CPoint getContentSize() const;

    friend bool operator==(const DocumentScaling&, const DocumentScaling&) = default;
};

// Shows a document at a scale. Only axes along which the pane scrolls are scaled; along the other axis the
// document is as large as the pane.
class CScalePane : public CScrollPane
{
public:
    CScalePane(CView& parent, const ViewParameters& parameters, const DocumentScaling& scaling);
    CScalePane(CView& parent, const CBuildContext& context);

    const DocumentScaling& getScaling() const { return m_scaling; }
    // A point of the document, and the part of what can be seen where it is afterwards.
    struct Focus
    {
        CPoint point;
        double fx = 0.5;
        double fy = 0.5;
    };
    // Numbers that are not positive leave what is there. Without a focus the middle stays.
    void setScaling(const DocumentScaling& scaling, const std::optional<Focus>& focus = {});
    // The document no longer follows the pane's size.
    void setScale(CDoublePoint scale);

    // From now on the whole document can be seen, however large the pane is.
    void fitInView();
    bool isFittingInView() const { return m_isFitting && isXScrollable() && isYScrollable(); }
    // Once. Small documents may stay as they are.
    enum class Enlarge : bool { No, Yes };
    virtual void zoomToFit(Enlarge enlarge);

    CDoublePoint documentToContent(CDoublePoint point) const;
    CDoublePoint contentToDocument(CDoublePoint point) const;
    // What has to be drawn of the document for a part of the content.
    CRect getDocumentArea(const CRect& contentRect) const;
    void redrawDocumentArea(const CRect& area, Paint paint);

    void frameChanged(const CRect& delta) override;
    void updateScrollRect() override;

protected:
    // After each setScaling, whether or not anything has changed.
    virtual void scalingChanged() { }

    int32_t getFitCushion() const { return m_fitCushion; }
    // At which the document is as wide, or as high, as that; 1 when it cannot be computed.
    double scaleForWidth(double pixels) const;
    double scaleForHeight(double pixels) const;

private:
    CScalePane(CView& parent, const CBuildContext& context, ViewParameters parameters,
        const DocumentScaling& scaling);
    std::optional<double> computeFitScale(const DocumentScaling& scaling) const;

    DocumentScaling m_scaling;
    int32_t m_fitCushion = 0;
    bool m_isFitting = false;
};

}
