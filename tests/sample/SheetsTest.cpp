#include "sample/kit/events/Session.h"
#include "sample/kit/files/Export.h"
#include "sample/kit/files/Import.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/wire/Fault.h"
#include "tests/sample/Caller.h"
#include "tests/support/Pages.h"
#include "tests/support/Places.h"

#include <gmock/gmock.h>
#include <zlib.h>

#include <QDirIterator>
#include <QImage>
#include <QLocale>
#include <QRegularExpression>
#include <QTimer>

using namespace Qt::StringLiterals;
using namespace test;

namespace {

using Texts = std::vector<std::pair<QByteArray, QByteArray>>;

QByteArray object(const QByteArray& key, const QByteArray& xml)
{
    return "<pairEntry><key>" + key + "</key><value string=\"false\">" + xml + "</value></pairEntry>";
}

QByteArray selection(const QByteArrayList& values)
{
    QByteArray list;
    for (const QByteArray& value : values)
        list += "<VSValue state=\"1\"><value2>" + value + "</value2></VSValue>";
    return object("sList", "<SelectionList><selectionValues>" + list + "</selectionValues></SelectionList>");
}

QByteArray captured(const QByteArray& text, const QString& pattern)
{
    return QRegularExpression(pattern).match(QString::fromUtf8(text)).captured(1).toUtf8();
}

QByteArray valueOf(const QByteArray& answer, const QString& key)
{
    return captured(answer, u"<key>%1</key><value[^>]*>([^<]*)<"_s.arg(key));
}

// Of a text object in an answer.
QByteArray textOf(const QByteArray& answer, const QString& name)
{
    return captured(answer, u"<absoluteName>%1</absoluteName>.*?<text>([^<]*)<"_s.arg(name));
}

// With a dashboard open.
struct Viewer : Caller
{
    using Caller::Caller;

    QByteArray send(const QByteArray& name, Texts texts = {}, const QByteArray& more = {})
    {
        QByteArray pairs;
        texts.emplace_back("__ID__", id);
        for (const auto& [key, text] : texts)
            pairs +=
                "<pairEntry><key>" + key + "</key><value string=\"true\">" + text + "</value></pairEntry>";
        return ask("asset",
                   eventMessage("quorvane.analytic.composition.event." + name + "Event", pairs + more));
    }

    QByteArray open(const QByteArray& path, const QByteArray& width = "1024",
                    const QByteArray& density = "160", const QByteArray& more = {})
    {
        if (cookie.isEmpty())
            logIn();
        const QByteArray answer =
            send("OpenViewsheet",
                 {{"propWidth", width}, {"_device_pixel_density", density}, {"confirmed", "true"}},
                 object("entry", "<assetEntry><path>" + path + "</path></assetEntry>") + more);
        id = captured(answer, u"<id value=\"([^\"]*)"_s);
        return answer;
    }

    QByteArray get(const QByteArray& query)
    {
        return request("GET", "viewsheetweb&vid=" + id + "&operation=" + query);
    }

    QByteArray count(const QString& sql)
    {
        return QLocale(QLocale::English).toString(server.query(sql)[0][0].toInt()).toUtf8();
    }

    QByteArray id;
};

class SheetsTest : public testing::Test, protected Viewer
{
protected:
    SheetsTest() : Viewer(sampleFolder()) {}
};

const QByteArray kOrders = "Quenby Freight/Warehouse/Stock Orders";

}  // namespace

TEST_F(SheetsTest, EveryDashboardOpensWithinItsScreen)
{
    const QString root = sampleFolder() + u"/dashboards/"_s;
    const QRegularExpression place(u"layoutX=\"(\\d+)\" layoutY=\"\\d+\" layoutWidth=\"(\\d+)\""_s);
    int opened = 0;
    for (QDirIterator files(root, {u"dashboard.txt"_s}, QDir::Files, QDirIterator::Subdirectories);
         files.hasNext(); ++opened) {
        const QByteArray path = files.next().mid(root.size()).section(u'/', 0, -2).toUtf8();
        for (const auto& [width, density] : Texts{{"1080", "480"}, {"2048", "320"}, {"768", "160"}}) {
            QByteArray answer = open(path, width, density);
            ASSERT_EQ(valueOf(answer, u"message"_s), "") << path.data();
            if (answer.contains("CollectParametersCommand"))
                answer = send("CollectParametersOver");
            EXPECT_TRUE(answer.contains("AddVSObjectCommand")) << path.data();
            for (const QRegularExpressionMatch& match : place.globalMatch(QString::fromUtf8(answer)))
                EXPECT_LE(match.captured(1).toInt() + match.captured(2).toInt(), width.toInt())
                    << path.data();
        }
    }
    EXPECT_GE(opened, 6);
}

TEST_F(SheetsTest, SelectionsFilterAndCanBeUndoneAndBookmarked)
{
    EXPECT_EQ(textOf(open("Company Overview"), u"Orders"_s), count(u"SELECT COUNT(*) FROM sales"_s));
    const QByteArray east = count(u"SELECT COUNT(*) FROM sales WHERE Region = 'East'"_s);
    QByteArray answer = send("ApplySelectionList", {{"objectId", "Region"}}, selection({"East"}));
    EXPECT_EQ(textOf(answer, u"Orders"_s), east);
    EXPECT_EQ(valueOf(answer, u"point.current"_s), "1");
    EXPECT_FALSE(answer.contains("OrdersCaption"));
    send("EditBookmark", {{"action", "add"}, {"name", "Mine"}, {"type", "0"}});

    answer = send("ApplySelectionList", {{"objectId", "Region"}, {"type", "reverse"}}, selection({"East"}));
    EXPECT_EQ(textOf(answer, u"Orders"_s), count(u"SELECT COUNT(*) FROM sales WHERE Region <> 'East'"_s));
    EXPECT_EQ(textOf(send("VSUndo"), u"Orders"_s), east);
    answer =
        send("ApplySelectionList", {{"objectId", "Months"}}, selection({"2025-01", "2025-02", "2025-03"}));
    EXPECT_EQ(
        textOf(answer, u"Orders"_s),
        count(u"SELECT COUNT(*) FROM sales WHERE Region = 'East' AND Year = '2025' AND Quarter = 'Q1'"_s));
    EXPECT_EQ(valueOf(answer, u"point.count"_s), "3");

    send("EditBookmark", {{"action", "setDefault"}, {"name", "Mine"}, {"owner", "admin"}});
    EXPECT_EQ(textOf(open("Company Overview"), u"Orders"_s), east);

    const QByteArray regions = "<a><item><key>Region</key><value>^[East,North]^</value></item></a>";
    EXPECT_EQ(textOf(open("Company Overview", "1024", "160", object("parameters", regions)), u"Orders"_s),
              count(u"SELECT COUNT(*) FROM sales WHERE Region IN ('East', 'North')"_s));

    // Neither the sheet nor the bookmark is anybody else's.
    logIn("&userid=anna");
    EXPECT_EQ(valueOf(send("VSUndo"), u"level"_s), "5");
    EXPECT_EQ(get("exportViewsheet&format=2"), "");
    open("Company Overview");
    EXPECT_FALSE(send("GetBookmarks").contains("Mine"));
    EXPECT_EQ(
        valueOf(send("EditBookmark", {{"action", "goto"}, {"name", "Mine"}, {"owner", "admin"}}), u"level"_s),
        "5");
}

TEST_F(SheetsTest, HomeHasNoFilterThatWasOpenedSince)
{
    const QByteArray east = "<map><item><key>Region</key><value>East</value></item></map>";
    using Case = std::pair<QByteArray, QByteArrayList>;
    for (const auto& [parameters, last] :
         {Case({}, {}), Case(object("parameters", east), {}), Case({}, {"Dairy"})}) {
        const QByteArray all = textOf(open("Company Overview"), u"Orders"_s);
        send("AdhocFilter", {{"targetObj", "Categories"}},
             "<entry><assetEntry><properties><property><key>attribute</key><value>Category</value></property>"
             "</properties></assetEntry></entry>");
        const auto choose = [&](const QByteArrayList& values) {
            return textOf(send("ApplySelectionList", {{"objectId", "Filter1"}}, selection(values)),
                          u"Orders"_s);
        };
        EXPECT_EQ(choose({"Dairy"}), count(u"SELECT COUNT(*) FROM sales WHERE Category = 'Dairy'"_s));
        send("VSRefresh", {{"userRefresh", "true"}}, parameters);
        choose(last);
        send("EditBookmark", {{"action", "goto"}, {"name", "(Home)"}});
        EXPECT_EQ(textOf(send("VSRefresh", {{"userRefresh", "true"}}), u"Orders"_s), all);
    }
}

TEST_F(SheetsTest, ABookmarkShowsAllValuesThoughItWasSavedDuringASearch)
{
    open("Company Overview");
    EXPECT_TRUE(send("SortSelection", {{"search", "ea"}},
                     object("info", "<a><absoluteName>Region</absoluteName></a>"))
                    .contains("<search2>ea"));
    send("EditBookmark", {{"action", "add"}, {"name", "Mine"}});
    EXPECT_FALSE(send("EditBookmark", {{"action", "goto"}, {"name", "Mine"}}).contains("<search2>ea"));
}

TEST_F(SheetsTest, AFilterThatNothingWasDroppedOnCanBeBookmarked)
{
    logIn();
    id = captured(send("NewViewsheet"), u"<id value=\"([^\"]*)"_s);
    send("DragVSAsset", {},
         "<entries><assetEntry type=\"2048\"><path>Toolbox/117</path></assetEntry></entries>");
    send("SaveViewsheet", {{"name", "Board"}}, object("parent", "<assetEntry><path>/</path></assetEntry>"));
    id.clear();
    EXPECT_TRUE(open("Board").contains("SelectionList1"));
    EXPECT_EQ(valueOf(send("EditBookmark", {{"action", "add"}, {"name", "Mine"}}), u"level"_s), "0");
}

TEST_F(SheetsTest, ABookmarkLeavesAFilterThatWasAddedSinceAsItsAuthorMadeIt)
{
    const auto drag = [&](const QByteArray& type, const QByteArray& path) {
        send("DragVSAsset", {},
             "<entries><assetEntry type=\"" + type + "\"><path>" + path +
                 "</path><properties><property><key>assembly</key><value>Data</value></property><property>"
                 "<key>attribute</key><value>" +
                 path + "</value></property></properties></assetEntry></entries>");
    };
    const QByteArray root = object("parent", "<assetEntry><path>/</path></assetEntry>");
    logIn();
    id = captured(send("NewWorksheet"), u"<id value=\"([^\"]*)"_s);
    send("NewEmbeddedTable", {{"w", "2"}, {"h", "4"}});
    send("SaveWorksheet", {{"name", "Rows"}}, root);
    id.clear();
    const QByteArray design = captured(
        send("NewViewsheet", {}, object("entry", "<assetEntry type=\"2\"><path>Rows</path></assetEntry>")),
        u"<id value=\"([^\"]*)"_s);
    id = design;
    drag("21", "Data");
    send("SaveViewsheet", {{"name", "Board"}}, root);
    id.clear();
    open("Board");
    send("EditBookmark", {{"action", "add"}, {"name", "Mine"}});

    id = design;
    drag("12", "Column1");
    send("ApplySelectionList", {{"objectId", "SelectionList1"}}, selection({""}));
    send("SaveViewsheet");
    id.clear();
    EXPECT_TRUE(open("Board").contains("state=\"1\""));
    for (const QByteArray& name : {"Mine", "(Home)"})
        EXPECT_TRUE(send("EditBookmark", {{"action", "goto"}, {"name", name}}).contains("state=\"1\""))
            << name.data();
}

