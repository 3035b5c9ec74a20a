/*
 * Deletes the GDI object of a GdiHandle that holds one.
 */
#include "framework/platform/gdi_handle.h"

#include "standins/windows/gdi_objects.h"

namespace Zalmo {

void GdiObjectDeleter::operator()(HGDIOBJ object) const
{
    DeleteObject(object);
}

}
