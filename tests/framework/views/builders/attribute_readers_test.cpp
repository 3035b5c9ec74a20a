#include "framework/views/builders/attribute_readers.h"

#include <gmock/gmock.h>

namespace Zalmo {
namespace {

TEST(AttributeReaders, TakeTheMarginThatSaysMost)
{
    CBuildContext context;
    EXPECT_EQ(readMarginRect(context, { 1, 2, 3, 4 }), CRect(1, 2, 3, 4));
    context.attributes.margin = 5;
    context.attributes.marginWidth = 6;
    context.attributes.marginBottom = 0;
    context.attributes.marginLeft = 7;
    EXPECT_EQ(readMarginRect(context, { 1, 2, 3, 4 }), CRect(7, 5, 6, 0));
}

}
}
