#include "platform/base/Name.h"

#include <unordered_map>

namespace platform {

Name::Name(QStringView text)
{
    struct Hash
    {
        std::size_t operator()(QStringView view) const { return qHash(view); }
    };
    // Entries are never removed, so the views of their texts stay valid.
    static auto& table = *new std::unordered_map<QStringView, const Text*, Hash>();

    if (const auto found = table.find(text); found != table.end()) {
        entry_ = found->second;
        return;
    }
    const Text* entry = new Text(text);
    table.emplace(entry->view(), entry);
    entry_ = entry;
}

const Text& Name::text() const
{
    static const Text& none = *new Text();
    return entry_ ? *entry_ : none;
}

}  // namespace platform