TEST_F(SheetsTest, WhatARequestSaysNeverBecomesSql)
{
    open("Company Overview");
    const QByteArray attack = "x') OR 1=1 --";
    EXPECT_EQ(textOf(send("ApplySelectionList", {{"objectId", "Region"}}, selection({attack})), u"Orders"_s),
              "0");
    for (const QByteArray& answer :
         {send("Brush", {{"name", "Categories"}, {"selected", attack + "^VALUE:1"}}),
          send("Drill", {{"name", "Summary"}, {"field", attack}}),
          send("Zoom", {{"name", "Categories"}, {"selected", "Profit^INDEX:1e99"}}),
          send("SortVSColumn", {{"tableName", "Summary"}},
               object("column", "<dataRef attribute=\"1; DROP TABLE sales\"/>"))})
        EXPECT_EQ(valueOf(answer, u"level"_s), "5");
    EXPECT_EQ(textOf(send("ApplySelectionList", {{"objectId", "Region"}}), u"Orders"_s),
              count(u"SELECT COUNT(*) FROM sales"_s));
}

TEST_F(SheetsTest, AnAuthorsLinksLeadToDashboardsAndTheWebAlone)
{
    logIn();
    id = captured(send("NewViewsheet"), u"<id value=\"([^\"]*)"_s);
    send("NewText", {{"data", "Hello"}});
    const auto answerTo = [&](const QByteArray& type, const QByteArray& link) {
        return send("ApplyVSAssemblyInfo", {},
                    object("info",
                           "<assemblyInfo><name>Text1</name><absoluteName>Text1</absoluteName>"
                           "<hyperLink><Hyperlink LinkType=\"" +
                               type + "\" Link=\"" + link + "\"/></hyperLink></assemblyInfo>"));
    };
    constexpr const char *kWeb = "1", *kDashboard = "8";
    EXPECT_TRUE(answerTo(kWeb, "https://example.com/a").contains("https://example.com/a"));
    EXPECT_TRUE(answerTo(kDashboard, "1^128^__NULL__^Company Overview").contains("^Company Overview"));
    for (const auto& [type, link] : Texts{{kWeb, "javascript:alert(1)"},
                                          {kWeb, "file:///etc/hosts"},
                                          {kDashboard, "1^128^__NULL__^javascript://%0aalert(1)"},
                                          {kDashboard, "1^128^__NULL__^../Company Overview"}})
        EXPECT_EQ(valueOf(answerTo(type, link), u"level"_s), "5") << link.data();
}

TEST_F(SheetsTest, ALayoutThatWasMadeInALargeWindowKeepsItsLetters)
{
    logIn();
    id = captured(send("NewViewsheet"), u"<id value=\"([^\"]*)"_s);
    send("NewText", {{"data", "Hello"}});
    send("SaveViewsheet", {{"name", "Board"}},
         object("parent", "<assetEntry><path>/</path></assetEntry>") +
             object("layoutInfo",
                    "<layoutInfo><viewsheetLayouts><viewsheetLayout><deviceIds><deviceId>Phone</deviceId>"
                    "</deviceIds><vsAssemblyLayouts><vsAssemblyLayout x=\"700\" y=\"40\" width=\"700\" "
                    "height=\"60\"><name>Text1</name></vsAssemblyLayout></vsAssemblyLayouts>"
                    "</viewsheetLayout></viewsheetLayouts></layoutInfo>"));
    id.clear();
    const QByteArray answer = open("Board", "1080", "480");
    EXPECT_EQ(valueOf(answer, u"_rscaleFont_"_s), "3");
    const int left = captured(answer, u"layoutX=\"(\\d+)"_s).toInt();
    const int width = captured(answer, u"layoutWidth=\"(\\d+)"_s).toInt();
    EXPECT_GT(left, 500);
    EXPECT_LE(left + width, 1080);
    EXPECT_EQ(captured(answer, u"layoutHeight=\"(\\d+)"_s), "180");
}

TEST_F(SheetsTest, LinksFollowADashboardToItsNewPlace)
{
    const auto save = [&](const char* name) {
        return send("SaveViewsheet", {{"name", name}},
                    object("parent", "<assetEntry><path>/</path></assetEntry>"));
    };
    const auto relocate = [&](const QByteArray& event, const Texts& texts, const QByteArray& path,
                              const QByteArray& more = {}) {
        send(event, texts,
             object("entry", "<assetEntry type=\"128\"><path>" + path + "</path></assetEntry>") + more);
    };
    logIn();
    id = captured(send("NewViewsheet"), u"<id value=\"([^\"]*)"_s);
    send("NewText", {{"data", "Hello"}});
    save("Target");
    const QByteArray target = std::exchange(id, {});
    id = captured(send("NewViewsheet"), u"<id value=\"([^\"]*)"_s);
    send("NewText", {{"data", "Go"}});
    send("ApplyVSAssemblyInfo", {},
         object("info",
                "<assemblyInfo><name>Text1</name><absoluteName>Text1</absoluteName><textValue>Go</textValue>"
                "<hyperLink><Hyperlink LinkType=\"8\" Link=\"1^128^__NULL__^Target\"/></hyperLink>"
                "</assemblyInfo>"));
    save("Start");
    relocate("RenameAsset", {{"name", "Goal"}}, "Target");
    EXPECT_TRUE(send("VSRefresh", {{"userRefresh", "true"}}).contains("^Goal\""));
    EXPECT_EQ(valueOf(send("SaveViewsheet"), u"message"_s), "");
    id.clear();
    EXPECT_TRUE(open("Start").contains("Goal"));
    const QByteArray start = id;
    // Whoever designs it saves it where it is now.
    id = target;
    send("SaveViewsheet");
    id.clear();
    EXPECT_NE(valueOf(open("Target"), u"message"_s), "");
    // Who looks at it bookmarks it there.
    open("Goal");
    relocate("RenameAsset", {{"name", "End"}}, "Goal");
    send("EditBookmark", {{"action", "add"}, {"name", "Mine"}, {"type", "0"}});
    open("End");
    EXPECT_TRUE(send("GetBookmarks").contains("Mine"));
    id = start;
    EXPECT_TRUE(send("VSRefresh", {{"userRefresh", "true"}}).contains("^End"));
}

// Worksheets and viewsheets, saved by two authors and found again after a restart.
struct SavedSheets : testing::TestWithParam<bool>
{
    struct Author
    {
        QByteArray cookie, id;
    };

    static QByteArray as(Viewer& caller, const Author& author, const QByteArray& event, Texts texts = {},
                         const QByteArray& more = {})
    {
        caller.cookie = author.cookie;
        caller.id = author.id;
        return caller.send(event, std::move(texts), more);
    }
    static Author logIn(Viewer& caller)
    {
        caller.logIn();
        return {caller.cookie, {}};
    }
    QByteArray open(Viewer& caller, Author& author) const
    {
        author.id.clear();
        const QByteArray answer = as(caller, author, "Open" + kind, {{"_isEV_", "false"}},
                                     object("entry", "<assetEntry><path>Plan</path></assetEntry>"));
        author.id = captured(answer, u"<id value=\"([^\"]*)"_s);
        return answer;
    }
    void create(Viewer& caller, Author& author) const
    {
        author.id = captured(as(caller, author, "New" + kind), u"<id value=\"([^\"]*)"_s);
    }
    void edit(Viewer& caller, const Author& author) const
    {
        as(caller, author, GetParam() ? "NewText" : "NewEmbeddedTable",
           {{"data", "x"}, {"w", "2"}, {"h", "4"}});
    }
    // What the author is asked; nothing when the sheet is saved.
    QByteArray save(Viewer& caller, const Author& author, const QByteArray& name = {},
                    bool isConfirmed = false) const
    {
        const QByteArray folder = object("parent", "<assetEntry><path>/</path></assetEntry>");
        const QByteArray answer =
            as(caller, author, "Save" + kind, {{"name", name}, {"confirmed", isConfirmed ? "true" : "false"}},
               name.isEmpty() ? QByteArray() : folder);
        EXPECT_EQ(answer.contains("ResetSheetCommand"), valueOf(answer, u"level"_s) == "0");
        return valueOf(answer, u"message"_s);
    }

    const QByteArray kind = GetParam() ? "Viewsheet" : "Worksheet";
};

TEST_P(SavedSheets, AreNotReplacedByAnotherAuthorWithoutAQuestion)
{
    Viewer caller(sampleFolder());
    Author anna = logIn(caller), bruno = logIn(caller);
    create(caller, anna);
    edit(caller, anna);
    EXPECT_EQ(save(caller, anna, "Plan"), "");
    open(caller, bruno);
    edit(caller, bruno);
    EXPECT_EQ(save(caller, bruno), "");
    edit(caller, bruno);
    EXPECT_EQ(save(caller, bruno), "");

    edit(caller, anna);
    const QByteArray question = "Somebody else has saved Plan since you opened it. Replace it?";
    EXPECT_EQ(save(caller, anna), question);
    EXPECT_EQ(save(caller, anna, {}, true), "");
    EXPECT_EQ(save(caller, anna), "");
    EXPECT_EQ(save(caller, bruno), question);
    EXPECT_EQ(save(caller, bruno, "Plan 2"), "");
    EXPECT_EQ(save(caller, anna, "Plan 2"), "Plan 2 exists already. Replace it?");

    // Who has it open saves it under the name that it has by then.
    const auto rename = [&](const QByteArray& from, const QByteArray& to) {
        const QByteArray type = GetParam() ? "128" : "2";
        return valueOf(
            as(caller, bruno, "RenameAsset", {{"name", to}},
               object("entry", "<assetEntry type=\"" + type + "\"><path>" + from + "</path></assetEntry>")),
            u"message"_s);
    };
    EXPECT_EQ(rename("Plan", "Idea"), "");
    edit(caller, anna);
    EXPECT_EQ(save(caller, anna), "");
    EXPECT_EQ(rename("Idea", "Plan"), "");
}

TEST_P(SavedSheets, AreThereAgainAfterARestart)
{
    const QTemporaryDir folder;
    const QString file = folder.filePath(u"saved.db"_s);
    QByteArray before;
    {
        Viewer caller(sampleFolder());
        caller.server.keepIn(file);
        Author author = logIn(caller);
        create(caller, author);
        edit(caller, author);
        EXPECT_EQ(save(caller, author, "Plan"), "");
        before = open(caller, author);
        EXPECT_THROW(Viewer(sampleFolder()).server.keepIn(file), sample::Fault);
    }
    Viewer caller(sampleFolder());
    caller.server.keepIn(file);
    Author author = logIn(caller);
    const auto withoutIds = [](const QByteArray& answer) {
        return QString::fromUtf8(answer).remove(QRegularExpression(u"(work)?sheet-\\d+"_s));
    };
    EXPECT_EQ(withoutIds(open(caller, author)), withoutIds(before));
    EXPECT_TRUE(before.contains(GetParam() ? "Text1" : "Data"));

    QFile other(folder.filePath(u"other"_s));
    ASSERT_TRUE(other.open(QFile::WriteOnly));
    other.write("These are somebody's notes, and no file of the server.");
    other.close();
    EXPECT_THROW(Viewer(sampleFolder()).server.keepIn(other.fileName()), sample::Fault);
}

INSTANTIATE_TEST_SUITE_P(Both, SavedSheets, testing::Bool());

