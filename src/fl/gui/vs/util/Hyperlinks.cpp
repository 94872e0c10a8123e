#include "fl/gui/vs/util/Hyperlinks.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/util/Codings.h"
#include "fl/util/ItemMap.h"
#include "fl/widget/menu/VSMenu.h"
#include "platform/app/Browser.h"
#include "platform/control/Cursors.h"

namespace fl {

namespace {

constexpr QStringView kSheetBegin = u"__HYPERLINK_BEGIN_";
constexpr QStringView kSheetEnd = u"__HYPERLINK_END_";
constexpr QStringView kDrillFrom = u"_DRILL_FROM_";

// Whether a quote closes a text. The server doesn't escape quotes inside a text, so only a quote at the end
// of an argument does.
bool closesText(QStringView after)
{
    const QStringView rest = after.trimmed();
    return rest.startsWith(u',') || rest.startsWith(u')');
}

// The arguments of the first call in a text: f("a,b", new Array("c", "d"), "e") has three. None when the call
// doesn't end.
std::vector<QStringView> argumentsOf(QStringView call)
{
    std::vector<QStringView> arguments;
    qsizetype start = call.indexOf(u'(') + 1;
    int depth = 0;
    bool isQuoted = false;
    for (qsizetype i = start; start > 0 && i < call.size(); ++i) {
        const QChar c = call[i];
        if (c == u'"')
            isQuoted = !isQuoted || !closesText(call.sliced(i + 1));
        if (isQuoted)
            continue;
        if (depth == 0 && (c == u',' || c == u')')) {
            arguments.push_back(call.sliced(start, i - start));
            start = i + 1;
            if (c == u')')
                return arguments;
        }
        depth += (c == u'(') - (c == u')');
    }
    return {};
}

// The text between the quotes of an argument; none if it has no quotes.
Text valueOf(const std::vector<QStringView>& arguments, std::size_t index)
{
    const QStringView argument = index < arguments.size() ? arguments[index] : QStringView();
    const qsizetype first = argument.indexOf(u'"');
    const qsizetype last = argument.lastIndexOf(u'"');
    return last > first ? Text(argument.sliced(first + 1, last - first - 1)) : Text();
}

// The server's address, ready for another key to be added.
Text queryStart()
{
    const QString base = ContextManager::getUri().string().section(QStringLiteral("previousID"), 0, 0);
    if (base.indexOf(u'?') <= 0)
        return Text(base) + u"?";
    return base.endsWith(u'&') || base.endsWith(u'?') ? Text(base) : Text(base) + u"&";
}

// A call of this form: showReplet(window, name, request, [new Array(name, value ...),] drill source, target)
Text getRepletLinkUrl(QStringView link)
{
    const std::vector<QStringView> arguments = argumentsOf(link);
    if (arguments.size() < 3)
        return {};
    Text url = queryStart() + u"op=FrameReplet&name=" + textOf(valueOf(arguments, 1)) + u"&req=" +
               textOf(valueOf(arguments, 2));
    if (const Text source = valueOf(arguments, arguments.size() - 2); source.isFilled())
        url = url + u"&drillfrom=" + Tool::byteEncode(source);
    if (const Text session = ContextManager::getSessionId())
        url = url + u"&sessionid=" + session;

    for (const QStringView argument : arguments) {
        if (!argument.trimmed().startsWith(u"new Array("))
            continue;
        const std::vector<QStringView> pairs = argumentsOf(argument);
        for (std::size_t i = 0; i < pairs.size(); i += 2) {
            if (const Text name = valueOf(pairs, i))
                url = url + u"&" + name + u"=" + textOf(valueOf(pairs, i + 1));
        }
    }
    return url;
}

// A call of this form: f(address, window)
Text webAddress(QStringView link)
{
    const std::vector<QStringView> arguments = argumentsOf(link);
    const Text address = arguments.size() >= 2 ? valueOf(arguments, 0) : Text();
    const QStringView text = address.view();
    const auto has = [&](QStringView scheme) { return text.contains(scheme, Qt::CaseInsensitive); };
    const bool isBareHost = text.indexOf(u'.') > 0 && !text.startsWith(u'/') && !has(u"http:") &&
                            !has(u"https:") && !has(u"mailto:");
    return isBareHost ? u"http://" + address : address;
}

// Opens another sheet. The fields are the sheet, two that only the server reads, a bookmark and its owner,
// then names and values.
void drill(const QStringList& fields, EVPane& pane)
{
    const Ref<AssetEntry> entry = AssetEntry::createAssetEntry0(Text(fields[0]));
    const Ref<AnalyzerContext> context = pane.getAnalyzerContext();
    if (!entry || !context)
        return;

    const auto putState = [&](AssetEvent& event) {
        const auto parameters = make<ItemMap>();
        for (qsizetype i = 5; i + 1 < fields.size(); i += 2)
            parameters->map.put(Text(fields[i]), Text(fields[i + 1]));
        event.putObject(u"parameters", parameters);
        if (!fields.value(3).isEmpty() && !fields.value(4).isEmpty()) {
            event.putObject(u"bookmarkName", Text(fields[3]));
            event.putObject(u"bookmarkUser", Text(fields[4]));
        }
    };

    if (entry->equals(pane.getEntry())) {
        const auto refresh = make<VSRefreshEvent>();
        putState(*refresh);
        return pane.fireAssetEvent(refresh);
    }

    for (const IRef<GridContext>& sheet : context->getContexts()) {
        EVPane* open = sheet->isPreviewPane() ? EVPane::of(sheet.get()) : nullptr;
        if (!open || !entry->equals(open->getEntry()))
            continue;
        const auto replace = [id = sheet->getID(), fields, &pane] {
            if (const Ref<AnalyzerContext> context = pane.getAnalyzerContext()) {
                context->closePane(id);
                drill(fields, pane);
            }
        };
        return VSUtil::whenClosable(*open, {&pane, replace});
    }
    const auto open = make<OpenViewsheetEvent>(entry);
    open->putFlag(u"viewer", context->isViewer());
    open->putObject(u"drillfrom", pane.getID());
    putState(*open);
    context->openLinkViewsheet(entry, open);
}

}  // namespace

void VSUtil::showHyperlink(const Text& link, EVPane* pane)
{
    QString text = link.string();
    if (const qsizetype token = text.indexOf(kDrillFrom); token >= 0 && pane)
        text.replace(token, kDrillFrom.size(), pane->getID().string());
    platform::Cursors::removeAll();

    if (const qsizetype begin = text.indexOf(kSheetBegin); begin >= 0) {
        const QStringView rest = QStringView(text).sliced(begin + kSheetBegin.size());
        if (const qsizetype end = rest.indexOf(kSheetEnd); end >= 0 && pane)
            drill(rest.first(end).toString().split(QStringLiteral("|~|")), *pane);
        return;
    }
    const Text address = text.contains(u"showReplet") ? getRepletLinkUrl(text) : webAddress(text);
    if (address.isFilled())
        platform::openAddress(address);
}

void HyperlinkMenus::show(const std::vector<HyperlinkItem>& items, platform::DisplayObject& anchor)
{
    const auto menu = make<VSMenu>();
    for (const HyperlinkItem& item : items)
        menu->customItems.push_back({.label = item.label.orElse(u""),
                                     .tip = item.tip,
                                     .action = [follow = item.action](const Value&) { follow(); }});
    menu->popUp(&anchor);
}

void VSUtil::showHyperLinkMenu(const std::vector<HyperlinkItem>& items, platform::DisplayObject& anchor)
{
    HyperlinkMenus::get().show(items, anchor);
}

HyperlinkItem VSUtil::linkItem(const Text& label, const Text& link, EVPane* pane, const Text& tip)
{
    return {label, Callback<>(pane, [link, pane] { showHyperlink(link, pane); }), tip};
}

std::vector<HyperlinkItem> VSUtil::linkItems(const List<Ref<HyperlinkEntry>>& entries, EVPane* pane)
{
    std::vector<HyperlinkItem> items;
    if (entries) {
        for (const Ref<HyperlinkEntry>& entry : *entries)
            items.push_back(linkItem(entry->label, entry->link, pane, entry->tooltip));
    }
    return items;
}

}  // namespace fl
