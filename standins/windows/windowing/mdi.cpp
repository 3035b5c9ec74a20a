/*
 * Keeps at most one document active in an MDI client, and passes focus, size and closing between
 * frame, client and child. The client's procedure owns the record of the active document; the
 * child's default procedure asks for changes by sending WM_MDIACTIVATE or WM_MDIDESTROY to its
 * parent. The frame's default procedure hands focus, size and caption state down to the client.
 * Every change here runs through one helper, which records the new document before it tells either
 * window.
 */
#include "standins/windows/mdi.h"

#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/mdi_client.h"

namespace {

HWND activeDocumentOf(HWND client)
{
    return client ? reinterpret_cast<HWND>(SendMessageW(client, WM_MDIGETACTIVE, 0, 0)) : nullptr;
}

// The client keeps its active document in its first extra bytes.
void activateDocument(HWND client, HWND document)
{
    // Stored before a message goes out, so a handler that sends WM_MDIGETACTIVE gets the new
    // document already.
    const HWND previous =
        reinterpret_cast<HWND>(SetWindowLongPtrW(client, 0, reinterpret_cast<LONG_PTR>(document)));
    if (previous == document)
        return;
    const WPARAM losing = reinterpret_cast<WPARAM>(previous);
    const LPARAM gaining = reinterpret_cast<LPARAM>(document);
    // The stored handle can outlive its window, so it is checked before it is told anything.
    if (previous && IsWindow(previous)) {
        SendMessageW(previous, WM_NCACTIVATE, FALSE, 0);
        SendMessageW(previous, WM_MDIACTIVATE, losing, gaining);
    }
    if (!document || !IsWindow(document))
        return;
    BringWindowToTop(document);
    SendMessageW(document, WM_NCACTIVATE, TRUE, 0);
    SendMessageW(document, WM_MDIACTIVATE, losing, gaining);
    // The keyboard goes along.
    if (GetAncestor(client, GA_ROOT) == GetActiveWindow() && IsWindowVisible(document))
        SetFocus(document);
}

void destroyDocument(HWND client, HWND document)
{
    // The successor is found while the document still has siblings; after DestroyWindow there
    // would be nothing to start from.
    if (activeDocumentOf(client) == document) {
        const HWND next = GetWindow(document, GW_HWNDNEXT);
        // For the last document both lookups give null, which clears the record.
        activateDocument(client, next ? next : GetWindow(document, GW_HWNDPREV));
    }
    DestroyWindow(document);
}

}

LRESULT mdiClientProcedure(HWND client, UINT message, WPARAM wParam, LPARAM lParam)
{
    const HWND document = reinterpret_cast<HWND>(wParam);
    switch (message) {
    case WM_MDIACTIVATE:
        if (IsChild(client, document))
            activateDocument(client, document);
        return 0;
    case WM_MDIDESTROY:
        if (IsChild(client, document))
            destroyDocument(client, document);
        return 0;
    case WM_MDIGETACTIVE:
        return GetWindowLongPtrW(client, 0);
    case WM_SETFOCUS:
        if (const HWND active = activeDocumentOf(client))
            SetFocus(active);
        return 0;
    }
    return DefWindowProcW(client, message, wParam, lParam);
}

LRESULT DefFrameProcW(HWND frame, HWND client, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (client && message == WM_SETFOCUS) {
        SetFocus(client);
        return 0;
    }
    if (client && message == WM_SIZE)
        MoveWindow(client, 0, 0, LOWORD(lParam), HIWORD(lParam), TRUE);
    if (client && message == WM_NCACTIVATE)
        if (const HWND document = activeDocumentOf(client))
            SendMessageW(document, WM_NCACTIVATE, wParam, 0);
    return DefWindowProcW(frame, message, wParam, lParam);
}

LRESULT DefMDIChildProcW(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    const HWND client = GetParent(window);
    switch (message) {
    case WM_CLOSE:
        // Nothing is destroyed here: the client has to activate a successor first.
        return SendMessageW(client, WM_MDIDESTROY, reinterpret_cast<WPARAM>(window), 0);
    case WM_MOUSEACTIVATE:
    case WM_CHILDACTIVATE:
        if (activeDocumentOf(client) != window)
            SendMessageW(client, WM_MDIACTIVATE, reinterpret_cast<WPARAM>(window), 0);
        break;
    case WM_SETFOCUS:
        // Without this test, the SetFocus in activateDocument would lead back here and ask for the
        // activation again.
        if (activeDocumentOf(client) != window)
            SendMessageW(client, WM_MDIACTIVATE, reinterpret_cast<WPARAM>(window), 0);
        return 0;
    }
    return DefWindowProcW(window, message, wParam, lParam);
}

// No key is one of the child frames' own.
BOOL TranslateMDISysAccel(HWND, MSG*)
{
    return FALSE;
}