TEST(OwnReports, AreThereOnlyForWhoeverSavedThem)
{
    const QTemporaryDir folder;
    const QByteArray own = "<assetEntry scope=\"4\" type=\"128\"><path>";
    const auto begin = [&](Viewer& caller, const QByteArray& user) {
        caller.logIn("&userid=" + user);
        caller.id.clear();
    };
    const auto save = [&](Viewer& caller) {
        caller.id = captured(caller.send("NewViewsheet"), u"<id value=\"([^\"]*)"_s);
        caller.send("NewText", {{"data", "Hello"}});
        const QByteArray answer =
            caller.send("SaveViewsheet", {{"name", "Plan"}}, object("parent", own + "/</path></assetEntry>"));
        caller.id.clear();
        return valueOf(answer, u"message"_s);
    };
    const auto plan = object("entry", own + "Plan</path></assetEntry>");
    const auto isThere = [&](Viewer& caller) {
        const bool isListed = caller.send("RefreshTree").contains("<path>Plan</path>");
        EXPECT_EQ(caller.send("OpenViewsheet", {}, plan).contains("InitGridCommand"), isListed);
        return isListed;
    };
    {
        Viewer caller(sampleFolder());
        caller.server.keepIn(folder.filePath(u"saved.db"_s));
        begin(caller, "anna");
        EXPECT_EQ(save(caller), "");
        EXPECT_TRUE(isThere(caller));
    }
    Viewer caller(sampleFolder());
    caller.server.keepIn(folder.filePath(u"saved.db"_s));
    begin(caller, "bruno");
    EXPECT_FALSE(isThere(caller));
    caller.send("RemoveAsset", {}, plan);
    EXPECT_EQ(save(caller), "Somebody else has a viewsheet of that name in My Reports. Choose another one.");
    begin(caller, "anna");
    EXPECT_TRUE(isThere(caller));
    caller.send("RenameAsset", {{"name", "Idea"}}, plan);
    begin(caller, "bruno");
    EXPECT_EQ(save(caller), "");
    EXPECT_FALSE(caller.send("RefreshTree").contains("<path>Idea</path>"));
}

TEST(ChartScale, IsTheDevicesOwnWhenTheChartFillsTheScreen)
{
    sample::Store store(sampleFolder());
    sample::Sheet sheet{{}, {}, {}, store.data, {}, {}};
    // A wide sheet on a phone.
    sheet.screen = {360, 0.25, 2};
    sample::Object chart{sample::Kind::Chart, u"Chart"_s, {}};
    chart.box = {0, 0, 100, 50};
    EXPECT_EQ(scaleFor(sheet, chart, {200, 100}), 0.5);
    EXPECT_EQ(scaleFor(sheet, chart, {360, 600}), 2);
}

TEST(SavedChart, LosesColoursThatNoQueryCanGroupBy)
{
    const QTemporaryDir folder;
    const QString file = folder.filePath(u"saved.db"_s);
    const auto coloured = [](const QString& name, const QString& colour) {
        return sample::Object{sample::Kind::Chart, name, {{u"colour"_s, colour}}};
    };
    {
        sample::Store store(sampleFolder());
        store.keepIn(file);
        store.viewsheets[u"Board"_s].objects = {
            coloured(u"Sum"_s, u"Sum(Units) | SUM(\"Units\") | number"_s),
            coloured(u"Year"_s, u"Year(Day) | substr(\"Day\", 1, 4) | text"_s)};
        store.keep();
    }
    sample::Store store(sampleFolder());
    store.keepIn(file);
    const sample::Objects& objects = store.viewsheets[u"Board"_s].objects;
    EXPECT_FALSE(objects[0].has("colour"));
    EXPECT_TRUE(objects[1].has("colour"));
}

TEST_F(SheetsTest, AViewsheetKeepsTheRowsOfItsWorksheet)
{
    const QTemporaryDir folder;
    const auto begin = [&](Viewer& caller) {
        caller.server.keepIn(folder.filePath(u"saved.db"_s));
        caller.logIn();
    };
    const auto create = [](Viewer& caller, const QByteArray& kind, const QByteArray& more = {}) {
        caller.id.clear();
        caller.id = captured(caller.send("New" + kind, {}, more), u"<id value=\"([^\"]*)"_s);
    };
    const auto columnOf = [](const QByteArray& table) {
        return "<entries><assetEntry type=\"12\"><path>Column1</path><properties><property>"
               "<key>assembly</key><value>" +
               table +
               "</value></property><property><key>attribute</key><value>Column1</value></property>"
               "</properties></assetEntry></entries>";
    };
    const QByteArray root = object("parent", "<assetEntry><path>/</path></assetEntry>");
    {
        Viewer author(sampleFolder());
        begin(author);
        create(author, "Worksheet");
        author.send("NewEmbeddedTable", {{"w", "2"}, {"h", "4"}});
        author.send("SaveWorksheet", {{"name", "Rows"}}, root);
        create(author, "Viewsheet", object("entry", "<assetEntry type=\"2\"><path>Rows</path></assetEntry>"));
        author.send("DragVSAsset", {},
                    "<entries><assetEntry type=\"21\"><path>Data</path><properties><property>"
                    "<key>assembly</key><value>Data</value></property></properties></assetEntry></entries>");
        author.send("DragVSAsset", {}, columnOf("Data"));
        author.send("SaveViewsheet", {{"name", "Board"}}, root);
    }
    Viewer viewer(sampleFolder());
    begin(viewer);
    const QByteArray answer = viewer.open("Board");
    EXPECT_EQ(valueOf(answer, u"message"_s), "");
    // Two of them, and the header.
    EXPECT_EQ(valueOf(answer, u"count"_s), "3");
    EXPECT_FALSE(answer.contains("state=\"1\""));
    // A link selects in its list.
    const QByteArray parameters =
        object("parameters", "<map><item><key>SelectionList1</key><value></value></item></map>");
    EXPECT_TRUE(viewer.open("Board", "1024", "160", parameters).contains("state=\"1\""));

    viewer.send("ApplySelectionList", {{"objectId", "SelectionList1"}}, selection({""}));
    viewer.send("SortVSColumn", {{"tableName", "Table1"}}, object("column", "<a attribute=\"Column1\"/>"));
    viewer.send("EditBookmark", {{"action", "add"}, {"name", "Mine"}, {"type", "0"}});
    viewer.send("EditBookmark", {{"action", "setDefault"}, {"name", "Mine"}, {"owner", "admin"}});
    EXPECT_TRUE(viewer.open("Board").contains("state=\"1\""));
    const QByteArray openBefore = viewer.id;

    // Its author gives the list and a column other names, which takes nothing from the bookmark.
    viewer.id.clear();
    const QByteArray opened = viewer.send("OpenViewsheet", {{"_isEV_", "false"}},
                                          object("entry", "<assetEntry><path>Board</path></assetEntry>"));
    viewer.id = captured(opened, u"<id value=\"([^\"]*)"_s);
    const auto infoOf = [&](const QString& name) {
        return captured(
            opened, u"(<assemblyInfo(?:(?!<assemblyInfo).)*<absoluteName>%1<.*?</assemblyInfo>)"_s.arg(name));
    };
    QByteArray table = infoOf(u"Table1"_s);
    table.replace("attribute=\"Column1\" refType=\"0\"/>", "attribute=\"Column1\"/><alias>First</alias>");
    viewer.send("ApplyVSAssemblyInfo", {}, object("info", table));
    QByteArray list = infoOf(u"SelectionList1"_s);
    list.replace("<name>SelectionList1<", "<name>Columns<")
        .replace("<titleValue>Column1<", "<titleValue>Choose<");
    EXPECT_TRUE(viewer.send("ApplyVSAssemblyInfo", {}, object("info", list)).contains("<titleValue>Choose<"));
    viewer.send("SaveViewsheet");
    const std::pair designer(viewer.cookie, viewer.id);
    // Neither does somebody who has had it open since before.
    viewer.id = openBefore;
    viewer.send("ApplySelectionList", {{"objectId", "SelectionList1"}}, selection({}));
    const auto useBookmark = [&](const QByteArray& action) {
        return viewer.send("EditBookmark", {{"action", action}, {"name", "Mine"}, {"owner", "admin"}});
    };
    EXPECT_TRUE(useBookmark("goto").contains("state=\"1\""));
    useBookmark("save");
    viewer.id.clear();
    const QByteArray renamed = viewer.open("Board");
    EXPECT_TRUE(renamed.contains("state=\"1\""));
    EXPECT_EQ(captured(renamed, u"<sortInfo>.*?attribute=\"([^\"]*)"_s), "First");
    // A bookmark of a preview also keeps what was chosen in a list that isn't saved yet.
    viewer.id = designer.second;
    viewer.send("DragVSAsset", {}, columnOf("Data"));
    viewer.id = captured(viewer.send("PreviewViewsheet"), u"<id value=\"([^\"]*)"_s);
    viewer.send("ApplySelectionList", {{"objectId", "SelectionList1"}}, selection({""}));
    useBookmark("save");
    viewer.send("ApplySelectionList", {{"objectId", "SelectionList1"}}, selection({}));
    EXPECT_TRUE(useBookmark("goto").contains("state=\"1\""));
    // It can be opened when the list gets another column before that.
    viewer.id = designer.second;
    viewer.send("VSUndo");
    viewer.send("DragVSAsset", {}, columnOf("Data").replace("Column1", "Column2"));
    viewer.send("SaveViewsheet");
    viewer.id.clear();
    EXPECT_EQ(valueOf(viewer.open("Board"), u"message"_s), "");
    viewer.id = designer.second;
    viewer.send("VSUndo");
    viewer.send("SaveViewsheet");
    viewer.id.clear();

    // It goes on with the worksheet that somebody else renames meanwhile, and tells what that no longer has.
    const auto entry = [](const QByteArray& path) {
        return object("entry", "<assetEntry type=\"2\"><path>" + path + "</path></assetEntry>");
    };
    const auto edit = [&](const QByteArray& event, const Texts& texts, const QByteArray& more = {}) {
        viewer.id.clear();
        viewer.id = captured(viewer.send("OpenWorksheet", {}, entry("Lines")), u"<id value=\"([^\"]*)"_s);
        viewer.send(event, texts, more);
        viewer.send("SaveWorksheet");
        viewer.id.clear();
        return viewer.open("Board");
    };
    viewer.logIn();
    viewer.send("RenameAsset", {{"name", "Lines"}}, entry("Rows"));
    std::tie(viewer.cookie, viewer.id) = designer;
    viewer.send("SaveViewsheet");
    const QByteArray longer = edit("InsertData", {{"name", "Data"}, {"type", "row"}, {"index", "0"}});
    EXPECT_EQ(valueOf(longer, u"count"_s), "4");
    EXPECT_EQ(valueOf(longer, u"message"_s), "");
    const auto rename = [&](const QByteArray& from, const QByteArray& to) {
        return edit("RenameColumn", {{"tname", "Data"}, {"alias", to}},
                    object("cinfo", "<a><dataRef><dataRef attribute=\"" + from + "\"/></dataRef></a>"));
    };
    EXPECT_EQ(valueOf(rename("Column2", "Second"), u"message"_s), "");
    const QByteArray hidden =
        edit("SetColumnVisible", {{"tname", "Data"}},
             object("info", "<a><dataRef><dataRef attribute=\"Second\"/></dataRef></a>"));
    EXPECT_EQ(valueOf(hidden, u"count"_s), "4");
    EXPECT_EQ(valueOf(hidden, u"message"_s),
              "The worksheet Lines no longer has what is shown here: Column2.");
    edit("SetColumnVisible", {{"tname", "Data"}, {"showAll", "true"}});
    // Its author can use the column under the new name, and saves without a question.
    const QByteArray board = object("entry", "<assetEntry><path>Board</path></assetEntry>");
    viewer.id.clear();
    viewer.id =
        captured(viewer.send("OpenViewsheet", {{"_isEV_", "false"}}, board), u"<id value=\"([^\"]*)"_s);
    const QByteArray fields = viewer.send("SetWSTreeModel");
    EXPECT_TRUE(fields.contains("/Data/Second"));
    EXPECT_FALSE(fields.contains("/Data/Column2"));
    const QByteArray design = viewer.id;
    viewer.send("ConvertTableRef", {{"convertRef", "Second"}, {"convertType", "1"}},
                object("sinfo", "<sourceInfo><source>Data</source></sourceInfo>"));
    EXPECT_EQ(valueOf(rename("Second", "Column2"), u"message"_s), "");
    viewer.id = design;
    EXPECT_FALSE(viewer.send("SaveViewsheet").contains("Replace it?"));
    // Fields of a renamed table fit what was made of it before.
    edit("RenameAssembly", {{"oname", "Data"}, {"nname", "Shops"}});
    viewer.id = design;
    EXPECT_TRUE(viewer.send("VSRefresh").contains("<source>Shops<"));
    EXPECT_EQ(captured(viewer.send("SetWSTreeModel"),
                       u"/Shops/Column2<.*?<key>cube.column.type</key><value>(\\d)"_s),
              "1");
    // Another table takes the place of one that is gone, and is offered once.
    edit("NewEmbeddedTable", {{"w", "1"}, {"h", "4"}});
    edit("RemoveAssembly", {{"names", "Shops"}});
    viewer.id = design;
    EXPECT_FALSE(viewer.send("SetWSTreeModel").contains("/baseWorksheet/Shops"));
    edit("RenameAssembly", {{"oname", "Data"}, {"nname", "Shops"}});
    viewer.id = design;
    EXPECT_EQ(viewer.send("SetWSTreeModel").count("<path>/baseWorksheet/Shops/Column1<"), 1);
    EXPECT_TRUE(viewer.send("DragVSAsset", {}, columnOf("Shops")).contains(">SelectionList1<"));
}

