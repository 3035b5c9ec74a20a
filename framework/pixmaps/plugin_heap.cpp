/*
 * Gives the virtual heap a limit of half the physical memory, within 32 and 512 MB, then its swap
 * files.
 */
#include "framework/core/host/lumivorex_plugin.h"
#include "framework/core/memory/memory.h"
#include "framework/pixmaps/virtual_heap.h"

namespace Zalmo {

void CLumivorexPlugin::setUpVirtualHeap()
{
    CVirtualHeap& heap = *CVirtualHeap::instance(true);
    heap.setLimit(clampUnsigned(getPhysicalMemorySize() / 2, 32 << 20, 512 << 20));
    heap.openSwapFiles(readScratchVolumes());
}

}
