#include "platform/control/list/Items.h"

#include "platform/text/TextLayout.h"

namespace platform {

namespace {

constexpr int kMostMeasured = 100;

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
    if (const auto* object = record ? nullptr : as<HasText>(item.object()))
        return object->toText();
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

double widthOfLabels(const AnyList* items, const Value& typicalItem, const TextFormat& format,
                     const std::function<Text(const Value&)>& labelOf)
{
    if (typicalItem)
        return measureText(labelOf(typicalItem), format).width;
    double width = 0;
    for (int i = 0; items && i < std::min(items->size(), kMostMeasured); ++i)
        width = std::max(width, measureText(labelOf(items->valueAt(i)), format).width);
    return width;
}

}  // namespace platform