TEST_F(SheetsTest, ATableFollowsTheTypesOfTheOneThatItIsMadeOf)
{
    Viewer author(sampleFolder());
    author.logIn();
    author.id = captured(author.send("NewWorksheet"), u"<id value=\"([^\"]*)"_s);
    author.send("NewEmbeddedTable", {{"w", "2"}, {"h", "5"}});
    author.send("MirrorAssembly", {{"name", "Data"}, {"x", "5"}, {"y", "1"}});
    author.send("NewExpression", {{"tname", "Data Mirror"}, {"name", "Twice"}});
    const auto compute = [&] {
        return valueOf(
            author.send("EditExpressionOver", {{"tname", "Data Mirror"}},
                        object("column", "<a><dataRef attribute=\"Twice\">Column1 * 2</dataRef></a>")),
            u"message"_s);
    };
    const auto setType = [&](const QByteArray& type, const QByteArray& column = "Column1") {
        return valueOf(
            author.send("EditColumnTypeOver", {{"tname", "Data"}, {"type", type}},
                        object("info", "<a><dataRef><dataRef attribute=\"" + column + "\"/></dataRef></a>")),
            u"message"_s);
    };
    const auto type = [&](const QByteArray& row, const QByteArray& text) {
        author.send("EditTableDataOver", {{"tname", "Data"}, {"x", "0"}, {"y", row}, {"data", text}});
    };
    const QByteArray refusal = "Column1 doesn't hold numbers, so nothing is computed from it.";
    EXPECT_EQ(compute(), refusal);
    type("1", "0,5");
    type("2", "7");
    type("3", "n/a");
    EXPECT_THAT(setType("double").toStdString(), testing::HasSubstr("n/a"));
    type("3", "1.234,5");
    EXPECT_EQ(setType("double"), "");
    EXPECT_EQ(compute(), "");
    EXPECT_EQ(setType("string"), refusal);
    author.send("NewExpression", {{"tname", "Data"}, {"name", "Half"}});
    EXPECT_EQ(setType("double", "Half"), "Half is computed.");
}

TEST_F(SheetsTest, TheRowThatIsChangedIsTheOneThatShows)
{
    logIn();
    id = captured(send("NewWorksheet"), u"<id value=\"([^\"]*)"_s);
    send("NewEmbeddedTable", {{"w", "2"}, {"h", "5"}});
    const auto type = [&](const QByteArray& row, const QByteArray& text) {
        return valueOf(send("EditTableDataOver", {{"tname", "Data"}, {"x", "0"}, {"y", row}, {"data", text}}),
                       u"message"_s);
    };
    const auto change = [&](const QByteArray& event, const QByteArray& row) {
        return valueOf(send(event, {{"name", "Data"}, {"type", "row"}, {"index", row}}), u"message"_s);
    };
    for (const auto& [row, text] : Texts{{"1", "c"}, {"2", "a"}, {"3", "b"}})
        type(row, text);
    send("SortColumn", {{"tname", "Data"}},
         object("info", "<a><dataRef><dataRef attribute=\"Column1\"/></dataRef></a>"));
    // Nor does a change move the rows, since the next one may be on its way.
    EXPECT_EQ(type("1", "z"), "");
    EXPECT_EQ(type("1", "A"), "");
    EXPECT_EQ(change("DeleteData", "1"), "");
    const auto showOnce = [&](const QByteArray& once) {
        send("EditTablePropertyOver", {{"nname", "Data"}},
             object("tableInfo", "<a distinct=\"" + once + "\"><name>Data</name></a>"));
    };
    showOnce("true");
    EXPECT_EQ(type("1", "x"), "Data shows equal rows once. Show all of them to change one.");
    showOnce("false");
    send("SaveWorksheet", {{"name", "Rows"}}, object("parent", "<assetEntry><path>/</path></assetEntry>"));
    const QByteArray worksheet = std::exchange(id, {});
    send("NewViewsheet", {}, object("entry", "<assetEntry type=\"2\"><path>Rows</path></assetEntry>"));
    const QString table =
        server.query(u"SELECT name FROM pragma_table_list WHERE name LIKE 'copy%'"_s)[0][0].toString();
    EXPECT_EQ(server.query(u"SELECT Column1 FROM "_s + table), (QList<QVariantList>{{u"A"_s}, {u"c"_s}}));

    // The columns of a rotated table are named after these rows.
    id = worksheet;
    send("RotateTable", {{"name", "Data"}, {"x", "5"}, {"y", "1"}});
    EXPECT_NE(change("InsertData", "0"), "");
    const QByteArray column = object("info", "<a><dataRef><dataRef attribute=\"Column1\"/></dataRef></a>");
    const QByteArray refusal =
        "The first column of Data names the columns of Data Rotated, so it stays as it is.";
    EXPECT_EQ(type("1", "x"), refusal);
    EXPECT_EQ(valueOf(send("SetColumnVisible", {{"tname", "Data"}}, column), u"message"_s), refusal);
    EXPECT_EQ(
        valueOf(send("SetColumnIndex", {{"tname", "Data"}, {"oindex", "1"}, {"index", "0"}}), u"message"_s),
        refusal);
    EXPECT_EQ(valueOf(send("EditTableDataOver", {{"tname", "Data"}, {"x", "1"}, {"y", "1"}, {"data", "x"}}),
                      u"message"_s),
              "");
}

TEST_F(SheetsTest, ATableThatOthersAreMadeOfTakesFilesWithItsColumns)
{
    logIn();
    id = captured(send("NewWorksheet"), u"<id value=\"([^\"]*)"_s);
    send("NewEmbeddedTable", {{"uploadFile", "true"}});
    const auto import = [&](const QByteArray& file) {
        request("POST", "viewsheetweb&operation=uploadData&vid=" + id, file);
        return valueOf(send("ImportCSVOver", {{"tableName", "Data"}},
                            object("CSVInfo", "<a firstRowAsHeader=\"true\"/>")),
                       u"message"_s);
    };
    import("Name,Remark,Cost\nA1,,1.5\n");
    send("MirrorAssembly", {{"name", "Data"}, {"x", "5"}, {"y", "1"}});
    EXPECT_EQ(import("Cost,Name,Remark\n2.5,17,late\n3.5,18,\n"), "");
    const QByteArray refusal =
        "Another table is made of Data, so a file for it needs the same columns: Name, Remark, Cost.";
    for (const char* file :
         {"Name,Remark\nA1,\n", "Name,Remark,Cost\nA1,,cheap\n", "Name,Remark,Cost,Day\n1,2,3,4"})
        EXPECT_EQ(import(file), refusal);
    send("SaveWorksheet", {{"name", "Costs"}}, object("parent", "<assetEntry><path>/</path></assetEntry>"));
    id.clear();
    send("NewViewsheet", {}, object("entry", "<assetEntry type=\"2\"><path>Costs</path></assetEntry>"));
    const QList<QVariantList> tables =
        server.query(u"SELECT name FROM pragma_table_list WHERE name LIKE 'copy%'"_s);
    ASSERT_EQ(tables.size(), 2);
    for (const QVariantList& table : tables)
        EXPECT_EQ(server.query(u"SELECT Name, Remark, Cost FROM "_s + table[0].toString()),
                  (QList<QVariantList>{{u"17"_s, u"late"_s, 2.5}, {u"18"_s, {}, 3.5}}));
}

TEST_F(SheetsTest, TextsWithCommasChangeNoNumbersOfAWorkbook)
{
    sample::Database data{{}};
    const sample::Fields fields = {{u"Price"_s, {}, u"number"_s}, {u"Share"_s, {}, u"text"_s}};
    const QString cells =
        u"SELECT 1.739, '0,5' UNION ALL SELECT 1.659, '1.200' UNION ALL SELECT '0,5', '2'"_s;
    const sample::Listing rows{fields, {cells}, sample::Listing::kAsTheyCome};
    logIn();
    id = captured(send("NewWorksheet"), u"<id value=\"([^\"]*)"_s);
    send("NewEmbeddedTable", {{"uploadFile", "true"}});
    request("POST", "viewsheetweb&operation=uploadData&vid=" + id, workbookOf(u"Fuel"_s, rows, data));
    send("ImportCSVOver", {{"tableName", "Data"}}, object("CSVInfo", "<a firstRowAsHeader=\"true\"/>"));
    send("SaveWorksheet", {{"name", "Fuel"}}, object("parent", "<assetEntry><path>/</path></assetEntry>"));
    id.clear();
    send("NewViewsheet", {}, object("entry", "<assetEntry type=\"2\"><path>Fuel</path></assetEntry>"));
    const QString table =
        server.query(u"SELECT name FROM pragma_table_list WHERE name LIKE 'copy%'"_s)[0][0].toString();
    EXPECT_EQ(server.query(u"SELECT Price, Share FROM "_s + table),
              (QList<QVariantList>{{1.739, 0.5}, {1.659, 1200}, {0.5, 2}}));
}

TEST_F(SheetsTest, AColumnThatIsStillEmptyTakesTexts)
{
    logIn();
    id = captured(send("NewWorksheet"), u"<id value=\"([^\"]*)"_s);
    send("NewEmbeddedTable", {{"uploadFile", "true"}});
    request("POST", "viewsheetweb&operation=uploadData&vid=" + id, "Name,Remark\nRye,\nOats,\n");
    send("ImportCSVOver", {{"tableName", "Data"}}, object("CSVInfo", "<a firstRowAsHeader=\"true\"/>"));
    EXPECT_EQ(
        valueOf(send("EditTableDataOver", {{"tname", "Data"}, {"x", "1"}, {"y", "1"}, {"data", "late"}}),
                u"message"_s),
        "");
}

