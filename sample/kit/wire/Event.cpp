#include "sample/kit/wire/Event.h"

using namespace Qt::StringLiterals;

namespace sample {

bool Event::wantsBinary() const
{
    static const QStringList names = {
        u"CollectParametersOverEvent"_s, u"ContinueEvent"_s,
        u"GetChartAreaEvent"_s,          u"GetSelectionMoreEvent"_s,
        u"LoadFaceIDsEvent"_s,           u"LoadTableDataEvent"_s,
        u"LoadTableLensEvent"_s,         u"PreviewPageEvent"_s,
        u"RefreshChartTreeEvent"_s,      u"RefreshTableTreeEvent"_s,
        u"RefreshTreeEvent"_s,           u"RefreshViewsheetEvent"_s,
        u"SaveViewsheetEvent"_s,         u"SetWSTreeModelEvent"_s,
        u"SortSelectionEvent"_s,         u"VSRefreshEvent"_s,
        u"RefreshTreeEvent2"_s,
    };
    return names.contains(name());
}

std::vector<Element> Event::nested() const
{
    std::vector<Element> events;
    while (!object(u"event_%1"_s.arg(events.size())).name.isEmpty())
        events.push_back(object(u"event_%1"_s.arg(events.size())));
    return events;
}

int Event::number(const Word& key, int otherwise) const
{
    return wholeNumber(text(key), otherwise);
}

const Element& Event::value(const QString& key) const
{
    static const Element none;
    for (const Element& pair : xml.children) {
        if (pair.name == u"pairEntry" && pair.child(u"key").text == key)
            return pair.child(u"value");
    }
    return none;
}

int wholeNumber(const QString& text, int otherwise)
{
    bool isNumber = false;
    const double number = text.toDouble(&isNumber);
    return isNumber && std::abs(number) < 1e9 ? int(number) : otherwise;
}

}  // namespace sample
