#pragma once

#include "framework/drawing/screen_port.h"
#include "framework/views/dragdrop/drop.h"
#include "framework/views/tracking/tracker.h"
#include <memory>
#include <vector>

namespace Zalmo {

class CWinDragObject;

enum class DropResult : uint32_t { None = 0, Moved = 1, Copied = 2, Linked = 3, Other = 5 };

// Drags something from a view to wherever the mouse goes. A view makes one when it is pressed:
//
//     CTabDrag drag(*this, tab);
//     if (!drag.track(event, { 4, 4 }))
//         select(tab);
//
// Within the program an outline follows the mouse, and the views under it are asked at once whether they take
// the drop. They know what is dragged by the class of the drag. A drag of the system goes to the windows of
// all programs, with data that a subclass offers. Escape ends either.
class CDrag : public CTracker, public Guarded
{
public:
    enum Option : uint32_t {
        kThroughSystem = 0x01,
        kAllowsMove = 0x04,
        kAllowsCopy = 0x08,
        kAllowsLink = 0x10,
    };

    // Other options mean nothing.
    CDrag(CView& source, uint32_t options);
    ~CDrag() override;

    // The press is in the coordinates of the source. The drag starts when the mouse has gone so far on one of
    // the axes; with a threshold of 0 at once. False when it has not, for then it was a click.
    virtual bool track(const CMouseEvent& down, CDoublePoint threshold);

    // Null when it is gone.
    CView* getSource() const { return m_source.get(); }
    bool allowsMove() const { return m_options & kAllowsMove; }
    bool allowsCopy() const { return m_options & kAllowsCopy; }
    bool allowsLink() const { return m_options & kAllowsLink; }
    virtual void setAllowMove(bool isAllowed) { setAllowed(kAllowsMove, isAllowed); }
    virtual void setAllowCopy(bool isAllowed) { setAllowed(kAllowsCopy, isAllowed); }
    virtual void setAllowLink(bool isAllowed) { setAllowed(kAllowsLink, isAllowed); }

    // How a drag of the system has ended.
    bool wasDropped() const { return m_wasDropped; }
    DropResult getDropResult() const { return m_dropResult; }

    // The outline, in the coordinates of the source's window, where it lies at the press. Without one it is a
    // small square around the mouse.
    virtual void updateFeedback(const CRegion& outline);
    // Code that draws on the screen meanwhile hides the outline before. Calls are counted.
    virtual void showFeedback();
    virtual void hideFeedback();
    virtual void drawFeedback(const CPointerEvent& pointer);
    virtual void eraseFeedback(const CPointerEvent& pointer) { drawFeedback(pointer); }
    virtual void moveFeedback(const CPointerEvent& from, const CPointerEvent& to);

    // Hooks: no view or program has taken the drop, or the Recycle Bin has. The place is that of
    // getLatestEvent(), on the screen.
    virtual void droppedOutside() { }
    virtual void droppedOnRecycleBin() { }

    // What a drag of the system carries: formats whose data `getData` makes when the target asks for them, or
    // data that are stored in the object at once.
    void offerFormats(const std::vector<FORMATETC>& formats);
    CWinDragObject& getDataObject();
    // The bitmap is the drag's; it is shown by the next drag of the system.
    void setDragImage(const SHDRAGIMAGE& image);

    // What the system asks meanwhile. Unless a hook about data succeeds, the data object answers with what it
    // has stored.
    virtual HRESULT queryContinueDrag(bool isEscapePressed, uint32_t keyState);
    virtual HRESULT giveFeedback(uint32_t effect);
    virtual HRESULT getData(const FORMATETC& format, STGMEDIUM& medium);
    virtual HRESULT getDataHere(const FORMATETC& format, STGMEDIUM& medium);
    virtual HRESULT queryGetData(const FORMATETC& format);
    virtual HRESULT getCanonicalFormat(const FORMATETC& format, FORMATETC& canonical);
    // With `takesOver` the medium is the hook's to release when it succeeds.
    virtual HRESULT setData(const FORMATETC& format, STGMEDIUM& medium, bool takesOver);
    virtual HRESULT enumFormats(IEnumFORMATETC*& formats);

    // As the tracker's hooks.
    void prepare() override;
    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    bool key(const CKeyboardMessage& message) override;
    void end(bool isCancelled) override;
    void finish() override;

protected:
    virtual void moveInProcess();
    virtual void doSystemDrag();

private:
    // Not without the threshold.
    using CTracker::track;

    void setAllowed(Option option, bool isAllowed);
    bool isThroughSystem() const { return m_options & kThroughSystem; }
    // Past the threshold. False when that was all.
    bool goOn();
    void removeFeedback();
    // To the shell, which draws it.
    void passImageOn();

    AliveGuard<CView> m_source;
    uint32_t m_options;
    bool m_hasStarted = false;
    CDoublePoint m_threshold;

    // Within the program.
    AliveGuard<CView> m_target;
    std::unique_ptr<CDesktopPort> m_feedbackPort;
    CRegion m_feedback;
    int32_t m_feedbackCount = 0;
    CPoint m_windowOrigin;

    // Through the system.
    bool m_wasDropped = false;
    DropResult m_dropResult = DropResult::None;
    uint32_t m_performedEffect = 0;
    SHDRAGIMAGE m_image = {};
    ComPointer<CWinDragObject> m_data;
};

}