TEST_F(SheetsTest, AJoinOfTooManyRowsIsRefusedAsItIsMade)
{
    logIn();
    id = captured(send("NewWorksheet"), u"<id value=\"([^\"]*)"_s);
    send("NewEmbeddedTable", {{"uploadFile", "true"}});
    QByteArray file = "Id,Kind\n";
    for (int i = 0; i < 1001; ++i)
        file += QByteArray::number(i) + ",x\n";
    request("POST", "viewsheetweb&operation=uploadData&vid=" + id, file);
    send("ImportCSVOver", {{"tableName", "Data"}}, object("CSVInfo", "<a firstRowAsHeader=\"true\"/>"));
    send("MirrorAssembly", {{"name", "Data"}, {"x", "5"}, {"y", "1"}});

    const auto column = [](const QByteArray& name) { return "<a><dataRef attribute=\"" + name + "\"/></a>"; };
    const auto join = [&](const QByteArray& name) {
        return send("JoinTable", {{"lname", "Data"}, {"rname", "Data Mirror"}},
                    object("linfo", column(name)) + object("rinfo", column(name)));
    };
    const auto conditions = [&](const QByteArray& operation, const QByteArray& name) {
        return "<operator><a operation=\"" + operation + "\"><leftColumn>" + column(name) +
               "</leftColumn><rightColumn>" + column(name) + "</rightColumn></a></operator>";
    };
    const auto isRefused = [](const QByteArray& answer) {
        return valueOf(answer, u"message"_s).startsWith("This join has more than a million rows.");
    };
    EXPECT_EQ(valueOf(join("Id"), u"message"_s), "");
    EXPECT_TRUE(isRefused(join("Kind")));
    EXPECT_TRUE(isRefused(send("MergeCross", {{"from", "Data"}, {"to", "Data Mirror"}})));
    EXPECT_TRUE(isRefused(send("EditJoinTypeOver", {{"joinTable", "Join"}}, conditions("15", "Kind"))));
    EXPECT_EQ(valueOf(send("LoadTableDataCount", {{"name", "Join"}}), u"count"_s), "1001");
}

TEST(Workbooks, HoldNoNumberThatProgramsCannotRead)
{
    sample::Database data{{}};
    const sample::Listing rows{
        {{u"Price"_s, {}, u"number"_s}}, {u"SELECT 'NaN'"_s}, sample::Listing::kAsTheyCome};
    QSet<qsizetype> numeric;
    sample::cellsOf(workbookOf(u"Prices"_s, rows, data), &numeric);
    EXPECT_TRUE(numeric.isEmpty());
}

TEST(Workbooks, ShowSmallNumbers)
{
    sample::Database data{{}};
    const sample::Listing rows{{{u"Average"_s, {}, u"decimal"_s}},
                               {u"SELECT 12.34 UNION ALL SELECT 0.04"_s},
                               sample::Listing::kAsTheyCome};
    const QByteArray book = workbookOf(u"Rates"_s, rows, data), name = "xl/worksheets/sheet1.xml";
    const qsizetype at = book.indexOf(name) + name.size();
    QByteArray page(4096, '\0');
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(book.data())) + at;
    stream.avail_in = uInt(book.size() - at);
    stream.next_out = reinterpret_cast<Bytef*>(page.data());
    stream.avail_out = uInt(page.size());
    inflateInit2(&stream, -MAX_WBITS);
    inflate(&stream, Z_FINISH);
    inflateEnd(&stream);
    EXPECT_TRUE(page.contains("<c r=\"A2\" s=\"2\"><v>12.34<"));
    EXPECT_TRUE(page.contains("<c r=\"A3\"><v>0.04<"));
}

TEST_F(SheetsTest, ItSaysWhatItDoesNotServe)
{
    open("Company Overview");
    EXPECT_EQ(valueOf(send("Juggle"), u"message"_s), "The sample server does not serve JuggleEvent.");
    EXPECT_TRUE(ask("asset", "\0\0\0\1\0\0\0\1\0\3<a>"_ba).contains("The request is damaged."));
    EXPECT_EQ(get("exportViewsheet&format=1"), "The sample server exports to Excel and PDF only.");
}

TEST_F(SheetsTest, AFormIsStoredOnlyByItsButton)
{
    open(kOrders);
    const auto stored = [&] {
        return server.query(u"SELECT group_concat(Article || ':' || Quantity) FROM orders"_s)[0][0]
            .toString();
    };
    const QString before = stored();
    const auto edit = [&](const char* row, const char* column, const char* value) {
        return send("EditFormTable",
                    {{"name", "Orders"}, {"isEdit", "true"}, {"row", row}, {"col", column}, {"val", value}});
    };
    edit("1", "2", "7");
    EXPECT_EQ(valueOf(edit("1", "2", "0"), u"level"_s), "5");
    send("EditFormTable", {{"name", "Orders"}, {"isDelete", "true"}, {"row", "2"}, {"rows", "2,2,2"}});
    send("EditFormTable", {{"name", "Orders"}, {"isAdd", "true"}, {"isAppend", "true"}, {"row", "2"}});
    edit("3", "0", "Tape");
    edit("3", "2", "12");
    send("SetInputObjectValue", {{"name", "Extras"}},
         "<values><value>Cooling</value><value>Tail lift</value></values>");
    EXPECT_EQ(stored(), before);

    // What is exported is what shows.
    EXPECT_EQ(sample::cellsOf(get("exportVSTable&tname=Orders"))[1][2], u"7"_s);

    send("OnClick", {{"name", "Save"}});
    send("VSUndo");
    send("OnClick", {{"name", "Save"}});
    EXPECT_EQ(stored(), u"Pallets:7,Straps:75,Tape:12"_s);
    EXPECT_EQ(server.received().front().texts[u"rows"_s], u"5"_s);
    EXPECT_TRUE(open(kOrders).contains("<selectedObject>Cooling</selectedObject><selectedObject>Tail lift<"));
}

TEST_F(SheetsTest, ABookmarkPutsNothingOverWhatWasStoredSince)
{
    open(kOrders);
    const auto enter = [&](const QByteArray& input, const QByteArrayList& values) {
        send("SetInputObjectValue", {{"name", input}},
             "<values><value>" + values.join("</value><value>") + "</value></values>");
    };
    const auto storeWith = [&](const QByteArray& file = {}) {
        send("OnClick", {{"name", "Save"}},
             file.isEmpty() ? QByteArray()
                            : "<uploadInfos><info fileName=\"" + file +
                                  "\"><absoluteName>Papers</absoluteName></info></uploadInfos>");
        return server
            .query(
                u"SELECT json_array(Depot, Day, Remark, Vehicles, Reserve, Shift, json(Extras), Papers) "
                "FROM dispatch"_s)[0][0]
            .toString();
    };
    const auto bookmark = [&](const QByteArray& action, const QByteArray& name) {
        send("EditBookmark", {{"action", action}, {"name", name}});
    };
    enter("Remark", {"Gate A"});
    enter("Extras", {"Cooling", "Tail lift"});
    storeWith("a.pdf");
    bookmark("add", "Stored");
    enter("Remark", {""});
    storeWith();
    bookmark("save", "(Home)");

    const std::pair<QByteArray, QByteArrayList> later[] = {
        {"Remark", {"Gate B"}}, {"Depot", {"Fenwick"}},  {"Vehicles", {"4"}}, {"Day", {"2026-02-03"}},
        {"Shift", {"Night"}},   {"Extras", {"Cooling"}}, {"Reserve", {"30"}}};
    for (const auto& [input, values] : later)
        enter(input, values);
    const QString last = storeWith("b.pdf");
    EXPECT_EQ(last, u"[\"Fenwick\",\"2026-02-03\",\"Gate B\",4,30,\"Night\",[\"Cooling\"],\"b.pdf\"]"_s);
    for (const QByteArray& name : {"(Home)", "Stored"}) {
        bookmark("goto", name);
        EXPECT_EQ(storeWith(), last) << name.data();
    }
    open(kOrders);
    EXPECT_EQ(storeWith(), last);

    // What was only entered is nowhere else.
    enter("Remark", {"Ring twice"});
    bookmark("add", "Entered");
    open(kOrders);
    bookmark("goto", "Entered");
    EXPECT_EQ(storeWith(), QString(last).replace(u"Gate B"_s, u"Ring twice"_s));
}

// Only a designer knows how to take a box away.
TEST_F(SheetsTest, AHiddenColumnRefreshesTheRowsBehindAnObject)
{
    open("Orrin Vale Foods/Sales/Sales Explorer");
    id = captured(send("ShowDetail", {{"name", "Regions"}, {"value", "Region^VALUE:North"}}),
                  u"<id value=\"([^\"]*)"_s);
    const QByteArray hidden = send("SetColumnVisible", {}, object("info", "<info header=\"Profit\"/>"));
    EXPECT_TRUE(hidden.contains("RefreshWSObjectCommand"));
    EXPECT_FALSE(hidden.contains("RemoveWSObjectCommand"));
}

TEST_F(SheetsTest, WhoSharesAFormNeverStoresIntoTheRowsOfOthers)
{
    open(kOrders);
    const QByteArray anna = id;
    open(kOrders);
    const QByteArray bruno = id;
    const auto as = [&](const QByteArray& who, const QByteArray& event, const Texts& texts,
                        const QByteArray& more = {}) {
        id = who;
        return valueOf(send(event, texts, more), u"message"_s);
    };
    const auto edit = [&](const QByteArray& who, const char* row, const char* column, const char* value) {
        return as(who, "EditFormTable",
                  {{"name", "Orders"}, {"isEdit", "true"}, {"row", row}, {"col", column}, {"val", value}});
    };
    const auto remove = [&](const QByteArray& who, const char* row) {
        as(who, "EditFormTable", {{"name", "Orders"}, {"isDelete", "true"}, {"row", row}, {"rows", row}});
    };
    const auto save = [&](const QByteArray& who) { return as(who, "OnClick", {{"name", "Save"}}); };
    const auto stored = [&] {
        return server
            .query(u"SELECT group_concat(Article || ' ' || Quantity || ' ' || Price) FROM orders"_s)[0][0]
            .toString();
    };
    remove(anna, "2");
    edit(anna, "2", "3", "1.5");
    save(anna);
    edit(bruno, "3", "2", "77");
    save(bruno);
    EXPECT_EQ(stored(), u"Pallets 120 14.5,Cartons, large 77 1.5,Labels 40 12,Straps 75 6.4"_s);

    // Nor into one that has taken the place of a deleted one.
    remove(anna, "4");
    as(anna, "EditFormTable", {{"name", "Orders"}, {"isAdd", "true"}, {"row", "1"}});
    edit(anna, "1", "0", "Tape");
    edit(bruno, "1", "2", "121");
    edit(bruno, "4", "2", "76");
    save(anna);
    EXPECT_EQ(save(bruno), "Nothing is stored, since somebody else has deleted the row &quot;Straps&quot;.");
    remove(bruno, "4");
    EXPECT_EQ(save(bruno), "");
    EXPECT_EQ(stored(), u"Pallets 121 14.5,Cartons, large 77 1.5,Labels 40 12"_s);
    EXPECT_EQ(server.query(u"SELECT Article FROM orders"_s).size(), 4);

    // An embedded table stores at once, and puts only its own edits back.
    const auto set = [&](const QByteArray& who, const QByteArray& row, const QByteArray& value) {
        return as(who, "EditEmbeddedTable", {{"tableName", "Budgets"}, {"data0", value}},
                  object("ref0", "<cellRef row=\"" + row + "\"><![CDATA[Budget]]></cellRef>"));
    };
    const auto budgets = [&] {
        return server.query(u"SELECT group_concat(Supplier || ' ' || Budget) FROM budgets"_s)[0][0]
            .toString();
    };
    set(anna, "1", "10");
    set(anna, "1", "11");
    set(bruno, "2", "20");
    as(anna, "EditEmbeddedTable", {{"tableName", "Budgets"}});
    server.query(u"DELETE FROM budgets WHERE Supplier = 'Holt Timber'"_s);
    EXPECT_NE(set(anna, "0", "7"), "");
    EXPECT_EQ(budgets(), u"Inkline 1000,Packwell 20"_s);
}

