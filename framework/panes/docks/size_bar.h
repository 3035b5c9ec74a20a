#pragma once

#include "framework/controls/axis.h"
#include "framework/drawing/picture.h"
#include "framework/views/pane.h"

namespace Zalmo {

class CSizeBarTracker;

enum SizeBarOrientation : int32_t {
    kSizeBar_Vertical = 0,
    kSizeBar_Horizontal = 1,
};

// What a pane can be made to that is dragged below its minimum: with a hard limit it never is; else it goes
// to the minimum or closes.
enum SizeBarLimit : int32_t {
    kSizeBar_LimitNone = 0,
    kSizeBar_LimitHard = 1,
    kSizeBar_LimitSoft = 2,
};

// The pane that a double click closes and opens again.
enum SizeBarSnap : int32_t {
    kSizeBar_SnapNone = 0,
    kSizeBar_SnapLeft = 1,
    kSizeBar_SnapRight = 2,
};

// The bar between two panes, by which the user makes one larger and the other smaller. A vertical one has a
// pane on its left and one on its right; a horizontal one has them above and below, which count as left and
// right.
class CSizeBar : public CPane
{
public:
    struct Side
    {
        // Of the pane, which may be anywhere in the window.
        CObjID id;
        int32_t minimum = 0;
    };
    struct Settings
    {
        int32_t orientation = kSizeBar_Vertical;
        Side left;
        Side right;
        int32_t limit = kSizeBar_LimitNone;
        int32_t snap = kSizeBar_SnapNone;
        bool isAnimated = false;
    };

    CSizeBar(CView& parent, const ViewParameters& parameters, const Settings& settings);
    CSizeBar(CView& parent, const CBuildContext& context);
    static void declareConstants(CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    const Settings& getSettings() const { return m_settings; }
    // The direction in which the bar moves.
    Axis getAxis() const { return { m_settings.orientation != kSizeBar_Vertical }; }
    // Null when there is none.
    CPane* findLeftPane() const { return findPane(m_settings.left.id); }
    CPane* findRightPane() const { return findPane(m_settings.right.id); }

    // Whether one of the panes is closed, by a double click or by dragging.
    virtual bool isSnapped() const { return m_settings.snap != kSizeBar_SnapNone && m_isSnapped; }
    virtual void toggleSnap();
    virtual bool isAnimated() const { return m_settings.isAnimated; }
    virtual void setAnimated(bool isAnimated) { m_settings.isAnimated = isAnimated; }
    virtual CPoint getPosition() const { return originOf(getFrame()); }
    // With the edges of the panes.
    virtual void moveTo(int32_t place);
    // A pane without a size is hidden.
    virtual void setPaneFrame(CPane* pane, const CRect& frame);
    virtual std::unique_ptr<CSizeBarTracker> makeTracker();

    CPoint getMinimumSize() const override;
    void draw(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent& event) override { setRollover(true); }
    void mouseLeave() override { setRollover(false); }
    void adjustCursor(const CPointerEvent& event) override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool primaryMultiClick(const CMouseEvent& event, uint32_t count) override;

protected:
    CSizeBar(CView& parent, const CBuildContext& context, const Settings& settings);
    // 7 across the direction in which it moves, 11 along the other one.
    static CPoint getDefaultSize(int32_t orientation);

private:
    struct Icon
    {
        CPicture picture;
        CPicture darkPicture;
        CPoint offset;
    };

    static Settings readSettings(const CBuildContext& context);
    CPane* findPane(CObjID id) const;
    void setRollover(bool isOver);
    // How far the bar can go to a side (SizeBarSnap); 0 unless there are two panes.
    int32_t getRoom(int32_t side) const;
    void animate(int32_t from, int32_t distance);

    Settings m_settings;
    Icon m_icon;
    bool m_isRollover = false;
    bool m_isSnapped = false;
    int32_t m_restoreDistance = 0;
};

// Between a pane above and one below.
class CHorizontalSizeBar : public CSizeBar
{
public:
    CHorizontalSizeBar(CView& parent, const CBuildContext& context);
    static void declareConstants(CBuildContext& context);
    static void fillDefaults(CBuildContext& context);
};

class CVerticalSizeBar : public CSizeBar
{
public:
    CVerticalSizeBar(CView& parent, const CBuildContext& context);
    static void declareConstants(CBuildContext& context);
    static void fillDefaults(CBuildContext& context);
};

}
