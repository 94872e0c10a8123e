/*
 * Answers events that concern no object of a sheet: the contents of a folder, the calculations for
 * charts, the fonts' ids and the data of the session. Each handler builds one command and adds it
 * to the answer, without changing the store or the session. Folders are read from the repository
 * for the user who asks, the calculations are fixed in the code, and the rest comes from text
 * files in the store's folder.
 */
#include "sample/kit/events/Events.h"
#include "sample/kit/store/Files.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

Element calculation(const QString& kind, Pairs attributes)
{
    // The class goes in front of the given attributes. They were passed by value, so the caller's
    // list isn't touched.
    attributes.emplace(attributes.begin(), u"class"_s, u"quorvane.report.composition.graph.calc."_s + kind);
    return {u"calc"_s, std::move(attributes)};
}

// The calculations that the client offers for the measures of a chart. It expects a change to be the last
// one.
Element builtInCalculations()
{
    Element command = sheetCommand("ApplyBuildInCalcs");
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

void listFolder(const Exchange& x)
{
    // The path arrives escaped and has to be unescaped before the repository can look it up. An
    // empty one stands for the top folder.
    QString path = unescaped(x.event.object("entry").child(u"path").text);
    if (path.isEmpty())
        path = u"/"_s;
    Element list = sheetCommand("mobile.GetPortalList");
    // Both the folder itself and its entries are asked for with the user, so two users can get
    // different lists for the same path.
    put(list, "entry", x.store.repository.folderEntry(path, x.session.user));
    put(list, "entries", itemList(x.store.repository.entries(path, x.session.user)));
    x.answer.add(list);
}

void listFaces(const Exchange& x)
{
    x.answer.add(command(u"quorvane.analytic.composition.command.LoadFaceIDsCommand"_s,
                         readPairs(x.store.folder + u"/faces.txt"_s)));
}

void describeSession(const Exchange& x)
{
    x.answer.add(command(u"quorvane.report.composition.command.RefreshEmailCommand"_s,
                         readPairs(x.store.folder + u"/session.txt"_s)));
}

}  // namespace

Handlers portalHandlers()
{
    return {{u"GetPortalList"_s, listFolder},
            {u"GetBuildInCalcs"_s, [](const Exchange& x) { x.answer.add(builtInCalculations()); }},
            {u"LoadFaceIDs"_s, listFaces},
            {u"RefreshEmail"_s, describeSession}};
}

}  // namespace sample