TEST_F(SheetsTest, TilesFitTogetherAndFailOnDemand)
{
    open("Company Overview");
    const QByteArray plot = "getAssemblyImage&aid=Trend&requiredSize=1500X400&aname=plot_area&index=0x";
    EXPECT_EQ(QImage::fromData(get(plot + '0')).width(), 1024);
    EXPECT_THAT(QImage::fromData(get(plot + '1')).width(),
                testing::AllOf(testing::Gt(300), testing::Lt(476)));
    // All of it, to be saved as a file.
    EXPECT_EQ(QImage::fromData(get("getAssemblyImage&aid=Trend&requiredSize=700X400")).size(),
              QSize(700, 400));
    server.failTiles();
    EXPECT_TRUE(QImage::fromData(get(plot + '0')).isNull());
    EXPECT_EQ(get("getErrorMessage"), "The picture could not be drawn.");
    EXPECT_EQ(get("getErrorMessage"), "");
    EXPECT_FALSE(QImage::fromData(get(plot + '0')).isNull());
}

TEST_F(SheetsTest, AnAnswerCanBeOvertaken)
{
    open("Company Overview");
    server.overtakeNext();
    // The second question is asked while the first one waits.
    QByteArrayList answers;
    QTimer second;
    second.setSingleShot(true);
    second.callOnTimeout([&] { answers << valueOf(send("Second"), u"message"_s); });
    server.heard = [&](const sample::Event& event) {
        if (event.name() == u"FirstEvent")
            second.start(20);
    };
    const QByteArray first = valueOf(send("First"), u"message"_s);
    EXPECT_EQ(first, "The sample server does not serve FirstEvent.");
    EXPECT_EQ(answers, QByteArrayList{"The sample server does not serve SecondEvent."});
}

TEST_F(SheetsTest, ExportsAreRealFiles)
{
    open("Company Overview");
    const QByteArray workbook = get("exportViewsheet&format=0&current=true&bookmarks=(Home)");
    EXPECT_TRUE(head.contains("filename*=\"utf-8'en-us'Company Overview.xlsx\""));
    // The figures, two charts and the crosstab, twice.
    EXPECT_TRUE(workbook.startsWith("PK") && workbook.contains("sheet8.xml") &&
                !workbook.contains("sheet9.xml"));
    EXPECT_TRUE(get("exportVSTable&format=xls&tname=Summary").startsWith("PK"));
    const QByteArray pdf = get("exportViewsheet&format=2&current=true");
    EXPECT_TRUE(pdf.startsWith("%PDF") && pdf.trimmed().endsWith("%%EOF"));
}

TEST(OwnDashboard, BeginsWithWhatBelongsToTheChosenOne)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/report.sql"_s,
              "CREATE TABLE report (Pupil, Remark);"
              "INSERT INTO report VALUES ('Ann', 'quick'), ('Ben', 'calm'), ('Cleo', 'loud');");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "[variable Who]\nchoices = SELECT Pupil FROM report\ninitial = Ann\n"
              "[input Remark]\ninitial = SELECT Remark FROM report WHERE Pupil = :Who\n"
              "[submit Save]\nrun = UPDATE report SET Remark = :Remark WHERE Pupil = :Who\n");
    const auto remarks = [&] {
        return viewer.server.query(u"SELECT group_concat(Remark) FROM report"_s)[0][0].toString();
    };
    viewer.open("D");
    viewer.send("CollectParametersOver", {},
                "<values><variable name=\"Who\"><values><value>Ben</value></values></variable></values>");
    viewer.send("OnClick", {{"name", "Save"}});
    EXPECT_EQ(remarks(), u"quick,calm,loud"_s);
    const auto saveAtHome = [&](const QByteArray& remark) {
        viewer.send("EditBookmark", {{"action", "goto"}, {"name", "(Home)"}});
        viewer.send("SetInputObjectValue", {{"name", "Remark"}},
                    "<values><value>" + remark + "</value></values>");
        viewer.send("OnClick", {{"name", "Save"}});
    };
    saveAtHome("calm");
    EXPECT_EQ(remarks(), u"quick,calm,loud"_s);

    const auto openBy = [&](const QByteArray& parameters) {
        viewer.open("D", "1024", "160", object("parameters", "<map>" + parameters + "</map>"));
        viewer.send("OnClick", {{"name", "Save"}});
    };
    const QByteArray cleo = "<item><key>Who</key><value>Cleo</value></item>";
    openBy(cleo);
    EXPECT_EQ(remarks(), u"quick,calm,loud"_s);
    openBy("<item><key>Remark</key><value>shy</value></item>" + cleo);
    EXPECT_EQ(remarks(), u"quick,calm,shy"_s);
    saveAtHome("kind");
    EXPECT_EQ(remarks(), u"quick,calm,kind"_s);
    // So does it for somebody whose own bookmark is about the same one.
    viewer.send("EditBookmark", {{"action", "add"}, {"name", "Mine"}});
    viewer.send("EditBookmark", {{"action", "setDefault"}, {"name", "Mine"}});
    openBy(cleo);
    viewer.send("EditBookmark", {{"action", "goto"}, {"name", "(Home)"}});
    viewer.send("OnClick", {{"name", "Save"}});
    EXPECT_EQ(remarks(), u"quick,calm,kind"_s);
}

TEST(OwnDashboard, GoesBackToTheRecordOfABookmarkThoughItWouldBeginWithAnother)
{
    // Without a value to begin with, "(Home)" is about the same record, and has no remark.
    for (const auto& [initial, stored] :
         {std::pair("initial = SELECT Remark FROM report WHERE Pupil = :Who\n", u"Annquick"_s),
          {"", u""_s}}) {
        OwnFolder own;
        Viewer viewer(own.folder.path());
        own.write(
            u"data/report.sql"_s,
            "CREATE TABLE report (Pupil, Remark); INSERT INTO report VALUES ('Ann', NULL), ('Ben', NULL);");
        own.write(u"dashboards/D/dashboard.txt"_s,
                  "[combo Who]\nchoices = SELECT Pupil FROM report\n"
                  "initial = SELECT Pupil FROM report WHERE Remark IS NULL LIMIT 1\n"
                  "[input Remark]\n"_ba +
                      initial +
                      "[submit Save]\nrun = UPDATE report SET Remark = :Remark WHERE Pupil = :Who\n");
        viewer.open("D");
        viewer.send("SetInputObjectValue", {{"name", "Remark"}}, "<values><value>quick</value></values>");
        viewer.send("EditBookmark", {{"action", "add"}, {"name", "Mine"}});
        for (const char* bookmark : {"Mine", "(Home)"}) {
            viewer.send("OnClick", {{"name", "Save"}});
            viewer.send("EditBookmark", {{"action", "goto"}, {"name", bookmark}});
        }
        viewer.send("OnClick", {{"name", "Save"}});
        EXPECT_EQ(viewer.server.query(u"SELECT group_concat(Pupil || Remark) FROM report"_s)[0][0].toString(),
                  stored);
    }
}

TEST(OwnDashboard, StoresTheNumberThatASpinnerShowsByItself)
{
    for (const char* initial :
         {"", "initial = SELECT Seats FROM report\n", "initial = SELECT Seats FROM report WHERE 0\n"}) {
        SCOPED_TRACE(initial);
        OwnFolder own;
        Viewer viewer(own.folder.path());
        own.write(u"data/report.sql"_s, "CREATE TABLE report (Seats); INSERT INTO report VALUES (NULL);");
        own.write(u"dashboards/D/dashboard.txt"_s,
                  "[spinner Seats]\nrange = 2 9 1\n"_ba + initial +
                      "[submit Save]\nrun = UPDATE report SET Seats = :Seats\n");
        EXPECT_TRUE(viewer.open("D").contains(" value=\"2\""));
        viewer.send("SetInputObjectValue", {{"name", "Seats"}}, "<values><value>5</value></values>");
        viewer.send("VSUndo");
        viewer.send("OnClick", {{"name", "Save"}});
        EXPECT_EQ(viewer.server.query(u"SELECT Seats FROM report"_s)[0][0].toString(), u"2"_s);
    }
}

TEST(OwnDashboard, BeginsWithTheLeastNumberAgainUntilOneIsStored)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/report.sql"_s,
              "CREATE TABLE report (Pupil, Seats); INSERT INTO report VALUES ('Ann', 4), ('Ben', NULL);");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "[variable Who]\ninitial = Ann\n"
              "[spinner Seats]\nrange = 2 9 1\ninitial = SELECT Seats FROM report WHERE Pupil = :Who\n"
              "[submit Save]\nrun = UPDATE report SET Seats = :Seats WHERE Pupil = :Who\n");
    viewer.open("D");
    viewer.send("CollectParametersOver", {},
                "<values><variable name=\"Who\"><values><value>Ben</value></values></variable></values>");
    const auto stored = [&] {
        viewer.send("OnClick", {{"name", "Save"}});
        return viewer.server.query(u"SELECT group_concat(Pupil || Seats) FROM report"_s)[0][0].toString();
    };
    EXPECT_EQ(stored(), u"Ann4,Ben2"_s);
    viewer.send("SetInputObjectValue", {{"name", "Seats"}}, "<values><value>5</value></values>");
    EXPECT_EQ(stored(), u"Ann4,Ben5"_s);
    viewer.send("EditBookmark", {{"action", "goto"}, {"name", "(Home)"}});
    EXPECT_EQ(stored(), u"Ann4,Ben5"_s);
}

TEST(OwnDashboard, StoresItsOwnInputsWhereAnotherOneShowsIt)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/report.sql"_s,
              "CREATE TABLE report (Pupil, Remark, Mark INTEGER);"
              "INSERT INTO report VALUES ('Ann', 'quick', 1), ('Ben', 'calm', 2);");
    const auto dashboardOf = [](const QByteArray& pupil) {
        return "[input Remark]\ninitial = SELECT Remark FROM report WHERE Pupil = '" + pupil +
               "'\n[submit Save]\nsaves = Marks\nrun = UPDATE report SET Remark = :Remark WHERE Pupil = '" +
               pupil + "'\n[form Marks]\nfrom = report\ncolumn = Mark | | integer | integer 1 6\n";
    };
    own.write(u"dashboards/Ben/dashboard.txt"_s, dashboardOf("Ben"));
    own.write(u"dashboards/Ann/dashboard.txt"_s, dashboardOf("Ann") + "[sheet Below]\npath = Ben\n");
    viewer.open("Ann");
    const auto enter = [&](const QByteArray& input, const QByteArray& text) {
        viewer.send("SetInputObjectValue", {{"name", input}}, "<values><value>" + text + "</value></values>");
    };
    const auto saved = [&](const QByteArray& button) {
        EXPECT_EQ(valueOf(viewer.send("OnClick", {{"name", button}}), u"message"_s), "");
        return viewer.server.query(u"SELECT group_concat(Remark || Mark) FROM report"_s)[0][0].toString();
    };
    EXPECT_EQ(saved("Save"), u"quick1,calm2"_s);
    enter("Below.Remark", "loud");
    viewer.send("EditFormTable",
                {{"name", "Below.Marks"}, {"isEdit", "true"}, {"row", "2"}, {"col", "0"}, {"val", "5"}});
    EXPECT_EQ(saved("Below.Save"), u"quick1,loud5"_s);
    enter("Below.Remark", "");
    EXPECT_EQ(saved("Save"), u"quick1,loud5"_s);
    EXPECT_EQ(saved("Below.Save"), u"quick1"_s);
}

