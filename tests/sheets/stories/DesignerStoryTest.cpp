#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/designer/layout/LayoutCanvas.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/data/ServerManager.h"
#include "mobile/util/MobileTool.h"
#include "tests/mobile/Client.h"
#include "tests/sheets/stories/Author.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using platform::Point;
using platform::Rect;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
namespace key = platform::key;

std::vector<Text> namesOn(const EVPane& pane)
{
    std::vector<Text> names;
    for (const Ref<VSObject>& view : pane.getObjects())
        names.push_back(view->getName());
    return names;
}

// The designer's part of the story, step by step.
struct Designing : Author
{
    using Author::Author;

    Rect boundsOf(const QString& name) const { return view(name).getPixelBounds(); }
    Ref<VSCompositeFormat> formatOf(const QString& name) const
    {
        return view(name).getAssemblyInfo()->getFormat();
    }
    // A point where the object's border takes the pointer.
    Point edgeOf(const QString& name) const { return view(name).localToStage({24, 0}); }
    Point cornerOf(const QString& name) const
    {
        return view(name).localToStage({view(name).width(), view(name).height()});
    }
    void deselect() { click(inCell(13, 16)); }

    void dropAndBind()
    {
        click(u"New Viewsheet"_s);
        choose(u"Data"_s, u"Samples/orders"_s);
        harness.save(u"designer-1-new"_s);
        click(u"OK"_s);
        ASSERT_THAT(tabTitles(), ElementsAre(u"Untitled-1"));

        drag(onRow(u"Text"_s), inCell(1, 1));
        drag(onRow(u"Text"_s), inCell(6, 3));
        drag(onRow(u"Table"_s), inCell(1, 5));
        harness.save(u"designer-2-dropped"_s);
        ASSERT_THAT(namesOn(pane()), UnorderedElementsAre(u"Text1", u"Text2", u"Table1"));

        unfold({u"orders"_s});
        for (const QString& column : {u"Article"_s, u"Quantity"_s, u"Price"_s})
            drag(onRow(column), view(u"Table1"_s).localToStage({view(u"Table1"_s).width() - 40, 18}));
        harness.save(u"designer-3-bound"_s);
        for (const QString& text : {u"Stretch film"_s, u"900"_s, u"14.5"_s})
            EXPECT_TRUE(shows(text)) << qPrintable(text);
    }

    void name()
    {
        doubleClick(middleOf(u"Text1"_s));
        write(u"On order"_s);
        deselect();
        chooseAt(middleOf(u"Text1"_s), u"Properties..."_s);
        write(u"Title"_s);
        harness.save(u"designer-4-name"_s);
        click(u"Script"_s);
        click(u"ScriptText"_s);
        write(u"visible = true;"_s);
        key(key::enter);
        harness.save(u"designer-4-script"_s);
        click(u"OK"_s);
        ASSERT_THAT(namesOn(pane()), UnorderedElementsAre(u"Title", u"Text2", u"Table1"));
        EXPECT_EQ(view(u"Title"_s).getAssemblyInfo()->getScript().string().trimmed(), u"visible = true;");
        EXPECT_TRUE(shows(u"On order"_s));
    }

    void arrange()
    {
        click(u"Table1"_s);
        drag(edgeOf(u"Table1"_s), edgeOf(u"Table1"_s) + Point{70, -36});
        drag(cornerOf(u"Table1"_s), cornerOf(u"Table1"_s) + Point{140, 36});
        EXPECT_EQ(boundsOf(u"Table1"_s), (Rect{140, 144, 420, 252}));

        click(u"Title"_s);
        drag(edgeOf(u"Title"_s), edgeOf(u"Title"_s) + Point{70, 0});
        drag(cornerOf(u"Title"_s), cornerOf(u"Title"_s) + Point{140, 0});
        EXPECT_EQ(boundsOf(u"Title"_s), (Rect{140, 36, 280, 36}));

        click(u"Text2"_s, {.ctrl = true});
        click(u"Align"_s);
        harness.save(u"designer-5-aligning"_s);
        click(u"Align Left"_s);
        EXPECT_EQ(boundsOf(u"Text2"_s), (Rect{140, 108, 140, 36}));
        deselect();
    }

    void format()
    {
        click(u"Title"_s);
        click(u"Bold"_s);
        click(u"Font Color"_s);
        harness.save(u"designer-6-colours"_s);
        write(u"B23B3B"_s);
        key(key::enter);
        click(u"Borders"_s);
        click(u"Bottom Border"_s);
        expectTitleLook(*formatOf(u"Title"_s));

        click(u"14.5"_s);
        click(u"Currency Style"_s);
        harness.save(u"designer-6-formatted"_s);
        EXPECT_TRUE(shows(u"€14.50"_s) && shows(u"€8.20"_s) && shows(u"900"_s));
        click(u"Undo"_s);
        EXPECT_TRUE(shows(u"14.5"_s));
        click(u"Redo"_s);
        EXPECT_TRUE(shows(u"€14.50"_s));
        deselect();
    }

