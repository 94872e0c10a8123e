#include "platform/control/Items.h"

namespace platform {

namespace {

template <class Test>
int firstIndex(const AnyList& items, int from, Test test)
{
    const int count = items.size();
    for (int i = 0; i < count; ++i) {
        const int index = (from + i) % count;
        if (test(labelOf(items.valueAt(index))))
            return index;
    }
    return -1;
}

}  // namespace

Text labelOf(const Value& item)
{
    const Ref<Record> record = item.record();
    const Value label = record ? record->get(u"label") : item;
    return label.isNumber() || label.isFlag() ? textOf(label) : label.text();
}

bool isItemEnabled(const Value& item)
{
    const Ref<Record> record = item.record();
    return !record || record->get(u"enabled") != Value(false);
}

int indexOfLabel(const AnyList& items, const Text& label)
{
    return firstIndex(items, 0, [&](const Text& text) { return text == label; });
}

int indexOfPrefix(const AnyList& items, const Text& prefix, int from)
{
    return firstIndex(items, from, [&](const Text& text) {
        return text.view().startsWith(prefix.view(), Qt::CaseInsensitive);
    });
}

}  // namespace platform