TEST(OwnDashboard, LosesNoRowsOfAFormWithoutAQuestion)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/loads.sql"_s,
              "CREATE TABLE loads (Day TEXT, Place TEXT, Weight INTEGER);"
              "INSERT INTO loads VALUES ('2024-03-01', 'A', 1), ('2024-03-02', 'A', 2), "
              "('2024-03-02', 'B', 3);");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "from = loads\n[calendar Days]\ncolumn = Day\n"
              "[input Place]\ninitial = A\nwaits = yes\n"
              "[form Loads]\nwhere = Place = :Place\ncolumn = Weight | | integer | integer 1 99\n"
              "[submit Save]\nsaves = Loads\n[submit Other]\n");
    viewer.open("D");
    const auto edit = [&](const QByteArray& weight) {
        viewer.send("EditFormTable",
                    {{"name", "Loads"}, {"isEdit", "true"}, {"row", "1"}, {"col", "0"}, {"val", weight}});
    };
    const auto click = [&](const QByteArray& button, const QByteArray& place) {
        return valueOf(viewer.send("OnClick", {{"name", button}},
                                   "<events><event class=\"SetInputObjectValueEvent\"><pairEntry><key>name"
                                   "</key><value string=\"true\">Place</value></pairEntry><values><value>" +
                                       place + "</value></values></event></events>"),
                       u"message"_s);
    };
    const auto stored = [&] {
        return viewer.server.query(u"SELECT group_concat(Weight) FROM loads"_s)[0][0].toString();
    };
    edit("7");
    EXPECT_EQ(click("Other", "B"), "Save the changes in &quot;Loads&quot; first.");
    EXPECT_EQ(valueOf(viewer.send("CheckFormData", {{"aname", "Place"}}), u"changed"_s), "dataNoChanged");
    EXPECT_EQ(click("Save", "B"), "");
    EXPECT_EQ(stored(), u"7,2,3"_s);

    // This one has asked.
    edit("8");
    EXPECT_EQ(valueOf(viewer.send("CheckFormData", {{"aname", "Days"}}), u"changed"_s), "dataChanged");
    viewer.send("ApplyVSAssemblyInfo", {},
                object("info",
                       "<assemblyInfo><absoluteName>Days</absoluteName><dates><date>d2024-2-1</date>"
                       "</dates></assemblyInfo>"));
    click("Save", "B");
    EXPECT_EQ(stored(), u"7,2,3"_s);
}

TEST(OwnDashboard, FollowsOnlyWhatIsMarkedNow)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/things.sql"_s,
              "CREATE TABLE things (Name TEXT); INSERT INTO things VALUES ('a'), ('a'), ('b');");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "from = things\n[table Names]\ncolumn = Name\nmeasure = Number | COUNT(*)\nflyover = Rows\n"
              "[text Rows]\nvalue = Rows | COUNT(*) | integer\n[input Word]\n");
    viewer.open("D");
    const auto rowsAfter = [&](const QByteArray& event, const Texts& texts = {}) {
        return textOf(viewer.send(event, texts), u"Rows"_s);
    };
    const auto mark = [&](const QByteArray& cells) {
        return rowsAfter("GetTipView", {{"objName", "Names"}, {"conds", cells}});
    };
    const auto type = [&] {
        viewer.send("SetInputObjectValue", {{"name", "Word"}}, "<values><value>x</value></values>");
    };
    EXPECT_EQ(mark("0X0"), "2");
    type();
    viewer.send("EditBookmark", {{"action", "add"}, {"name", "Mine"}, {"type", "0"}});
    EXPECT_EQ(rowsAfter("VSUndo"), "2");
    EXPECT_EQ(mark("1X0"), "1");
    EXPECT_EQ(rowsAfter("VSRedo"), "1");
    EXPECT_EQ(mark(""), "3");
    EXPECT_EQ(rowsAfter("VSUndo"), "3");
    EXPECT_EQ(rowsAfter("EditBookmark", {{"action", "goto"}, {"name", "Mine"}, {"owner", "admin"}}), "3");
}

TEST(OwnDashboard, KeepsTheColumnsOfATableWhereTheyWerePulled)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/things.sql"_s,
              "CREATE TABLE things (Name TEXT, Size INTEGER); INSERT INTO things VALUES ('a', 1), ('b', 2);");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "from = things\n[table Sizes]\ncolumn = Name\nmeasure = Sum | SUM(Size) | integer\n"
              "sort = Sum | descending\nflyover = Rows\n[text Rows]\nvalue = Rows | COUNT(*) | integer\n"
              "[form Things]\ncolumn = Name | | text | text\ncolumn = Size\n");
    viewer.open("D");
    const auto pull = [&](const QByteArray& table, const QByteArrayList& columns) {
        QByteArray refs;
        for (const QByteArray& column : columns)
            refs += "<dataRef><dataRef attribute=\"" + column + "\"/></dataRef>";
        return valueOf(viewer.send("ApplyVSAssemblyInfo", {},
                                   object("info", "<assemblyInfo><absoluteName>" + table +
                                                      "</absoluteName><ColumnSelection>" + refs +
                                                      "</ColumnSelection></assemblyInfo>")),
                       u"message"_s);
    };
    const auto shown = [&] { return sample::cellsOf(viewer.get("exportVSTable&tname=Sizes")).first(2); };
    viewer.send("AddAnnotation",
                {{"baseAssembly", "Sizes"}, {"content", "Hello"}, {"row", "1"}, {"col", "1"}});
    EXPECT_EQ(pull("Sizes", {"Sum", "Name"}), "");
    EXPECT_TRUE(viewer.send("VSRefresh", {{"userRefresh", "true"}}).contains(" row=\"1\" col=\"0\""));
    EXPECT_EQ(shown(), (QList<QStringList>{{u"Sum"_s, u"Name"_s}, {u"2"_s, u"b"_s}}));
    EXPECT_EQ(textOf(viewer.send("GetTipView", {{"objName", "Sizes"}, {"conds", "0X0"}}), u"Rows"_s), "1");
    viewer.send("EditBookmark", {{"action", "save"}, {"name", "(Home)"}});
    viewer.open("D");
    EXPECT_EQ(shown().front().front(), u"Sum"_s);
    EXPECT_EQ(pull("Things", {"Size", "Name"}), "The columns of Things stay where they are.");
}

TEST(OwnDashboard, OpensThoughItsFieldsWereRenamed)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/things.sql"_s,
              "CREATE TABLE things (Name TEXT); INSERT INTO things VALUES ('a'), ('b');");
    const auto openWith = [&](const QByteArray& field, const QByteArray& more = {}) {
        own.write(u"dashboards/D/dashboard.txt"_s,
                  "from = things\n[list Names]\ncolumn = " + field +
                      "\n[text Rows]\nvalue = Rows | COUNT(*) | integer\n"
                      "[table Cells]\ntip = Tip\ncolumn = " +
                      field + "\n[text Tip]\nhidden = yes\nvalue = Rows | COUNT(*)\n");
        return textOf(viewer.open("D", "1024", "160", more), u"Rows"_s);
    };
    openWith("Name");
    viewer.send("ApplySelectionList", {{"objectId", "Names"}}, selection({"a"}));
    viewer.send("GetTipView", {{"objName", "Cells"}, {"conds", "0X0"}, {"tipX", "50"}});
    viewer.send("EditBookmark", {{"action", "save"}, {"name", "(Home)"}});
    EXPECT_EQ(openWith("Name"), "1");
    EXPECT_EQ(openWith("First name | Name"), "2");
    // A link's field may be called like a text.
    EXPECT_EQ(
        openWith("Name", object("parameters", "<map><item><key>Rows</key><value>7</value></item></map>")),
        "1");
}

TEST(OwnDashboard, FindsAValueWithAWindowsLineBreak)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/things.sql"_s,
              "CREATE TABLE things (Name TEXT);\r\nINSERT INTO things VALUES ('a\r\nb'), ('c');");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "from = things\n[list Names]\ncolumn = Name\n[text Rows]\nvalue = Rows | COUNT(*) | integer\n");
    viewer.open("D");
    EXPECT_EQ(
        textOf(viewer.send("ApplySelectionList", {{"objectId", "Names"}}, selection({"a\nb"})), u"Rows"_s),
        "1");
}

TEST(OwnDashboard, PlacesThePartsOfATipInsideIt)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"dashboards/D/dashboard.txt"_s,
              "[text Asker]\ntext = ?\npop = Panel\nsize = 3 40\n"
              "[group Panel]\nhidden = yes\nat = 92 40 200 100\n"
              "[input Name]\nin = Panel\nat = 22 10 100 30\n");
    viewer.open("D");
    const QByteArray tip =
        viewer.send("GetTipView", {{"objName", "Asker"}, {"tipX", "50"}, {"tipY", "60"}, {"h", "700"}});
    // The client adds the two.
    const auto placeOf = [&](const QString& name) {
        const QByteArray attributes =
            captured(tip, u"<assemblyInfo([^>]*)>(?:(?!<assemblyInfo).)*<name>%1</name>"_s.arg(name));
        const auto number = [&](const QString& key) {
            return captured(attributes, u" %1=\"(-?\\d+)\""_s.arg(key)).toInt();
        };
        return std::pair(number(u"pixelX"_s) + number(u"pixelOffX"_s),
                         number(u"pixelY"_s) + number(u"pixelOffY"_s));
    };
    EXPECT_EQ(placeOf(u"Panel"_s), std::pair(50, 60));
    EXPECT_EQ(placeOf(u"Name"_s), std::pair(22, 10));
}

TEST(OwnDashboard, CountsInAPopUpWhatItsFilterLeaves)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/things.sql"_s,
              "CREATE TABLE things (Name TEXT); INSERT INTO things VALUES ('a'), ('a'), ('b');");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "from = things\n[text Asker]\ntext = ?\npop = Panel\n[group Panel]\nhidden = yes\n"
              "at = 50 60 300 300\n[list Names]\nin = Panel\ncolumn = Name\n"
              "[text Rows]\nin = Panel\nat = 20 230 80 30\nvalue = Rows | COUNT(*) | integer\n"
              "[text Tip]\nhidden = yes\nvalue = Rows | COUNT(*) | integer\n");
    viewer.open("D");
    viewer.send("GetTipView", {{"objName", "Asker"}, {"tipX", "50"}, {"tipY", "60"}});
    const QByteArray answer = viewer.send("ApplySelectionList", {{"objectId", "Names"}}, selection({"a"}));
    EXPECT_EQ(textOf(answer, u"Rows"_s), "2");
    EXPECT_EQ(captured(answer, u" pixelX=\"(\\d+)\"[^>]*>(?:(?!<assemblyInfo).)*<name>Rows<"_s), "20");
    EXPECT_EQ(textOf(answer, u"Tip"_s), "");
}

TEST(OwnDashboard, ShowsInAListTheFiguresOfItsCondition)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/things.sql"_s,
              "CREATE TABLE things (Name TEXT, Year INTEGER, Size INTEGER);"
              "INSERT INTO things VALUES ('a', 1, 10), ('a', 2, 5), ('b', 2, 7);");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "from = things\nwhere = Year = 2\n"
              "[list Names]\ncolumn = Name\nmeasure = Size | SUM(Size) | integer\n");
    const QByteArray answer = viewer.open("D");
    EXPECT_EQ(captured(answer, u"<value2>a</value2><mlabel>([^<]*)"_s), "5");
}

TEST(OwnDashboard, HasRoomForTheLabelsOfButtonsOnEachScreen)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"dashboards/D/dashboard.txt"_s,
              "[radios Mark]\nchoices = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10\nsize = 6 84\n");
    for (const auto& [screen, height] : Texts{{"360", "120"}, {"1200", "84"}})
        EXPECT_EQ(captured(viewer.open("D", screen),
                           u" pixelHeight=\"(\\d+)\"[^>]*>(?:(?!<assemblyInfo).)*<name>MarkCard<"_s),
                  height);
}