    static void expectTitleLook(const VSCompositeFormat& format)
    {
        EXPECT_EQ(format.getFont()->getStyle(), ZandleFont::BOLD);
        EXPECT_EQ(platform::rgb24(format.getForeground()), 0xB23B3Bu);
        EXPECT_NE(format.getBorders()->bottom, 0);
        EXPECT_EQ(format.getBorders()->top, 0);
    }

    void group()
    {
        click(u"Title"_s);
        click(u"Text2"_s, {.ctrl = true});
        chooseAt(middleOf(u"Text2"_s), u"Group"_s);
        harness.save(u"designer-7-grouped"_s);
        EXPECT_EQ(boundsOf(u"Group1"_s), (Rect{140, 36, 280, 108}));
        key('Z', {.ctrl = true});
        EXPECT_FALSE(pane().getObject(u"Group1"));
        key('Y', {.ctrl = true});
        EXPECT_EQ(view(u"Title"_s).getContainer(), pane().getObject(u"Group1").get());
        deselect();
    }

    void layOutForPhones()
    {
        choose(u"Master"_s, u"Phone"_s);
        const auto canvas = [&](Point at) { return harness.find<LayoutCanvas>()->localToStage(at); };
        drag(onRow(u"Table1"_s), canvas({10, 10}));
        drag(onRow(u"Group1"_s), canvas({10, 300}));
        harness.save(u"designer-8-layout"_s);

        click(u"Preview"_s);
        harness.save(u"designer-9-preview"_s);
        ASSERT_THAT(tabTitles(), ElementsAre(u"Untitled-1*", u"Preview Untitled-1 Layout^Phone"));
        EXPECT_TRUE(shows(u"€14.50"_s));
        EXPECT_GT(boundsOf(u"Title"_s).y, boundsOf(u"Table1"_s).bottom());
        closeTab();
    }

    void save()
    {
        click(u"Save"_s);
        write(u"Stock"_s);
        choose(u"Folder"_s, u"Quenby Freight"_s);
        harness.save(u"designer-10-saving"_s);
        click(u"OK"_s);
        harness.save(u"designer-11-saved"_s);
        EXPECT_THAT(tabTitles(), ElementsAre(u"Stock"));
        EXPECT_EQ(namesOn(pane()).size(), 4u);
    }
};

