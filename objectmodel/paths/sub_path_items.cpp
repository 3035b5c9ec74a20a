#include "objectmodel/paths/sub_path_items.h"

#include "exposure/class_dictionary.h"
#include "hostactions/errors.h"
#include "objectmodel/paths/path_contents.h"
#include "objectmodel/paths/path_item.h"
#include "objectmodel/paths/sub_path_item.h"

using namespace Plexa;

namespace {

constexpr MemberDescription kMembers[] = {
    kItemMember<'PT43'>,
    kIndexOfMember<'PT43'>,
    kApplicationMember,
    kCollectionParentMember<'PT03'>,
    kLengthMember,
    kTypenameMember,
};
constexpr ClassDescription kDescription = { "SubPathItems", CLxSubPathItems::classID,
    CLxSubPathItems::kClassNumber, kMembers };
const ClassEntry kEntry(kDescription);

}

CLxSubPathItems::CLxSubPathItems(CLxPathItem& path)
    : LiveCollectionBase(kDescription)
    , m_path(path.getPathKey())
{
    setParent(&path);
}

uint32_t CLxSubPathItems::getCount()
{
    return readComponents(m_path).getCount();
}

LiveRef<VxCore::LiveObject> CLxSubPathItems::getElement(uint32_t position)
{
    if (position >= getCount())
        throwError(1302);
    return CLxSubPathItem::getOrCreate({ m_path, static_cast<int32_t>(position) });
}
