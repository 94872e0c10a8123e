#include "tests/sample/Caller.h"

#include <QElapsedTimer>
#include <QtEndian>

using namespace Qt::StringLiterals;
using namespace test;

namespace {

const QByteArray kHead = "<?xml version=\"1.0\" encoding=\"utf-8\"?><xmlMessage><head><__successful__>";
const QByteArray kTrue = kHead + "true</__successful__></head>";
const QByteArray kFalse = kHead + "false</__successful__></head>";
const QByteArray kTimedOut = kFalse + "<body>session_time_out</body></xmlMessage>";

QByteArray listEvent(const QByteArray& path)
{
    return eventMessage(
        "quorvane.analytic.composition.event.mobile.GetPortalListEvent",
        "<pairEntry><key>entry</key><value string=\"false\" class=\"quorvane.vrel.DefaultFolderEntry\">"
        "<entry class=\"quorvane.vrel.DefaultFolderEntry\" type=\"1\"><path>" +
            path + "</path></entry></value></pairEntry>");
}

class SampleServerTest : public testing::Test, protected OwnFolder, protected Caller
{
protected:
    SampleServerTest() : Caller(folder.path()) {}

    void SetUp() override
    {
        write(u"dashboards/Overview/dashboard.txt"_s, "description = All & everything\n");
        write(u"dashboards/Sales/Q1+Q2/dashboard.txt"_s, "label = First half\nquestion = Really?\n");
        write(u"dashboards/My Reports/Mine/dashboard.txt"_s, "listed = no\n");
        write(u"texts/English.txt"_s, "# A remark\n_LogIn = Log In\na.b = Can''t\n");
        write(u"texts/Suomi.txt"_s, "_LogIn = Kirjaudu\n");
        write(u"users.txt"_s, "anna = abc\n");
        write(u"server.txt"_s, "theme = t\nserverVersion = 12.1\npasswordTable = 01 02\n");
        write(u"faces.txt"_s, "300 = SansSerif;Serif\n");
    }
};

}  // namespace

TEST_F(SampleServerTest, TellsWhetherItWantsALoginAndWhoComesIn)
{
    EXPECT_TRUE(ask("checkSecurity&fromMobile=true&fromMobile=true").contains("<value>false</value>"));
    server.askForLogin(true);
    EXPECT_EQ(ask("checkSecurity&fromMobile=true&fromMobile=true"),
              kTrue +
                  "<body><map classname=\"quorvane.util.ItemMap\"><item><key>hasSecurity</key><value>true"
                  "</value></item></map></body></xmlMessage>");

    const QByteArray login = message("login", {});
    // "abc" and "abd", each byte mixed with 01 02 01.
    EXPECT_TRUE(ask("mobile&userid=anna&password=%5Cpwd606065&fromMobile=true", login).startsWith(kFalse));
    EXPECT_TRUE(ask("mobile&fromMobile=true", login).startsWith(kFalse));
    const QByteArray reply = ask("mobile&userid=anna&password=%5Cpwd606062&fromMobile=true", login);
    EXPECT_TRUE(reply.startsWith(kTrue));
    for (const char* item :
         {"principal</key><value>anna<", "theme</key><value>t<", "serverVersion</key><value>12.1<"})
        EXPECT_TRUE(reply.contains(item)) << item;
}

TEST_F(SampleServerTest, SpeaksTheLanguageOfTheSession)
{
    // "_LogIn", "a.b" and "OK".
    const QByteArray keys =
        message("getCatalog",
                "<list classname=\"quorvane.util.ItemList\"><item>[5f][4c][6f][67][49][6e]</item>"
                "<item>[61][2e][62]</item><item>[4f][4b]</item></list>");
    EXPECT_EQ(ask("flash&action=initMobile&fromMobile=true", keys),
              kTrue +
                  "<body><map classname=\"quorvane.util.ItemMap\">"
                  "<item><key>_LogIn</key><value>Log In</value></item>"
                  "<item><key>a.b</key><value>Can''t</value></item></map></body></xmlMessage>");

    EXPECT_TRUE(ask("mobile&action=initMobile", message("loadLocaleList", {}))
                    .contains("<key>locales.list</key><value>My Locale,English,Suomi</value>"));
    EXPECT_TRUE(ask("mobile&action=initMobile&refresh_locale=Suomi", message("refreshCatalog", {}))
                    .contains("<key>_LogIn</key><value>Kirjaudu</value>"));
    logIn("&locales_list=Suomi");
    const QByteArray finnish = ask("flash", keys);
    EXPECT_TRUE(finnish.contains("<value>Kirjaudu</value>"));
    EXPECT_TRUE(finnish.contains("<value>Can''t</value>"));
}

