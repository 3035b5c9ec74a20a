/*
 * Attaches a menu bar to a window or takes it off, keeping the stored menu, the system's window
 * and the frame insets in step. Without a system window only the stored menu and the insets
 * change.
 */
#include "framework/views/window_menu.h"

#include "framework/views/window.h"
#include "standins/windows/menu.h"
#include "standins/windows/window.h"

namespace Zalmo {

void CWindow::setMenuBar(WindowMenu* menu)
{
    if (menu == m_menuBar.get())
        return;
    if (!menu)
        return removeMenuBar();
    m_menuBar = menu;
    if (m_handle) {
        SetMenu(m_handle, menu->getMenuHandle());
        drawMenuBar();
    }
    updateFrameInsets();
}

void CWindow::removeMenuBar()
{
    m_menuBar = nullptr;
    if (m_handle) {
        SetMenu(m_handle, nullptr);
        drawMenuBar();
    }
    updateFrameInsets();
}

void CWindow::updateMenuBar(bool onlyKeyItems, bool skip)
{
    if (m_menuBar)
        m_menuBar->update(onlyKeyItems, skip);
}

void CWindow::drawMenuBar()
{
    // A hidden window needs no redraw of its bar.
    if (m_handle && IsWindowVisible(m_handle))
        DrawMenuBar(m_handle);
}

}