TEST(DesignerStory, FromANewViewsheetToThePhoneAndTheTablet)
{
    Sample server;
    {
        Designing designing(server);
        for (const auto step :
             {&Designing::dropAndBind, &Designing::name, &Designing::arrange, &Designing::format,
              &Designing::group, &Designing::layOutForPhones, &Designing::save})
            ASSERT_NO_FATAL_FAILURE((designing.*step)());
    }

    for (const bool isPhone : {true, false}) {
        mobile::Client client(isPhone ? 1080 : 2048, isPhone ? 1920 : 1536, isPhone ? 480 : 320);
        mobile::ServerManager::getManager()->addServer(u"Sample", Text(server.address()));
        client.start();
        client.tap(u"Quenby Freight"_s);
        client.harness.step(500);
        client.tap(u"Stock"_s);
        ASSERT_TRUE(client.shows(u"€14.50"_s));
        client.harness.save(isPhone ? u"designer-12-phone"_s : u"designer-12-tablet"_s);

        const EVPane& pane = *EVPane::current(*mobile::MobileTool::exploreViewContext());
        const Ref<VSObject> title = pane.getObject(u"Title");
        Designing::expectTitleLook(*title->getAssemblyInfo()->getFormat());
        EXPECT_EQ(title->getPixelBounds().y > pane.getObject(u"Table1")->getPixelBounds().y, isPhone);
        EXPECT_THAT(client.harness.traces(), IsEmpty());
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

// What a layout doesn't name is hidden on its device.
TEST(DesignerStory, ALayoutFollowsTheNamesOfItsObjectsAndAnUndoOfThem)
{
    Sample server;
    {
        Designing author(server);
        ASSERT_NO_FATAL_FAILURE(author.dropAndBind());
        author.choose(u"Master"_s, u"Phone"_s);
        for (const auto& [name, y] : {std::pair(u"Text1"_s, 10), {u"Text2"_s, 100}})
            author.drag(author.onRow(name),
                        author.harness.find<LayoutCanvas>()->localToStage({10., double(y)}));
        author.choose(u"Phone"_s, u"Master"_s);
        for (const auto& [from, to] : {std::pair(u"Text1"_s, u"Title"_s), {u"Text2"_s, u"Remark"_s}}) {
            author.chooseAt(author.middleOf(from), u"Properties..."_s);
            author.write(to);
            author.key(key::enter);
        }
        author.key('Z', {.ctrl = true});
        author.click(u"Save"_s);
        author.write(u"Stock"_s);
        author.choose(u"Folder"_s, u"Quenby Freight"_s);
        author.click(u"OK"_s);
    }
    mobile::Client client(1080, 1920, 480);
    mobile::ServerManager::getManager()->addServer(u"Sample", Text(server.address()));
    client.start();
    client.tap(u"Quenby Freight"_s);
    client.harness.step(500);
    client.tap(u"Stock"_s);
    ASSERT_TRUE(client.shows(u"Text"_s));
    const EVPane& pane = *EVPane::current(*mobile::MobileTool::exploreViewContext());
    for (const Text& name : {Text(u"Title"), Text(u"Text2")})
        EXPECT_TRUE(pane.getObject(name) && pane.getObject(name)->isVisible()) << name.utf8();
}

TEST(DesignerFormats, FontKeysAndNumberButtons)
{
    Sample server;
    Designing author(server);
    ASSERT_NO_FATAL_FAILURE(author.dropAndBind());

    using F = ZandleFont;
    const std::pair<char, int> keys[] = {{'B', F::BOLD},
                                         {'I', F::BOLD | F::ITALIC},
                                         {'U', F::BOLD | F::ITALIC | F::UNDERLINE},
                                         {'B', F::ITALIC | F::UNDERLINE},
                                         {'U', F::ITALIC}};
    author.click(u"Text1"_s);
    for (const auto& [letter, style] : keys) {
        author.key(letter, {.ctrl = true});
        EXPECT_EQ(author.formatOf(u"Text1"_s)->getFont()->getStyle(), style) << letter;
    }
    EXPECT_EQ(author.formatOf(u"Text2"_s)->getFont()->getStyle(), F::PLAIN);

    const std::pair<QString, QString> buttons[] = {{u"Currency Style"_s, u"€14.50"_s},
                                                   {u"Increase Decimal"_s, u"14.500"_s},
                                                   {u"Decrease Decimal"_s, u"14.50"_s}};
    author.click(u"14.5"_s);
    for (const auto& [button, shown] : buttons) {
        author.click(button);
        author.harness.save(u"formats-"_s + button);
        EXPECT_TRUE(author.shows(shown) || author.shows(u'€' + shown)) << qPrintable(button);
    }
}

TEST(DesignerFormats, AlignsWithTheObjectSelectedFirst)
{
    const std::pair<QString, double (*)(const Rect&)> cases[] = {
        {u"Align Top"_s, [](const Rect& box) { return box.y; }},
        {u"Align Bottom"_s, [](const Rect& box) { return box.y + box.height; }},
        {u"Align Right"_s, [](const Rect& box) { return box.x + box.width; }}};

    for (const auto& [command, edge] : cases) {
        SCOPED_TRACE(qPrintable(command));
        Sample server;
        Designing author(server);
        ASSERT_NO_FATAL_FAILURE(author.dropAndBind());
        const double line = edge(author.boundsOf(u"Text2"_s));

        author.click(u"Text2"_s);
        author.click(u"Text1"_s, {.ctrl = true});
        author.click(u"Align"_s);
        author.click(command);
        EXPECT_EQ(edge(author.boundsOf(u"Text1"_s)), line);
        EXPECT_EQ(edge(author.boundsOf(u"Text2"_s)), line);
    }
}

TEST(DesignerStory, OnAWorksheetWithAPreviewThatFollowsAndEditsThatAreRefused)
{
    Sample server;
    Designing author(server);
    author.click(u"New Worksheet"_s);
    author.unfold({u"Data Source"_s, u"Samples"_s});
    author.drag(author.onRow(u"budgets"_s), author.inCell(1, 1));
    author.click(u"Save"_s);
    author.write(u"Money"_s);
    author.key(key::enter);

    author.click(u"New Viewsheet"_s);
    author.choose(u"Data"_s, u"Money"_s);
    author.click(u"OK"_s);
    EXPECT_TRUE(author.shows(u"Global Worksheet/Money"_s));
    author.drag(author.onRow(u"budgets"_s), author.inCell(1, 3));
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    EXPECT_TRUE(author.shows(u"€2,500"_s));
    author.click(u"Preview"_s);
    EXPECT_THAT(namesOn(author.pane()), UnorderedElementsAre(u"Table1", u"Text1"));
    author.click(u"Untitled-2*"_s);

    author.chooseAt(author.middleOf(u"Text1"_s), u"Properties..."_s);
    author.write(u"Table1"_s);
    author.click(u"Apply"_s);
    author.key(key::enter);
    ASSERT_EQ(server.errors.size(), 1);
    EXPECT_THAT(namesOn(author.pane()), UnorderedElementsAre(u"Table1", u"Text1"));

    // The dialog is still there, and finds its object under each new name.
    for (const QString& name : {u"My Note"_s, u"Note"_s}) {
        author.click(u"Name"_s);
        author.write(name);
        author.click(u"Apply"_s);
    }
    author.click(u"Cancel"_s);
    author.click(u"Table1"_s);
    author.key(key::del);
    author.harness.save(u"designer-removed"_s);
    EXPECT_THAT(namesOn(author.pane()), ElementsAre(u"Note"));

    author.click(u"Preview Untitled-2"_s);
    EXPECT_THAT(namesOn(author.pane()), ElementsAre(u"Note"));
    EXPECT_EQ(server.errors.size(), 1) << qPrintable(server.errors.join(u'\n'));
}

}  // namespace
}  // namespace host