TEST_F(SampleServerTest, ListsTheFoldersOfTheRepository)
{
    logIn();
    const QByteArray root = ask("asset&fromMobile=true", listEvent("/"));
    EXPECT_TRUE(root.startsWith(kTrue +
                                "<body><assetContainer class=\"quorvane.report.composition.AssetCommand\">"
                                "<commands><assetContainer class=\"quorvane.analytic.composition.command."
                                "mobile.GetPortalListCommand\">"));
    const QByteArray folder =
        "<entry class=\"quorvane.vrel.RepletFolderEntry\" type=\"1\" fileFolder=\"false\"><path>";
    const QByteArray dashboard =
        "<entry class=\"quorvane.vrel.ViewsheetEntry\" type=\"64\" snapshot=\"false\" ";
    EXPECT_TRUE(root.contains("<list classname=\"quorvane.util.ItemList\">" + folder +
                              "My Reports</path><owner>admin</owner></entry>" + folder +
                              "Sales</path></entry>" + dashboard +
                              "onReport=\"true\" dashboard=\"true\" identifier=\"1^128^__NULL__^Overview\">"
                              "<path>Overview</path><desc>All [26] everything</desc></entry></list>"))
        << root.data();
    EXPECT_TRUE(ask("asset", listEvent("Sales"))
                    .contains("identifier=\"1^128^__NULL__^Sales[2f]Q1[2b]Q2\"><path>Sales[2f]Q1[2b]Q2</path>"
                              "<label>First half</label></entry></list>"));
    EXPECT_TRUE(ask("asset", listEvent("My Reports"))
                    .contains("onReport=\"false\" dashboard=\"true\" identifier=\"4^128^admin^Mine\">"));
    // Nothing outside of the tree.
    EXPECT_TRUE(ask("asset", listEvent("Sales[2f]..[2f].."))
                    .contains("<list classname=\"quorvane.util.ItemList\"/>"));
}

TEST_F(SampleServerTest, AnswersInBinaryWhereTheClientExpectsIt)
{
    const QByteArray faces = eventMessage("quorvane.analytic.composition.event.LoadFaceIDsEvent");
    EXPECT_EQ(ask("asset", faces), QByteArray("\0\0\x10session_time_out", 19));
    logIn();
    const QByteArray document =
        "<assetContainer class=\"quorvane.report.composition.AssetCommand\"><commands><assetContainer "
        "class=\"quorvane.analytic.composition.command.LoadFaceIDsCommand\"><pairEntry><key>300</key>"
        "<value string=\"true\" "
        "class=\"java.lang.String\">SansSerif;Serif</value></pairEntry></assetContainer>"
        "</commands></assetContainer>";
    QByteArray expected("\1\0\0\0\0\0\0\0\0\0\0\0\1\0\0", 15);
    qToBigEndian(quint16(document.size()), expected.data() + 13);
    EXPECT_EQ(ask("asset", faces), expected + document);
}

TEST_F(SampleServerTest, AsksAQuestionAndTakesTheConfirmedEvent)
{
    logIn();
    const QByteArray entry =
        "<pairEntry><key>entry</key><value string=\"false\" class=\"quorvane.uql.asset.AssetEntry\">"
        "<assetEntry class=\"quorvane.uql.asset.AssetEntry\" scope=\"1\" type=\"128\">"
        "<path>Sales/Q1+Q2</path><properties/></assetEntry></value></pairEntry>";
    const QByteArray open = "quorvane.analytic.composition.event.OpenViewsheetEvent";
    const QByteArray question = ask("asset", eventMessage(open, entry));
    EXPECT_TRUE(question.contains(">Really?<"));
    EXPECT_TRUE(
        question.contains("<key>level</key><value string=\"true\" class=\"java.lang.String\">6</value>"));
    EXPECT_TRUE(question.contains("<events><assetContainer class=\"" + open + "\">" + entry +
                                  "</assetContainer></events>"));

    const QByteArray confirmed =
        ask("asset", eventMessage(open, entry + "<pairEntry><key>confirmed</key><value string=\"true\" "
                                                "class=\"java.lang.String\">true</value></pairEntry>"));
    EXPECT_FALSE(confirmed.contains("Really?"));
    EXPECT_TRUE(confirmed.contains("<key>sheetnotfound</key>"));
}

