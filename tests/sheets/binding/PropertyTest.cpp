#include "fl/data/TableDataPath.h"
#include "fl/gui/designer/property/PropertyActions.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/util/Boxed.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/tab/TabbedPane.h"
#include "platform/display/InputEvents.h"
#include "tests/sheets/binding/Desk.h"

using namespace fl;

namespace {

class Page : public VGroup2, public virtual IDesignPane
{
    CLASS_NAME(Page, VGroup2, "test.Page")
public:
    void setFocusIndex(double index) override { focusIndex = index; }
    double getFocusIndex() const override { return focusIndex; }
    // One fixed ID per page makes the order in which the dialog joins its pages visible.
    List<Text> getIDs() const override { return listOf<Text>({u"Key"}); }
    void localize() override {}
    bool mouseIn() const override { return false; }
    void initFocus() override {}
    void populate() override { ++fills; }
    // A test sets isValid to false to make this tab refuse, which stops the commit.
    bool update() override { return isValid; }

    double focusIndex = 0;
    int fills = 0;
    bool isValid = true;
};

class Dialog : public StylePropertyDialog
{
    CLASS_NAME(Dialog, StylePropertyDialog, "test.Dialog")
public:
    Ref<Page> pages[3] = {make<Page>(), make<Page>(), make<Page>()};
    Text newName;
    int commits = 0;

protected:
    void createChildren() override
    {
        // The tabs are put in place before the base class creates its own part, so it can already
        // find all three pages. Their indices 0, 1 and 2 are the numbers the tests compare with
        // selectedIndex.
        addElement(tabbedPane = make<TabbedPane>());
        const Text titles[] = {u"General", u"Advanced", u"Script"};
        for (int i = 0; i < 3; ++i) {
            const auto around = make<VGroup2>();
            around->setMinWidth(300);
            around->addElement(pages[i]);
            tabbedPane->addTab(around, {.title = titles[i], .id = titles[i]});
        }
        StylePropertyDialog::createChildren();
    }
    void okClicked() override
    {
        // A refusing page ends the commit here: nothing is counted, the name stays and the dialog
        // remains open.
        if (!update())
            return;
        ++commits;
        if (newName)
            info()->setName(newName);
        // Runs for Apply as well as for OK. The dialog still stays on stage after Apply, so the
        // base class has to tell the two apart.
        closed();
    }
};

class Properties : public testing::Test, public Desk
{
protected:
    Ref<Dialog> openDialog()
    {
        lend(u"TextPropertyDialog", Dialog::kClass);
        // A second call in one test keeps the sheet that is open, so it asks for the dialog of the
        // same object again.
        if (!analyzer().getCurrentContext())
            openViewsheet({infoAt("Text", "MyText", {10, 10, 200, 30})});
        perform(u"TextPropertyAction", u"MyText"_s);
        return harness.find<Dialog>();
    }
};

TEST_F(Properties, EachKindOpensItsOwnDialog)
{
    // Kind serves as the object's name too. The other columns are the parts that vary: the row of
    // Rectangle lends RectPropertyDialog, and expects the title "Rectangle Properties" and the
    // help topic ShapeProperties.
    const struct
    {
        const char *kind, *dialog, *title, *help;
    } cases[] = {
        {"Text", "Text", "Text", "TextProperties"},
        {"Image", "Image", "Image", "ImageProperties"},
        {"TextInput", "TextInput", "TextInput", "TextInputProperties"},
        {"SelectionList", "SelectionList", "SelectionList", "SelectionListProperties"},
        {"SelectionTree", "SelectionTree", "Selection Tree", "SelectionTreeProperties"},
        {"CurrentSelection", "CurrentSelection", "Selection Container", "SelectionContainerProperties"},
        {"TimeSlider", "TimeSlider", "Range Slider", "RangeSliderProperties"},
        {"Calendar", "Calendar", "Calendar", "CalendarProperties"},
        {"Tab", "Tab", "Tab", ""},
        {"Viewsheet", "ViewsheetObject", "Viewsheet", ""},
        {"GroupContainer", "GroupContainer", "Container", "ContainerProperties"},
        {"Line", "Line", "Line", "ShapeProperties"},
        {"Oval", "Oval", "Oval", "ShapeProperties"},
        {"Rectangle", "Rect", "Rectangle", "ShapeProperties"},
        {"Chart", "graph/Chart", "Chart", "ChartProperties"},
        {"Table", "TableView", "TableView", "TableProperties"},
        {"Crosstab", "Crosstab", "Crosstab", "CrosstabTableProperties"},
        {"CalcTable", "CalcTable", "Freehand Table", "FreehandTableProperties"},
        {"Gauge", "Gauge", "Gauge", "OutputComponentProperties"},
        {"Cylinder", "Cylinder", "Cylinder", "OutputComponentProperties"},
        {"Thermometer", "Thermometer", "Thermometer", "OutputComponentProperties"},
        {"SlidingScale", "SlidingScale", "Sliding Scale", "OutputComponentProperties"},
        {"Slider", "Slider", "Slider", "SliderandSpinnerProperties"},
        {"Spinner", "Spinner", "Spinner", "SliderandSpinnerProperties"},
        {"ComboBox", "ComboBox", "ComboBox", "RadioCheckComboProperties"},
        {"RadioButton", "RadioButton", "RadioButton", "RadioCheckComboProperties"},
        {"CheckBox", "CheckBox", "CheckBox", "RadioCheckComboProperties"},
        {"Submit", "Submit", "Submit", "SubmitButtonProperties"},
        {"Upload", "Upload", "Upload", "UploadProperties"},
    };
    std::vector<Element> infos;
    for (const auto& each : cases)
        infos.push_back(info(each.kind, each.kind));
    openViewsheet(infos);

    for (const auto& each : cases) {
        SCOPED_TRACE(each.kind);
        lend(Text::fromUtf8(each.dialog) + u"PropertyDialog");
        view(Word(each.kind)).createPropertyAction()->run();
        settle();
        const auto* dialog = harness.find<StylePropertyDialog>();
        // Stops the test before the checks below go through a null dialog or info.
        ASSERT_TRUE(dialog && dialog->info());
        EXPECT_EQ(window().title(), Text::fromUtf8(each.title) + u" Properties");
        EXPECT_EQ(window().helpId().string(), Word(each.help));
        // An empty help topic does not hide the button by itself: Viewsheet has none either and
        // still shows it.
        EXPECT_EQ(window().showHelpButton(), Word(each.kind) != u"Tab");
        EXPECT_EQ(dialog->info()->getName(), Text::fromUtf8(each.kind));
        EXPECT_EQ(dialog->context(), &pane());
        // The crosstab's dialog alone is still marked as initing at this point.
        EXPECT_EQ(dialog->initing(), Word(each.kind) == u"Crosstab");
        EXPECT_EQ(bool(unboxed<Dimension>(dialog->getProperty(u"displaySize"))),
                  Word(each.kind) == u"CalcTable");
        // The window has to go before the next round, since window() looks up whichever one is
        // found on the stage.
        window().popDown();
    }
}

TEST_F(Properties, AChartOpensOnTheTabThatIsAskedFor)
{
    lend(u"graph/ChartPropertyDialog", Dialog::kClass);
    openViewsheet({info("Chart", "C")});
    // Neither value is 0, the first tab, so a request that was ignored would show.
    for (const int tab : {2, 1}) {
        make<ChartPropertyAction>(&pane(), &view(u"C"_s), tab)->run();
        rest();
        EXPECT_EQ(harness.find<Dialog>()->tabbedPane->selectedIndex(), tab);
        EXPECT_TRUE(harness.find<Dialog>()->initing());
        window().popDown();
    }
}

TEST_F(Properties, ApplyKeepsTheDialogOnItsObjectUnderTheNewName)
{
    const Ref<Dialog> dialog = openDialog();
    // The pages get separate focus ranges, and the third one starts at 3001.
    EXPECT_EQ(dialog->pages[2]->focusIndex, 3001);
    // The IDs follow the tabs and end with the buttons; Apply is not among them.
    EXPECT_THAT(dialog->getIDs()->items(), ElementsAre(u"Key", u"Key", u"Key", u"OK", u"Cancel"));
    harness.save(u"property-frame"_s);
    dialog->newName = u"Text";
    click(u"Apply"_s);
    ASSERT_TRUE(dialog->isOnStage());
    EXPECT_EQ(dialog->info()->getAbsoluteName(), u"Text");
    // The new name is in the dialog's info only. The view keeps MyText, so the dialog must work on
    // an info of its own.
    EXPECT_EQ(view(u"MyText"_s).getAssemblyInfo()->getName(), u"MyText");
    dialog->initFocus();
    key(platform::key::enter);
    // Apply made the first commit and Enter, acting as OK, the second; only the latter closes the
    // dialog.
    EXPECT_EQ(dialog->commits, 2);
    EXPECT_FALSE(dialog->isOnStage());
}

TEST_F(Properties, ARefusingTabComesToTheFrontAndTheCloseButtonStillCloses)
{
    const Ref<Dialog> dialog = openDialog();
    dialog->pages[1]->isValid = false;
    click(u"Apply"_s);
    EXPECT_EQ(dialog->tabbedPane->selectedIndex(), 1);
    dialog->tabbedPane->setSelectedIndex(0);
    // With the tab bar hidden the user could not reach the refusing page, and update() passes
    // although that page is still not valid.
    dialog->tabbedPane->setTabBarVisible(false);
    EXPECT_TRUE(dialog->update());
    // Closing by the window's button neither asks the pages nor commits, so the count stays 0.
    window().send(platform::on::close);
    EXPECT_FALSE(dialog->isOnStage());
    EXPECT_EQ(dialog->commits, 0);
}

TEST_F(Properties, TheScriptTabIsAskedForOnce)
{
    const Ref<Dialog> dialog = openDialog();
    // Escape takes the dialog off the stage but does not discard it. The next request gets the
    // same instance and fills its pages a second time.
    key(platform::key::escape);
    pane().design().setScriptPane(true);
    EXPECT_EQ(openDialog(), dialog);
    EXPECT_EQ(dialog->pages[0]->fills, 2);
    EXPECT_EQ(dialog->tabbedPane->selectedIndex(), 2);
    // The wish for the script tab is used up by the opening, or each later dialog would start
    // there too.
    EXPECT_FALSE(pane().design().showScriptPane());
}

TEST_F(Properties, HighlightsAndLinksNameTheirCell)
{
    openViewsheet({infoAt("Text", "T", {10, 10, 200, 30})});
    choose(middleOf(u"T"_s), u"Highlight..."_s);
    // A text has no cells, so the event says NaN for both instead of 0, which would name a real
    // cell.
    EXPECT_EQ(valuesOf(u"HighlightEvent"_s, {"row", "col"}), "NaN|NaN");
    lend(u"HyperlinkDialog");
    perform(u"HyperlinkAction", u"T"_s, {4, 2, make<TableDataPath>()});
    EXPECT_EQ(window().getProperty(u"row"), 4);
    EXPECT_EQ(window().getProperty(u"col"), 2);
    EXPECT_TRUE(window().getProperty(u"dpath"));
}

TEST_F(Properties, AConditionWaitsForItsColumnsAndForEditsOfAForm)
{
    DialogRecorder questions;
    lend(u"VSConditionDialog");
    openViewsheet({boundInfo("Table", "T", {0, 0, 3, 5})});
    // dataChanged tells the action that the form has edits, and that is what brings up the
    // question.
    Element columns = sample::sheetCommand("GetColumnSelection", {{"dataChanged", true}});
    sample::put(columns, "selection",
                element("ColumnSelection", {{"class", "quorvane.uql.ColumnSelection"}}));
    answer(u"GetColumnsForConditionListEvent"_s, {columns});

    for (const int reply : {Answer::NO, Answer::YES}) {
        perform(u"EditVSConditionAction", u"T"_s);
        questions.answer(reply);
        rest();
        // NO has to leave the stage empty, and only YES lets the dialog open with the columns that
        // came.
        ASSERT_EQ(bool(harness.find<RemoteWindow>()), reply == Answer::YES);
    }
    EXPECT_EQ(window().getProperty(u"tableName"), u"Orders");
    EXPECT_EQ(window().getProperty(u"type"), u"pre");
    EXPECT_TRUE(window().getProperty(u"columns"));
}

TEST_F(Properties, ADialogThatIsAskedForAgainOnASlowLineOpensOnce)
{
    lend(u"VSConditionDialog");
    lend(u"HighlightDialog");
    lend(u"FormatDialog");
    openViewsheet({boundInfo("Crosstab", "T", {0, 0, 3, 5})});
    // Nothing has changed here, so no question stands between the answer and the dialog.
    Element columns = sample::sheetCommand("GetColumnSelection", {{"dataChanged", false}});
    sample::put(columns, "selection",
                element("ColumnSelection", {{"class", "quorvane.uql.ColumnSelection"}}));
    answer(u"GetColumnsForConditionListEvent"_s, {columns});
    // The answer repeats the row and column of its request, so that two highlights for different
    // cells can be told apart when they arrive late.
    on(u"HighlightEvent"_s, [](const Sent& event, sample::Answer& answer) {
        Element dialog = command("Highlight", {{"row", event.text("row")}, {"col", event.text("col")}});
        sample::put(dialog, "info", event.object("info"));
        answer.add(dialog);
    });
    hold(u"GetColumnsForConditionListEvent"_s);
    hold(u"HighlightEvent"_s);
    for (int time = 0; time < 2; ++time) {
        perform(u"EditVSConditionAction", u"T"_s);
        perform(u"HighlightAction", u"T"_s, {1, 1, make<TableDataPath>()});
        perform(u"OpenFormatDialogAction", u"T"_s, {false});
    }
    // Another cell, and below it the format of the title, are requests of their own and must not
    // be dropped as repeats.
    perform(u"HighlightAction", u"T"_s, {2, 1, make<TableDataPath>()});
    const bool isTitle = true;
    perform(u"OpenFormatDialogAction", u"T"_s, {isTitle});
    release();
    QStringList opened;
    // Eight requests were made and five windows are due: the three repeats fall away. Each window
    // is closed before the next look, as the lookup gives one at a time, and their order is left
    // open.
    for (rest(); harness.find<RemoteWindow>(); rest()) {
        opened << window().title().string();
        window().popDown();
    }
    EXPECT_THAT(opened, testing::UnorderedElementsAre(u"Condition", u"Highlight", u"Highlight", u"Format",
                                                      u"Format"));
}

}  // namespace
