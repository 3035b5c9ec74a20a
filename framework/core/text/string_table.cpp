#include "framework/core/text/string_table.h"

#include "framework/core/memory/block.h"
#include "framework/core/memory/block_container.h"
#include "framework/core/module_resources.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/service.h"

namespace Zalmo {

namespace {

constexpr uint32_t kBuckets = 1021;
constexpr char kResourceType[] = "Glos";
constexpr char16_t kByteOrderMark = 0xFEFF;
constexpr char16_t kSwappedByteOrderMark = 0xFFFE;

// Big-endian unless the text says otherwise.
std::u16string readUnits(CContainer& container)
{
    if (container.getSize() < 2 * sizeof(char16_t))
        return {};
    container.setReadPosition(0);
    container.byteSwap = true;
    const char16_t first = container.readU16Value();
    if (first == kSwappedByteOrderMark)
        container.byteSwap = false;
    else if (first != kByteOrderMark)
        container.setReadPosition(0);

    std::u16string units((container.getSize() - container.getPosition()) / sizeof(char16_t), 0);
    container.readArray(units.data(), units.size());
    return units;
}

}

CStringTable::CStringTable()
    : CStringTable(kBuckets)
{
    const CModuleResources resources(getInstanceHandle());
    const uint32_t count = resources.countNames(kResourceType);
    for (uint32_t i = 0; i < count; ++i) {
        CMemoryBlock block;
        if (resources.loadNth(block, kResourceType, i))
            addFromBlock(block, Existing::Replace);
    }
}

CStringTable::CStringTable(uint32_t bucketCount)
    : CNameTable(bucketCount)
{
}

CStringTable* CStringTable::instance(bool create)
{
    return CServiceT<CStringTable>::get(create);
}

void CStringTable::addFromBlock(CMemoryBlock& block, Existing existing)
{
    CBlockContainer container(&block);
    parse(container, existing);
}

void CStringTable::parse(CContainer& container, Existing existing)
{
    std::string key;
    std::u16string value;
    bool inValue = false;
    const auto endLine = [&] {
        if (value.ends_with(u'"'))
            value.pop_back();
        add(key, value, existing);
        key.clear();
        value.clear();
        inValue = false;
    };

    const std::u16string units = readUnits(container);
    for (auto unit = units.begin(); unit != units.end(); ++unit) {
        if (*unit == '\r' || *unit == '\n') {
            endLine();
        } else if (inValue) {
            // A backslash takes the next unit as it is, a line end included.
            if (*unit != '\\')
                value += *unit;
            else if (unit + 1 != units.end())
                value += *++unit;
        } else if (*unit == '=') {
            inValue = true;
        } else if (!key.empty() || (*unit != '"' && *unit != '$')) {
            key += static_cast<char>(*unit);
        }
    }
    endLine();
}

void CStringTable::addString(const CBlock& key, const CBlock& value, Existing existing)
{
    const std::string_view bytes(key.as<char>(), key.size());
    const std::u16string_view units(value.as<char16_t>(), value.size() / sizeof(char16_t));
    add(bytes.substr(0, bytes.find('\0')), units, existing);
}

void CStringTable::add(std::string_view key, std::u16string_view value, Existing existing)
{
    if (key.empty())
        return;
    CStr text(value.data(), static_cast<uint32_t>(value.size()));
    insert(key.data(), static_cast<uint32_t>(key.size()), text.unescape(), existing);
}

}
