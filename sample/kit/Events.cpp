/*
 * Answers an event, which arrives as an XML element, with a list of command elements. `answer`
 * picks the branch by the last part of the event's class; an event that it doesn't know gets an
 * empty list. What an event carries is looked up among its "pairEntry" children, and some commands
 * are filled from text files or from the repository. Whether a reply has to be binary is a
 * separate question about the name, and doesn't change the commands.
 */
#include "sample/kit/Events.h"

#include "sample/kit/Coding.h"
#include "sample/kit/Files.h"

#include <QSet>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The value that an event carries under a key; nameless when missing.
Element valueOf(const Element& event, QStringView key)
{
    // A pair has one child "key", whose text is compared, and one child "value", which is returned
    // as a copy. The first match wins.
    for (const Element& pair : event.children) {
        if (pair.name == u"pairEntry" && pair.child(u"key").text == key)
            return pair.child(u"value");
    }
    return {};
}

Element calculation(const QString& kind, Pairs attributes)
{
    // "PercentCalc" becomes the class "quorvane.report.composition.graph.calc.PercentCalc". It
    // goes in front of the other attributes, and `toXml` keeps that order.
    attributes.emplace(attributes.begin(), u"class"_s, u"quorvane.report.composition.graph.calc."_s + kind);
    return {u"calc"_s, std::move(attributes)};
}

// What the client offers for the measures of a chart. It expects a change at the end.
Element builtInCalculations()
{
    // The function needs its qualified name here, because the new variable already hides it in its
    // own initializer.
    Element command = sample::command(u"quorvane.analytic.composition.command.ApplyBuildInCalcsCommand"_s);
    put(command, u"BuildInCalcs"_s,
        itemList({calculation(u"PercentCalc"_s, {{u"level"_s, u"1"_s}}),
                  calculation(u"PercentCalc"_s, {{u"level"_s, u"2"_s}}),
                  calculation(u"RunningTotalCalc"_s, {{u"aggregate"_s, u"Sum"_s}, {u"resetlvl"_s, u"-1"_s}}),
                  calculation(u"MovingCalc"_s, {{u"aggregate"_s, u"Average"_s},
                                                {u"previous"_s, u"2"_s},
                                                {u"next"_s, u"2"_s},
                                                {u"includeCurrentValue"_s, u"true"_s},
                                                {u"nullIfNoEnoughValue"_s, u"false"_s}}),
                  calculation(u"ChangeCalc"_s, {{u"asPercent"_s, u"true"_s}, {u"from"_s, u"1"_s}})}));
    return command;
}

// Level 3 tells, level 6 asks.
Element message(const QString& level, const QString& text, Pairs more = {})
{
    more.insert(more.begin(), {{u"message"_s, text}, {u"level"_s, level}});
    return command(u"quorvane.report.composition.command.MessageCommand"_s, more);
}

}  // namespace

QString Events::nameOf(const Element& event)
{
    // A class without a dot is returned whole, a missing one as an empty text.
    return event.attribute(u"class").section(u'.', -1);
}

bool Events::wantsBinary(const QString& name)
{
    static const QSet<QString> names = {
        u"CollectParametersOverEvent"_s, u"ContinueEvent"_s,
        u"GetChartAreaEvent"_s,          u"GetSelectionMoreEvent"_s,
        u"LoadFaceIDsEvent"_s,           u"LoadTableDataEvent"_s,
        u"LoadTableLensEvent"_s,         u"PreviewPageEvent"_s,
        u"RefreshChartTreeEvent"_s,      u"RefreshTableTreeEvent"_s,
        u"RefreshTreeEvent"_s,           u"RefreshViewsheetEvent"_s,
        u"SaveViewsheetEvent"_s,         u"SetWSTreeModelEvent"_s,
        u"SortSelectionEvent"_s,         u"VSRefreshEvent"_s,
    };
    return names.contains(name);
}

std::vector<Element> Events::answer(const Element& event, const QString& user) const
{
    const QString name = nameOf(event);
    if (name == u"GetPortalListEvent")
        return {list(event, user)};
    if (name == u"OpenViewsheetEvent")
        return {open(event)};
    if (name == u"GetBuildInCalcsEvent")
        return {builtInCalculations()};
    if (name == u"LoadFaceIDsEvent")
        return {command(u"quorvane.analytic.composition.command.LoadFaceIDsCommand"_s,
                        readPairs(folder_ + u"/faces.txt"_s))};
    if (name == u"RefreshEmailEvent")
        return {command(u"quorvane.report.composition.command.RefreshEmailCommand"_s,
                        readPairs(folder_ + u"/session.txt"_s))};
    return {};
}

Element Events::list(const Element& event, const QString& user) const
{
    // A missing entry leads through nameless elements to an empty path, which then stands for the
    // root.
    QString path = unescaped(valueOf(event, u"entry").firstChild().child(u"path").text);
    if (path.isEmpty())
        path = u"/"_s;
    Element list = command(u"quorvane.analytic.composition.command.mobile.GetPortalListCommand"_s);
    put(list, u"entry"_s, repository_.folderEntry(path, user));
    put(list, u"entries"_s, itemList(repository_.entries(path, user)));
    return list;
}

Element Events::open(const Element& event) const
{
    // This has to be a copy: `valueOf` returns a temporary, and a reference into it would dangle
    // after this statement.
    const Element entry = valueOf(event, u"entry").firstChild();
    const bool isOwn = !entry.child(u"user").text.isEmpty();
    // An entry that names a user lies among that user's own reports: "Sales" becomes "My
    // Reports/Sales".
    const QString path = (isOwn ? u"My Reports/"_s : QString()) + entry.child(u"path").text;
    const QString question = repository_.about(path, u"question");
    const bool isAnswered = valueOf(event, u"confirmed").text == u"true";
    // A dashboard with a question first gets that question back. When the event returns with
    // "confirmed" set to "true", it falls through to the last message.
    if (!question.isEmpty() && !isAnswered) {
        Element command = message(u"6"_s, question);
        // Sent again by the client, with the answer in it.
        command.children.push_back({u"events"_s, {}, {event}});
        return command;
    }
    return message(u"3"_s, u"This dashboard has nothing to show yet."_s, {{u"sheetnotfound"_s, u"true"_s}});
}

}  // namespace sample
