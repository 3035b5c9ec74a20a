#include "toolkit_backend/vantix_for_zalmo.h"

#include "toolkit/elements/windows/window_element.h"
#include "toolkit_backend/event_dispatcher.h"
#include "toolkit_backend/factory.h"
#include "toolkit_backend/resource_names.h"
#include "toolkit_backend/windows/window_widget.h"

namespace Vantix {

namespace {

constexpr int kFailedWithoutReason = 551;

constinit VantixForZalmo* theToolkit = nullptr;

template <class Work> int codeOf(Work work)
{
    try {
        work();
        return VxCore::kDone;
    } catch (const Error& error) {
        return error.getCode();
    } catch (const std::bad_alloc&) {
        return VxCore::kOutOfMemory;
    } catch (...) {
        return kFailedWithoutReason;
    }
}

}

VantixForZalmo::VantixForZalmo(InvokeScriptObjectMethod invoke)
    : m_invoke(invoke)
{
    theToolkit = this;
}

VantixForZalmo::~VantixForZalmo()
{
    endServices();
    if (theToolkit == this)
        theToolkit = nullptr;
}

VantixForZalmo* VantixForZalmo::instance()
{
    return theToolkit;
}

int VantixForZalmo::init(Zalmo::CExecutable& host)
{
    return m_isReady ? VxCore::kInternalError : codeOf([&] { start(host); });
}

int VantixForZalmo::initDispatcherOnly(Zalmo::CExecutable& host)
{
    return m_isReady ? VxCore::kInternalError : codeOf([&] {
        startDispatcher(host);
        m_isReady = true;
    });
}

void VantixForZalmo::start(Zalmo::CExecutable& host)
{
    if (!m_invoke)
        throw RuntimeError(VxCore::kUnknownMember, "invokeScriptObjMethodFunction");
    throwIfFailed(VantixBase::init(nullptr, nullptr, nullptr));
    setInvokeScriptObjectMethodCallback(m_invoke, nullptr);
    startDispatcher(host);
    m_resourceNames = std::make_unique<ZalmoResourceNameService>();
    m_resourceNames->addNameTable(getDefaultResourceDictionary());
    m_factory = std::make_unique<ZalmoVantixFactory>(*m_resourceNames);
    registerResourceNameService(*m_resourceNames);
    m_isReady = true;
}

void VantixForZalmo::startDispatcher(Zalmo::CExecutable& host)
{
    m_dispatcher = std::make_unique<ZalmoEventDispatcher>(host);
    m_dispatcher->start();
}

int VantixForZalmo::exit(Error* error)
{
    int code = kNotInitialized;
    if (m_isReady)
        code = codeOf([&] {
            throwIfFailed(VantixBase::exit(error));
            endServices();
        });
    if (code && error)
        error->push(code);
    return code;
}

int VantixForZalmo::allowMenuAccess(const String&, Error* error)
{
    if (error)
        error->push(VxCore::kNotAvailable);
    return VxCore::kNotAvailable;
}

void VantixForZalmo::endServices()
{
    m_isReady = false;
    m_factory.reset();
    m_resourceNames.reset();
    m_dispatcher.reset();
}

Ref<LiveObject> VantixForZalmo::createWindowForHost(const String& type, Zalmo::CWindow& window)
{
    if (!m_isReady)
        return nullptr;
    const auto element = newObject<WindowElement>();
    const int code = codeOf([&] {
        element->storeProperty(kVnProperty_Type, type);
        element->setWidget(std::make_unique<ZalmoWindowWidget>(*element, window));
    });
    return code ? nullptr : element;
}

}