TEST(OwnDashboard, MakesRoomForButtonsThatFollowFromAValue)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/marks.sql"_s,
              "CREATE TABLE marks (Mark INTEGER); WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 "
              "FROM n WHERE i < 99) INSERT INTO marks SELECT i FROM n;");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "[input Most]\ninitial = 2\nsize = 12 40\n[group Marks]\nsize = 12 84\n"
              "[radios Mark]\nin = Marks\nsize = 12 84\n"
              "choices = SELECT Mark FROM marks WHERE Mark <= 0 + :Most\n"
              "[text Below]\nsize = 12 40\n");
    const auto topIn = [](const QByteArray& answer) {
        return captured(answer, u" layoutY=\"(\\d+)\"[^>]*>(?:(?!<assemblyInfo).)*<name>Below<"_s).toInt();
    };
    const QByteArray few = viewer.open("D", "360");
    const int top =
        topIn(viewer.send("SetInputObjectValue", {{"name", "Most"}}, "<values><value>99</value></values>"));
    EXPECT_GT(top, topIn(few) + 400);
    // The client shows nothing below the last row of the grid.
    EXPECT_GT(captured(few, u" rowCount=\"(\\d+)"_s).toInt() * sample::kRowHeight, top);
    const QByteArray most = "<map><item><key>Most</key><value>99</value></item></map>";
    EXPECT_EQ(topIn(viewer.open("D", "360", "160", object("parameters", most))), top);
}

TEST(OwnDashboard, KeepsTheButtonsOfAPopUpApartWhenTheyFollowFromAValue)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/marks.sql"_s,
              "CREATE TABLE marks (Mark INTEGER); WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 "
              "FROM n WHERE i < 99) INSERT INTO marks SELECT i FROM n;");
    own.write(u"dashboards/D/dashboard.txt"_s,
              "[text Asker]\ntext = ?\npop = Panel\n[group Panel]\nhidden = yes\nsize = 12 200\n"
              "[input Most]\nin = Panel\ninitial = 2\nsize = 12 40\n"
              "[radios Mark]\nin = Panel\nsize = 12 84\n"
              "choices = SELECT Mark FROM marks WHERE Mark <= 0 + :Most\n"
              "[submit Send]\nin = Panel\nsize = 12 40\n");
    viewer.open("D", "360");
    const auto popUp = [&] {
        return viewer.send("GetTipView", {{"objName", "Asker"}, {"tipX", "50"}, {"tipY", "60"}});
    };
    const auto numberIn = [](const QByteArray& answer, const QString& key, const QString& name) {
        return captured(answer, u" %1=\"(\\d+)\"[^>]*>(?:(?!<assemblyInfo).)*<name>%2<"_s.arg(key, name))
            .toInt();
    };
    const auto heightIn = [&](const QByteArray& answer) {
        return numberIn(answer, u"pixelHeight"_s, u"Mark"_s);
    };
    EXPECT_EQ(heightIn(popUp()), 84);
    // The client moves nothing there while it is open, and asks for all when an input is let go.
    EXPECT_EQ(heightIn(viewer.send("SetInputObjectValue", {{"name", "Most"}},
                                   "<values><value>99</value></values>")),
              84);
    EXPECT_EQ(heightIn(viewer.send("VSRefresh", {{"userRefresh", "true"}})), 84);
    const QByteArray again = popUp();
    EXPECT_GT(heightIn(again), 400);
    EXPECT_GT(numberIn(again, u"pixelY"_s, u"Send"_s), heightIn(again));
}

TEST(OwnDashboard, PrintsTheHeadsOfATableOnEachPage)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/things.sql"_s,
              "CREATE TABLE things (Name TEXT, Count INTEGER);"
              "WITH RECURSIVE n(i) AS (SELECT 1000 UNION ALL SELECT i + 1 FROM n WHERE i < 1120)"
              "INSERT INTO things SELECT 'x' || i, i FROM n;");
    own.write(u"dashboards/D/dashboard.txt"_s, "[table A]\nfrom = things\ncolumn = Name\ncolumn = Count\n");
    viewer.open("D");
    const QByteArrayList pages = textsIn(viewer.get("exportViewsheet&format=2&current=true"));
    ASSERT_EQ(pages.size(), 3);
    // Each character has four digits.
    const QByteArray heads = pages[1].left(4 * QByteArray("NameCount").size());
    EXPECT_TRUE(pages[2].startsWith(heads) && pages[0].contains(heads));
}

TEST(ValuesTest, EachMeansTheSameRowsWhereverItIsChosen)
{
    const QByteArrayList columns = {"Number", "Third", "Id", "Name", "Day", "Time"};
    const QList<QByteArrayList> rows = {
        {"", "", "12345678901234567", "", "2024-02-29", "2024-02-29 13:45"},
        {"0", "0", "12345678901234568", "O'Neil", "", "23:59:30"},
        {"3.3", "1.0999999999999999", "12345678901234567", "5\" | ^ & <b>", "2024-03-31", ""},
        {"29.0", "9.666666666666666", "", "O'Neil", "2024-02-29", "2024-03-31 23:59"},
        {"3.3", "1.0999999999999999", "7", "", "", "23:59:30"}};
    QByteArray file;
    for (const QByteArrayList& row : QList<QByteArrayList>{columns} + rows) {
        for (const QByteArray& cell : row)
            file += '"' + QByteArray(cell).replace('"', "\"\"") + "\",";
        file += '\n';
    }

    OwnFolder own;
    Viewer viewer(own.folder.path());
    viewer.logIn();
    viewer.id = captured(viewer.send("NewWorksheet"), u"<id value=\"([^\"]*)"_s);
    viewer.send("NewEmbeddedTable", {{"uploadFile", "true"}});
    const QByteArray worksheet = viewer.id;
    const auto import = [&](const QByteArray& content) {
        viewer.id = worksheet;
        viewer.request("POST", "viewsheetweb&operation=uploadData&vid=" + worksheet, content);
        viewer.send("ImportCSVOver", {{"tableName", "Data"}},
                    object("CSVInfo", "<a firstRowAsHeader=\"true\"/>"));
        viewer.send("SaveWorksheet", {{"name", "Values"}},
                    object("parent", "<assetEntry><path>/</path></assetEntry>"));
        viewer.id.clear();
    };
    import(file);
    viewer.send("NewViewsheet", {},
                object("entry", "<assetEntry type=\"2\"><path>Values</path></assetEntry>"));
    const QVariant table =
        viewer.server.query(u"SELECT name FROM pragma_table_list WHERE name LIKE 'copy%'"_s)[0][0];
    QByteArray dashboard =
        "from = " + table.toByteArray() + "\n[text Rows]\nvalue = Rows | COUNT(*) | integer\n";
    for (const QByteArray& column : columns) {
        const QByteArray field = column == "Third"    ? "Third | Number / 3.0"
                                 : column == "Number" ? "Number | Number | number"
                                                      : column;
        dashboard += "[range " + column + "Range]\ncolumn = " + field + "\n[list " + column +
                     "s]\ncolumn = " + field + "\n[chart By" + column + "]\nx = " + field +
                     "\nmeasure = Rows | COUNT(*)\n";
    }
    own.write(u"dashboards/Values/dashboard.txt"_s, dashboard);
    ASSERT_EQ(textOf(viewer.open("Values"), u"Rows"_s), "5");

    EXPECT_EQ(
        textOf(viewer.send("ApplySelectionList", {{"objectId", "NumberRange"}}, selection({"0", "3.3"})),
               u"Rows"_s),
        "3");
    viewer.send("ApplySelectionList", {{"objectId", "NumberRange"}}, selection({}));

    const auto rowsBehind = [&](const QByteArray& chart, const QByteArray& bars) {
        const QByteArray sheet = viewer.id;
        viewer.id = captured(viewer.send("ShowDetail", {{"name", chart}, {"value", bars}}),
                             u"<id value=\"([^\"]*)"_s);
        const QByteArray count = valueOf(viewer.send("LoadTableDataCount"), u"count"_s);
        viewer.id = sheet;
        return count.toInt();
    };
    for (qsizetype column = 0; column < columns.size(); ++column) {
        QMap<QByteArray, int> counts;
        for (const QByteArrayList& row : rows)
            ++counts[row[column] == "29.0" ? "29" : row[column]];
        const QByteArray list = columns[column] + 's', chart = "By" + columns[column];
        for (const auto& [value, count] : counts.asKeyValueRange()) {
            SCOPED_TRACE((columns[column] + ": " + value).toStdString());
            const QByteArray sent = QString::fromUtf8(value).toHtmlEscaped().toUtf8();
            const QByteArray bar = columns[column] + "^VALUE:" + sent;
            const auto rowsAfter = [&](const QByteArray& event, const Texts& texts,
                                       const QByteArray& more = {}) {
                return textOf(viewer.send(event, texts, more), u"Rows"_s).toInt();
            };
            EXPECT_EQ(rowsAfter("ApplySelectionList", {{"objectId", list}}, selection({sent})), count);
            EXPECT_EQ(sample::cellsOf(viewer.get("exportViewsheet&format=0&current=true"))[1][0].toInt(),
                      count);
            viewer.send("ApplySelectionList", {{"objectId", list}}, selection({}));
            EXPECT_EQ(rowsAfter("Brush", {{"name", chart}, {"selected", bar}}), count);
            viewer.send("Brush", {{"name", chart}});
            EXPECT_EQ(rowsBehind(chart, bar), count);
            viewer.send("Zoom", {{"name", chart}, {"selected", bar}, {"exclude", "true"}});
            EXPECT_EQ(rowsBehind(chart, {}), rows.size() - count);
            viewer.send("Zoom", {{"name", chart}});
        }
    }

    // A dashboard shows the rows that its worksheet has now.
    import(file + QByteArray("1,,,,\n").repeated(1'200));
    EXPECT_EQ(textOf(viewer.open("Values"), u"Rows"_s), "1,205");
    import(file);
    EXPECT_EQ(textOf(viewer.open("Values"), u"Rows"_s), "5");
    // That goes for a text among the numbers, too.
    import(file + "n/a,,,,\n");
    const QByteArray answer = viewer.open("Values");
    EXPECT_EQ(textOf(answer, u"Rows"_s), "6");
    EXPECT_TRUE(answer.contains("n[2f]a"));
    // Among texts, a number is written as it was before.
    import("Number,Name\n1e309,O'Neil\n2,7\n");
    import("Number,Name\n2,29.0\n2,30\n");
    viewer.open("Values");
    EXPECT_EQ(
        textOf(viewer.send("ApplySelectionList", {{"objectId", "Names"}}, selection({"29"})), u"Rows"_s),
        "1");
}

TEST(BadDashboardTest, IsNamedAndStopsNothing)
{
    OwnFolder own;
    Viewer viewer(own.folder.path());
    own.write(u"data/things.sql"_s,
              "CREATE TABLE things (Name TEXT); INSERT INTO things VALUES ('a'), ('b');");
    const Texts cases = {
        {"[text A]\nnonsense", "This line is no &quot;key = value&quot;: nonsense"},
        {"[blimp A]", "A is of the kind &quot;blimp&quot;, which there isn't."},
        {"[text A]\n[text A]", "Two objects are called A."},
        {"[text A]\nin = A", "A needs A, which does not stand before it."},
        {"[text A]\nsize = wide", "The line &quot;size&quot; of A must hold numbers."},
        {"[list A]", "A needs a line &quot;column&quot;."},
        {"[table A]\nfrom = things\ncolumn = Nome", "A query is wrong: no such column"},
        {"[table A]\nfrom = none\ncolumn = Name", "A query is wrong: no such table: none."},
        {"[sheet A]\npath = D", "The dashboard D is embedded too deeply."},
        {"[table A]\nfrom = things\ncolumn = Name", ""},
    };
    for (const auto& [file, text] : cases) {
        own.write(u"dashboards/D/dashboard.txt"_s, file);
        const QByteArray answer = viewer.open("D");
        // Newer versions of the database say more.
        EXPECT_EQ(valueOf(answer, u"message"_s).left(text.size()), text);
        EXPECT_EQ(answer.contains("InitGridCommand"), text.isEmpty());
    }
}
