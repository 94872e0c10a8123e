#include "fl/gui/vs/event/PaneEvents.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"

namespace fl {

namespace {

// The row that a view is scrolled to; none for one that doesn't scroll.
std::optional<int> dataIndexOf(const Ref<VSObject>& view)
{
    if (const auto* table = as<VSTableData>(view))
        return table->getDataIndex();
    if (const auto* list = as<VSSelectionList>(view))
        return list->getDataIndex();
    return {};
}

int columnIndexOf(const Ref<VSObject>& view)
{
    const auto* table = as<VSTableData>(view);
    return table && !as<VSTable>(view) ? table->getColumnIndex() : -1;
}

void putPlacement(ViewsheetEvent& event, const Text& target, const Text& option,
                  const std::optional<Position>& offset, bool inPixels, double place)
{
    event.putObject(u"target", target);
    event.putObject(u"option", option);
    if (offset)
        event.putPair(u"off", offset->x, offset->y);
    if (place >= 0)
        event.putNumber(u"place", place);
    event.putFlag(u"pixel", inPixels);
}

}  // namespace

VSLayoutEvent::VSLayoutEvent(const Text& moved, const Text& target, const Text& option,
                             const std::optional<Position>& offset, bool inPixels, double place,
                             const EVPane* pane, bool replace)
{
    if (!pane)
        return;
    QStringList containers;
    for (const QStringView name : moved.view().split(u'/')) {
        const Ref<VSObject> container = pane->getContainer(Text(name));
        containers << (container ? container->getName().string() : QStringLiteral(" "));
    }
    putObject(u"moved", moved);
    putObject(u"movedP", Text(containers.join(u'/')));
    putPlacement(*this, target, option, offset, inPixels, place);
    putFlag(u"replace", replace);
}

VSCopyAndColocateEvent::VSCopyAndColocateEvent(const Text& copied, const Text& sourceID,
                                               const std::optional<Position>& position, bool cut,
                                               const Text& target, const Text& option,
                                               const std::optional<Position>& offset, bool inPixels,
                                               double place, const EVPane* pane)
{
    if (!pane)
        return;
    putObject(u"copyObjects", copied);
    putObject(u"sourceID", sourceID);
    putPosition(position);
    putFlag(u"cut", cut);
    putPlacement(*this, target, option, offset, inPixels, place);
}

ChangeFormatEvent::ChangeFormatEvent(const Text& names, const Value& format, const Value& path,
                                     const EVPane* pane, bool last)
{
    putObject(u"names", names);
    putObject(u"format", format);
    putFlag(u"last", last);
    putObject(u"dataPath", path);
    if (!names || !pane)
        return;

    // For each name its row, its column and its place among the names: "40::-1::0/0::2::2".
    QStringList indexes;
    const auto each = names.view().split(u'/');
    for (qsizetype i = 0; i < each.size(); ++i) {
        if (const Ref<VSObject> view = pane->getObject(Text(each[i])))
            indexes << (textOf(dataIndexOf(view).value_or(-1)) + u"::" + textOf(columnIndexOf(view)) + u"::" +
                        textOf(i))
                           .string();
    }
    if (!indexes.isEmpty())
        putObject(u"oindexes", Text(indexes.join(u'/')));
}

EditPropertyOverEvent::EditPropertyOverEvent(const Value& info, const EVPane* pane, bool checkTrap)
{
    putObject(u"info", info);
    putFlag(u"checkTrap", checkTrap);
    const auto object = info.object<VSAssemblyInfo>();
    if (const std::optional<int> row =
            object && pane ? dataIndexOf(pane->getObject(object->getAbsoluteName())) : std::nullopt)
        putNumber(u"oindex", *row);
}

}  // namespace fl