TEST_F(SampleServerTest, KeepsASessionByItsCookieUntilItIsEnded)
{
    const QByteArray heartbeat = eventMessage("quorvane.analytic.composition.event.TouchAssetEvent");
    const QByteArray nothingToDo = kTrue +
                                   "<body><assetContainer class=\"quorvane.report.composition.AssetCommand\">"
                                   "<commands/></assetContainer></body></xmlMessage>";
    const auto beat = [&] { return ask("asset&TouchAssetEvent=true&fromMobile=true", heartbeat); };
    EXPECT_EQ(beat(), kTimedOut);
    logIn();
    EXPECT_EQ(beat(), nothingToDo);
    server.endSessions();
    EXPECT_EQ(beat(), kTimedOut);
    logIn();
    EXPECT_EQ(beat(), nothingToDo);
    EXPECT_TRUE(ask("Logout").startsWith(kTrue));
    EXPECT_EQ(beat(), kTimedOut);
}

TEST_F(SampleServerTest, MakesTroubleWhenToldTo)
{
    server.dropNext(2);
    EXPECT_EQ(ask("checkSecurity"), "");
    EXPECT_EQ(ask("checkSecurity"), "");
    server.cutNext();
    EXPECT_EQ(ask("checkSecurity"), "");
    EXPECT_TRUE(head.startsWith("HTTP/1.1 200"));

    server.setDelay(50);
    QElapsedTimer elapsed;
    elapsed.start();
    EXPECT_TRUE(ask("checkSecurity").startsWith(kTrue));
    EXPECT_GE(elapsed.elapsed(), 49);
}

TEST_F(SampleServerTest, AFailureEndsOneAnswerOnly)
{
    logIn();
    const auto answer = [&] { return ask("asset", eventMessage("quorvane.OpenViewsheetEvent")); };
    server.heard = [](const sample::Event&) { throw std::bad_alloc(); };
    EXPECT_TRUE(answer().contains("The sample server can't answer this."));
    server.heard = [](const sample::Event&) {};
    EXPECT_TRUE(answer().contains("There is no dashboard"));
}

TEST_F(SampleServerTest, PrintsWhatClientsSendToItsLog)
{
    QStringList lines;
    server.log = [&](const QString& line) { lines.push_back(line); };
    ask("adhoc&fromMobile=true", message("debug", "<msg>%5B3%5Da%20%C3%BC</msg>"));
    EXPECT_EQ(lines.back(), u"[3]a ü"_s);
    // It would set the title of a terminal.
    ask("adhoc&fromMobile=true", message("debug", "<msg>%1B%5D0;x%07%C2%9B1m%0Ab</msg>"));
    EXPECT_EQ(lines.back(), u"\\x1b]0;x\\x07\\x9b1m\n    b"_s);
}

TEST_F(SampleServerTest, AnswersNoPageOfAnotherSite)
{
    for (const char* own : {"Host: 127.0.0.1:8090\r\n", "Host: localhost:1\r\n", "host: [::1]:8090\r\n",
                            "Host: localhost\r\nSec-Fetch-Site: none\r\n"}) {
        headers = own;
        EXPECT_TRUE(ask("checkSecurity").startsWith(kTrue)) << own;
    }
    for (const char* foreign :
         {"", "Host: dashboards.example:8090\r\n", "Host: 127.0.0.1.example\r\n", "Host: x@\r\n",
          "Host: 127.0.0.1:8090\r\nOrigin: http://elsewhere.example\r\n",
          "Host: 127.0.0.1:8090\r\nOrigin: null\r\n", "Host: localhost\r\nSec-Fetch-Site: cross-site\r\n",
          "Host: localhost\r\nSec-Fetch-Site: same-site\r\n"}) {
        headers = foreign;
        EXPECT_EQ(request("GET", "checkSecurity"), "") << foreign;
        EXPECT_TRUE(head.startsWith("HTTP/1.1 403")) << foreign;
    }
}

TEST_F(SampleServerTest, UnpacksNoMoreThanAMessageCanHold)
{
    logIn();
    const QByteArray bomb =
        eventMessage("quorvane.report.composition.event.TouchAssetEvent") + QByteArray(40 << 20, ' ');
    EXPECT_TRUE(ask("asset", bomb).contains("The request is damaged."));
}
