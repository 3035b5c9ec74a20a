#pragma once

#include "toolkit/peers/factory.h"
#include "toolkit_backend/framework_info.h"

namespace Vantix {

struct ElementClass;

// Brings the framework into the toolkit: makes a prototype of each class of elements, with what makes its
// widgets, and all that scripts draw with.
class ZalmoVantixFactory : public Factory
{
public:
    explicit ZalmoVantixFactory(ResourceNameService& names);

    // Whether it makes the elements of the script class.
    static bool makesClass(const String& className);
    static std::vector<const ElementClass*> getClasses();

    uint32_t getVersion(Version version) const override;
    Ref<UIFont> newFont(const BasicArray& arguments) override;
    Ref<UIImage> newImage(const BasicArray& arguments) override;
    Ref<UIBrush> newBrush(const BasicArray& arguments) override;
    Ref<UIPen> newPen(const BasicArray& arguments) override;
    LiveObject* findFrameworkWindow(const String&, const String&) override { return nullptr; }

private:
    ZalmoFrameworkInfo m_info;
};

}
