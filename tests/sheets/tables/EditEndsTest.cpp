#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "mobile/MobileExploreViewContext.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/navigation/Navigator.h"
#include "platform/text/TextField.h"
#include "tests/sheets/support/Studio.h"
#include "tests/sheets/tables/Tables.h"

using namespace tables;
using host::Studio;

// What is being typed or chosen is made, whichever way its editor is put away.
namespace {

namespace key = platform::key;

constexpr platform::Size kScreen{480, 800};
constexpr platform::Point kEmpty{60, 700};

Element choices()
{
    Element list = element("listData", {{"class", "quorvane.uql.viewsheet.ListData"}})
                       .addTexts({{"dataType", "string"}});
    list.addTexts({{"label", "North"}, {"value", "n"}, {"label", "South"}, {"value", "s"}});
    return option("ComboBox").set({{"sourceType", 1}}).add(list);
}

std::vector<Element> objects()
{
    const auto field = [](const Word& kind, const Word& name, double y) {
        return infoAt(kind, name, {300, y, 150, 30}).set({{"dataType", "string"}});
    };
    return {formInfo({option("Text"), option("Integer"), option("Date"), choices(), option("Text"),
                      option("Text")}),
            tableInfo("EmbeddedTable", 6, {0, 13, 4, 12}, "E").setDesigned({{"submitOnChange", true}}),
            field("TextInput", "Text", 10).addTexts({{"value", "old"}}),
            field("TextInput", "Number", 50).addTexts({{"value", "1"}}).add(option("Integer")),
            field("TextInput", "Date", 90).addTexts({{"value", "2024-03-05"}}).add(option("Date")),
            field("Spinner", "Spinner", 130).set({{"min", 0}, {"max", 100}, {"increment", 1}, {"value", 40}}),
            field("ComboBox", "List", 170).set({{"textEditable", true}}),
            field("ComboBox", "Calendar", 210)
                .set({{"textEditable", true}, {"calendar", true}, {"dataType", "date"}})
                .addTexts({{"selectedObject", "2024-03-05"}}),
            field("Submit", "Go", 250),
            field("Slider", "Slider", 290).set({{"min", 0}, {"max", 100}, {"increment", 20}, {"value", 20}}),
            field("Text", "Beside", 600)};
}

Commands rows()
{
    sample::Block block = blockOf(6, 0, 30);
    for (std::size_t row = 1; row < block.cells.size(); ++row) {
        block.cells[row][1].value = u"10"_s;
        block.cells[row][2].value = u"2024-03-05"_s;
        block.cells[row][3].value = u"n"_s;
    }
    return {load(block), load(block, true, "E")};
}

struct Kind
{
    const char* what;
    std::function<void(ScriptedServer&)> type;
    const char* made;
};

Kind cell(const char* table, int col, const char* text, const char* made)
{
    return {made,
            [=](ScriptedServer& s) {
                s.view<fl::VSTableObj>(QString::fromLatin1(table)).startEditing({1, col});
                s.settle();
                s.harness.key('A', {.ctrl = true});
                s.harness.type(QString::fromLatin1(text));
            },
            made};
}

Kind input(const char* name, const char* text, const char* made)
{
    return {made,
            [=](ScriptedServer& s) {
                s.view(QString::fromLatin1(name)).setFocus();
                s.settle();
                s.harness.key('A', {.ctrl = true});
                s.harness.type(QString::fromLatin1(text));
            },
            made};
}

const Kind kTyped[] = {cell("T", 0, "new", "T 2 0 new"),
                       cell("T", 1, "15", "T 2 1 15"),
                       cell("T", 2, "2024-07-01", "T 2 2 2024-07-01"),
                       {"T 2 3 South",
                        [](ScriptedServer& s) {
                            s.view<fl::VSTableObj>(u"T"_s).startEditing({1, 3});
                            s.settle();
                            s.harness.key(key::down);
                            s.step(500);
                            s.harness.key(key::down);
                            s.harness.key(key::enter);
                        },
                        "T 2 3 South"},
                       cell("E", 0, "new", "E 1 new"),
                       input("Text", "new", "Text new"),
                       input("Number", "15", "Number 15"),
                       input("Date", "2024-07-01", "Date 2024-07-01"),
                       input("Spinner", "55", "Spinner 55"),
                       input("List", "new", "List new"),
                       input("Calendar", "2024-07-01", "Calendar 2024-07-01"),
                       {"Slider 100",
                        [](ScriptedServer& s) {
                            const fl::VSObject& slider = s.view(u"Slider"_s);
                            s.harness.drag(slider.localToStage({30, 15}), slider.localToStage({190, 15}));
                            s.harness.release();
                        },
                        "Slider 100"}};

// The edits that the server got.
std::string made(const ScriptedServer& server)
{
    QStringList all;
    for (const Sent& event : server.sent()) {
        if (event.name() == u"EditFormTableEvent" && event.text("isEdit") == u"true")
            all << u"T %1 %2 %3"_s.arg(event.text("row"), event.text("col"), event.text("val"));
        else if (event.name() == u"EditEmbeddedTableEvent")
            all << u"E "_s + event.object("ref0").attribute(u"row") + u' ' +
                       event.text(event.keys().filter(u"data").value(0));
        else if (event.name() == u"SetInputObjectValueEvent")
            all << event.text("name") + u' ' + event.xml.child(u"values").texts().join(u',');
    }
    return all.join(u", ").toStdString();
}

// The sheet as the server lays it out anew.
Commands laidOutAgain(const ScriptedServer& server)
{
    const QString id = QString::fromLatin1(kSheet);
    Commands all = server.opening(id, objects());
    std::erase_if(all[0].children, [](const Element& pair) { return pair.child(u"key").text == u"initing"; });
    std::ranges::copy(rows(), std::back_inserter(all));
    return all;
}

void prepare(ScriptedServer& server)
{
    server.viewsheetInfo.set({{"scaleToScreen", true}});
    server.sheetKeys = {{u"formTable"_s, u"true"_s}};
    server.answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataNoChanged"}})});
    server.on(u"VSRefreshEvent"_s, [&](const Sent&, sample::Answer& answer) {
        for (const Element& each : laidOutAgain(server))
            answer.add(each);
    });
}

// The sheet as it is at first. It is opened again when the last case has left something else behind.
ScriptedSheet& fresh(std::unique_ptr<ScriptedSheet>& open)
{
    if (!open || !platform::PopUps::all().empty() || open->navigator->depth() != 2 ||
        open->pane().getID() != Text(QString::fromLatin1(kSheet)) ||
        open->harness.stage().width() != kScreen.width) {
        open.reset();
        open = std::make_unique<ScriptedSheet>(kScreen.width, kScreen.height);
        prepare(*open);
        open->open(objects());
    }
    for (const QString& name : {u"T"_s, u"E"_s})
        open->view<fl::VSTableObj>(name).scroller().vertical.setValue(0);
    open->run(laidOutAgain(*open));
    open->forgetSent();
    return *open;
}

Studio& fresh(std::unique_ptr<Studio>& open)
{
    if (!open || !platform::PopUps::all().empty() || open->tabTitles().size() != 2) {
        open.reset();
        open = std::make_unique<Studio>(host::Host::Options{.kind = host::Host::Kind::viewer});
        prepare(*open);
        open->openViewsheet(objects());
        open->openViewsheet({}, u"Sales/Q2"_s);
    }
    open->click(u"Q1"_s);
    open->run(laidOutAgain(*open));
    open->forgetSent();
    return *open;
}

void press(ScriptedSheet& sheet, const QString& what)
{
    sheet.tap(what);
}
void press(Studio& studio, const QString& what)
{
    studio.click(what);
}
void pressBeside(ScriptedSheet& sheet)
{
    sheet.harness.tap(kEmpty.x, kEmpty.y);
}
void pressBeside(Studio& studio)
{
    studio.click(studio.pane().localToStage({900, 600}));
}

template <class Screen>
struct Way
{
    const char* what;
    std::function<void(Screen&)> take;
};

TEST(EditEnds, OnATouchScreen)
{
    const auto scroll = [](ScriptedSheet& s, platform::Point way) {
        for (const QString& name : {u"T"_s, u"E"_s})
            swipe(s.harness, s.view<fl::VSTableObj>(name), way);
    };
    const Way<ScriptedSheet> ways[] = {
        {"a tap elsewhere", [](ScriptedSheet& s) { pressBeside(s); }},
        {"Enter", [](ScriptedSheet& s) { s.harness.key(key::enter); }},
        {"Tab", [](ScriptedSheet& s) { s.harness.key(key::tab); }},
        {"a swipe across",
         [&](ScriptedSheet& s) {
             scroll(s, {-60, 0});
         }},
        {"a swipe up",
         [&](ScriptedSheet& s) {
             scroll(s, {0, -90});
         }},
        {"a turn", [](ScriptedSheet& s) { s.harness.rotate(); }},
        {"a link",
         [](ScriptedSheet& s) {
             s.context->openLinkViewsheet(
                 make<fl::AssetEntry>(fl::AssetEntry::GLOBAL_SCOPE, fl::AssetEntry::VIEWSHEET, u"Sales/Q2"),
                 make<fl::OpenViewsheetEvent>());
         }},
        {"Back", [](ScriptedSheet& s) { s.harness.back(); }},
        {"Refresh", [](ScriptedSheet& s) { tapAction(s.harness, u"Refresh"_s); }},
    };
    const auto onWheel = [](const char* name, const char* row, const char* made) {
        return Kind{
            made,
            [=](ScriptedServer& s) {
                const fl::VSObject& view = s.view(QString::fromLatin1(name));
                s.harness.tap(view.localToStage({view.width() - 12, 12}).x, view.localToStage({0, 12}).y);
                s.step(500);
                s.harness.tapText(QString::fromLatin1(row));
                s.step(1000);
            },
            made};
    };
    std::vector<Kind> kinds(std::begin(kTyped), std::end(kTyped));
    kinds.push_back(onWheel("Spinner", "41", "Spinner 41"));
    kinds.push_back(onWheel("Date", "6", "Date 2024-03-06"));
    kinds.push_back(
        {"a date below its calendar",
         [typeDate = input("Calendar", "2024-07-01", "").type](ScriptedServer& s) {
             typeDate(s);
             const fl::VSObject& view = s.view(u"Calendar"_s);
             s.harness.tap(view.localToStage({view.width() - 10, 12}).x, view.localToStage({0, 12}).y);
             s.step(500);
         },
         "Calendar 2024-07-01"});
    std::unique_ptr<ScriptedSheet> open;
    for (const auto& [way, take] : ways) {
        for (const Kind& kind : kinds) {
            SCOPED_TRACE(std::string(kind.what) + " x " + way);
            ScriptedSheet& sheet = fresh(open);
            kind.type(sheet);
            sheet.harness.save(QString::fromLatin1(kind.what));
            take(sheet);
            sheet.step(800);
            // A scroll leaves what stands beside the table under way.
            for (int i = 0; i < 2 && sheet.navigator->depth() == 2 && way != std::string("a link"); ++i) {
                pressBeside(sheet);
                sheet.step(500);
            }
            EXPECT_EQ(made(sheet), kind.made) << sheet.sentNames().join(u' ').toStdString();
        }
    }
}

TEST(EditEnds, OnADesktop)
{
    const auto onMenu = [](const QString& item) {
        return [=](Studio& s) {
            const fl::VSTableObj& table = s.view<fl::VSTableObj>(u"T"_s);
            s.rightClick(cellAt(table, {4, 0}).localToStage({10, 9}));
            s.click(item);
        };
    };
    const Way<Studio> ways[] = {
        {"a click elsewhere", [](Studio& s) { pressBeside(s); }},
        {"a click on a button", [](Studio& s) { s.click(u"Go"_s); }},
        {"the wheel",
         [](Studio& s) {
             const platform::Point at = s.view(u"T"_s).localToStage({50, 90});
             s.harness.wheel(at.x, at.y, -3);
         }},
        {"a menu", onMenu(u"Insert Row"_s)},
        {"new views", [](Studio& s) { s.run(laidOutAgain(s)); }},
        {"another tab", [](Studio& s) { s.click(u"Q2"_s); }},
        {"closing the tab", [](Studio& s) { s.key('W', {.ctrl = true}); }},
    };
    std::unique_ptr<Studio> open;
    for (const auto& [way, take] : ways) {
        for (const Kind& kind : kTyped) {
            SCOPED_TRACE(std::string(kind.what) + " x " + way);
            Studio& studio = fresh(open);
            kind.type(studio);
            studio.harness.save(u"desktop "_s + QString::fromLatin1(kind.what));
            take(studio);
            studio.step(1000);
            if (studio.tabTitles().size() == 2)
                pressBeside(studio);
            EXPECT_EQ(made(studio), kind.made) << studio.sentNames().join(u' ').toStdString();
        }
    }
}

// Half of it is typed before something arrives, and the rest after it.
template <class Screen>
void typeOnWhateverArrives()
{
    const auto message = [](const char* text, int level) {
        return Commands{sample::baseCommand("Message", {{"message", text}, {"level", level}})};
    };
    Commands infos;
    for (const Element& info : objects())
        infos.push_back(refresh(info));
    const struct
    {
        const char* what;
        Commands commands;
    } arrivals[] = {
        {"a message", message("Booked.", 0)},
        {"a refusal", message("It is taken.", 4)},
        {"the infos as they were", infos},
        {"the rows as they were", rows()},
        {"an object less", Commands{script::remove("Beside")}},
    };
    std::unique_ptr<Screen> open;
    for (const auto& [what, commands] : arrivals) {
        for (const Kind& kind : kTyped) {
            SCOPED_TRACE(std::string(kind.what) + " x " + what);
            Screen& sheet = fresh(open);
            kind.type(sheet);
            const bool isText = as<platform::TextField>(platform::FocusManager::focused());
            if (isText)
                sheet.harness.key(key::backspace);
            sheet.run(commands);
            sheet.step(600);
            if (sheet.shows(u"OK"_s))
                press(sheet, u"OK"_s);
            sheet.step(100);
            if (isText)
                sheet.harness.type(QString::fromLatin1(kind.made).right(1));
            pressBeside(sheet);
            sheet.step(1000);
            EXPECT_EQ(made(sheet), kind.made) << sheet.sentNames().join(u' ').toStdString();
        }
    }
}

TEST(EditEnds, AsTypedWhateverArrivesOnATouchScreen)
{
    typeOnWhateverArrives<ScriptedSheet>();
}

TEST(EditEnds, AsTypedWhateverArrivesOnADesktop)
{
    typeOnWhateverArrives<Studio>();
}

}  // namespace
