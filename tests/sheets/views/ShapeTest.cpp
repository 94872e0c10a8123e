/*
 * Checks how lines, rectangles and ovals are drawn, hit and dragged, and how annotations behave,
 * which consist of a note, a line and a rectangle. Most tests open elements on a scripted
 * ProbedSheet and compare positions, pixels and sent messages. Others open sheets of the sample
 * through a SampleClient, to see notes on real charts and tables. The annotation tests share
 * annotated(), whose four elements they address by index, and need showNotes() before the sheet is
 * opened.
 */
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/graph/region/DataAreas.h"
#include "fl/graph/region/PlotArea.h"
#include "fl/gui/resize/LineResizeBox.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/object/shape/ObjUtil.h"
#include "fl/gui/vs/object/shape/VSAnnotationObj.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/util/Elements.h"
#include "fl/widget/image/Image2.h"
#include "mobile/components/MiniToolbar.h"
#include "platform/text/TextField.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/views/Probe.h"

#include <QRegularExpression>

namespace fl {
namespace {

using sample::colour::kAccent;
using sample::colour::kAccentSoft;
using sample::colour::kWarning;

Element line(const Word& kind, const Word& name, Point from, Point to, int style = sample::kThinLine)
{
    // The ends are stored relative to the upper left corner of the line's box. From {120, 110} to
    // {20, 150} the corner is {20, 110}, the start {100, 0} and the end {0, 40}. A level line
    // still gets a height of 1, so its box is never empty.
    const Point corner{std::min(from.x, to.x), std::min(from.y, to.y)};
    return infoAt(kind, name,
                  {corner.x, corner.y, std::max(std::abs(to.x - from.x), 1.0),
                   std::max(std::abs(to.y - from.y), 1.0)})
        .set({{"startPosX", from.x - corner.x},
              {"startPosY", from.y - corner.y},
              {"endPosX", to.x - corner.x},
              {"endPosY", to.y - corner.y},
              {"lineStyle", style}});
}

VSObject* touched(ProbedSheet& sheet, const VSObject& near, Point at)
{
    // The point is in the coordinates of near, but the result is whatever object lies there, or
    // nullptr when the touch meets none.
    return platform::findAncestor<VSObject>(sheet.harness.stage().pointer().target(near.localToStage(at)));
}

TEST(Shapes, AreDrawnAndTouched)
{
    const sample::Look filled{.ink = kAccent, .ground = kAccentSoft};
    const auto arrow = [&](const Word& name, Point from, Point to, int head, int style) {
        // The start gets the head style one below that of the end, so the three lines show
        // different heads at their two ends.
        return withLook(
            line("Line", name, from, to, style).set({{"endStyle", head}, {"beginStyle", head - 1}}), filled);
    };
    ProbedSheet sheet(640, 400);
    sheet.open({arrow("Line", {20, 20}, {120, 20}, 1, sample::kThinLine),
                arrow("Open", {20, 50}, {120, 90}, 2, 4098), arrow("Hollow", {120, 110}, {20, 150}, 3, 8195),
                infoAt("Rectangle", "Empty", {160, 20, 100, 50}).set({{"lineStyle", sample::kThinLine}}),
                withLook(infoAt("Rectangle", "Round", {280, 20, 100, 50})
                             .set({{"lineStyle", 4098}, {"roundCorner", 20}, {"shadow", true}}),
                         filled),
                withLook(infoAt("Oval", "Oval", {160, 100, 100, 50}).set({{"lineStyle", 4145}}), filled),
                infoAt("Line", "NoEnds", {400, 20, 50, 50})});
    sheet.harness.save(u"shapes"_s);

    VSObject& straight = sheet.view(u"Line"_s);
    // The line has next to no height, yet a touch 4 pixels below it counts; 7 pixels are too far.
    EXPECT_EQ(touched(sheet, straight, {50, 4}), &straight);
    EXPECT_EQ(touched(sheet, straight, {50, 7}), nullptr);
    EXPECT_EQ(touched(sheet, straight, {2, 3}), nullptr);
    // A rectangle is touched in its middle even without a filling. The oval is not touched at {3,
    // 3}, which lies in its box but outside the curve.
    EXPECT_EQ(touched(sheet, sheet.view(u"Empty"_s), {50, 25}), &sheet.view(u"Empty"_s));
    EXPECT_EQ(touched(sheet, sheet.view(u"Oval"_s), {3, 3}), nullptr);

    // The picture is taken once, when the lambda is made. The mask drops the alpha, so colours
    // compare as plain RGB.
    const auto colourAt = [picture = sheet.harness.picture()](const VSObject& view, Point at) {
        return picture.pixel(int(view.localToStage(at).x), int(view.localToStage(at).y)) & 0xFFFFFF;
    };
    // 4 pixels before the tip and 2 below the line, so it is the head that has the colour here.
    EXPECT_EQ(colourAt(straight, {96, 2}), unsigned(kAccent));
    EXPECT_EQ(colourAt(sheet.view(u"Oval"_s), {50, 25}), unsigned(kAccentSoft));
    // The rectangle is 100 wide, so this pixel lies 3 beyond its right edge, where the shadow
    // falls.
    EXPECT_NE(colourAt(sheet.view(u"Round"_s), {103, 25}), 0xFFFFFFu);
}

TEST(Shapes, ArrowHeadsGrowWithTheFonts)
{
    ProbedSheet sheet(1080, 1920, 480);
    // Has to be set before open(), which sends it along with the grid.
    sheet.gridKeys = {{u"_rscaleFont_"_s, u"3"_s}};
    sheet.open(
        {withLook(line("Line", "Line", {60, 60}, {360, 60}).set({{"endStyle", 1}}), {.ink = kAccent})});
    VSObject& arrow = sheet.view(u"Line"_s);
    // The line is 300 long; this point is 13 before its tip and 10 below it, far outside a head of
    // the usual size.
    const Point barb = arrow.localToStage({287, 10});
    EXPECT_EQ(sheet.harness.picture().pixel(int(barb.x), int(barb.y)) & 0xFFFFFF, unsigned(kAccent));
    EXPECT_EQ(touched(sheet, arrow, {150, 14}), &arrow);
}

TEST(Shapes, AnEndOfALineHoldsOnToWhereItIsDropped)
{
    ProbedSheet sheet;
    sheet.openDesign({line("Line", "Line", {200, 100}, {300, 150}), text("Box", {400, 200, 100, 60})});
    sheet.view(u"Line"_s).setSelected(true);
    sheet.settle();
    const auto dragEnd = [&](Point by) {
        // Drags the handle at the end of the line, then returns the line as the client reported
        // it. The result is a copy and stays valid through later drags.
        sheet.drag(as<LineResizeBox>(sheet.view(u"Line"_s).getResizeBox())->getEndHandler(), {3, 3}, by);
        return sheet.last(u"ResizeLineVSAssemblyEvent"_s).object("info");
    };
    // The end goes from {300, 150} to {404, 203}, just inside the upper left corner of Box, and so
    // the message names Box. After the drag, Box no longer shows handles of its own.
    Element sent = dragEnd({104, 53});
    EXPECT_THAT(sent.toXml().toStdString(), testing::HasSubstr("Box"));
    EXPECT_EQ(sent.attribute(u"endAnchor"), u"9"_s);
    EXPECT_FALSE(sheet.view(u"Box"_s).isResizeBoxVisible());

    // 404 - 298 = 106 and 203 - 160 = 43: the end is now above and left of the start at {200,
    // 100}, which gives a box of 94 by 57. It has left Box, so the message no longer names it.
    sent = dragEnd({2 - 300, -160});
    EXPECT_THAT(sent.toXml().toStdString(), testing::Not(testing::HasSubstr("Box")));
    // The start lies where it was on the sheet, although it is another corner of the line now.
    EXPECT_EQ(sheet.view(u"Line"_s).x() + sent.attribute(u"startPosX").toDouble(), 200);
    EXPECT_EQ(sheet.view(u"Line"_s).y() + sent.attribute(u"startPosY").toDouble(), 100);
    EXPECT_EQ(sheet.view(u"Line"_s).bounds(), (Rect{106, 43, 94, 57}));

    // The end goes to the mirrored place, so the box keeps its size.
    sheet.forgetSent();
    // 188 is twice the width of 94, from 106 to 294 with the start at 200 in between.
    dragEnd({188, 0});
    EXPECT_EQ(sheet.view(u"Line"_s).bounds(), (Rect{200, 43, 94, 57}));
}

// ---- Annotations.

constexpr int kOnObject = 1, kOnData = 2;

// A note on the object "A". Its line runs from the rectangle to (150, 90).
std::vector<Element> annotated(int type, double scale = 1)
{
    // Object, note, line and rectangle all grow by the same factor, so they keep their places
    // relative to each other.
    const auto at = [scale](Rect box) {
        return Rect{box.x * scale, box.y * scale, box.width * scale, box.height * scale};
    };
    const sample::Look look{.ink = kWarning, .ground = 0xFFF8DC};
    // The order matters to the tests: 0 is the object, 1 the note, 2 its line and 3 its rectangle.
    // The object lists the note, and the note names the other two. A begins at pixel {70, 36}, so
    // the relative offset {80, 54} leads to {150, 90}, where the note lies and the line ends.
    return {
        withLook(info("Probe", "A", at({1, 2, 3, 6})), {.lines = sample::Look::Around})
            .addList("annotations", "annotation", {u"Note"_s}),
        infoAt("Annotation", "Note", at({150, 90, 0, 0}))
            .set({{"type", type}, {"line", "NoteLine"}, {"rectangle", "NoteBox"}, {"row", 1}, {"col", 1}})
            .set({{"relativeOffX", 80 * scale}, {"relativeOffY", 54 * scale}}),
        withLook(line("AnnotationLine", "NoteLine", {200 * scale, 200 * scale}, {150 * scale, 90 * scale}),
                 look)
            .set({{"endStyle", 1}})
            .add(sample::textElement("visible", "show").set({{"value", true}})),
        withLook(infoAt("AnnotationRectangle", "NoteBox", at({160, 200, 160, 60})), look)
            .set({{"content", "<b>Peak</b> on the first cold day"}, {"roundCorner", 12 * scale}})
            .set({{"lineStyle", sample::kThinLine}})};
}

void showNotes(ProbedSheet& sheet, bool shown)
{
    // Replaces all keys of the sheet. The first says that there are notes, the second whether they
    // are shown.
    sheet.sheetKeys = {{u"__annotated__"_s, u"true"_s},
                       {u"__annotation__"_s, shown ? u"true"_s : u"false"_s}};
}

TEST(Annotation, WhileHiddenAnIconAsksForIt)
{
    ProbedSheet sheet;
    showNotes(sheet, false);
    sheet.open(annotated(kOnObject));
    EXPECT_FALSE(sheet.view(u"NoteBox"_s).isVisible());
    EXPECT_FALSE(sheet.view(u"NoteLine"_s).isVisible());
    const auto* icon = sheet.harness.find<Image2>();
    ASSERT_TRUE(icon);
    // The icon sits on the upper left corner of the object, not where the note would be.
    EXPECT_EQ(icon->localToStage({}), sheet.view(u"A"_s).localToStage({}));
    EXPECT_EQ(icon->toolTip(), u"<b>Peak</b> on the first cold day");
    sheet.tap(*icon, {7, 6});
    EXPECT_EQ(sheet.last(u"SaveAnnotationStatusEvent"_s).text("status"), u"true"_s);
}

TEST(Annotation, ATapSelectsItAndThenAFingerMovesIt)
{
    ProbedSheet sheet;
    showNotes(sheet, true);
    // Makes the sheet larger than the screen, so that a drag could scroll it. The comparison of
    // corner below shows that moving the note does not.
    sheet.gridKeys = {{u"viewWidth"_s, u"3000"_s}, {u"viewHeight"_s, u"3000"_s}};
    sheet.open(annotated(kOnObject));
    EXPECT_TRUE(sheet.sent().empty());
    VSObject& box = sheet.view(u"NoteBox"_s);
    // A tap selects the note also when it takes another object's toolbar away.
    sheet.probe(u"A"_s).actions = {make<CountedAction>(u"Filter")};
    sheet.tap(u"A"_s);
    sheet.tap(u"NoteBox"_s);
    EXPECT_TRUE(box.isSelected() && sheet.view(u"NoteLine"_s).isSelected());
    EXPECT_FALSE(sheet.toolbar().isShowing());

    const Point corner = sheet.view(u"A"_s).localToStage({});
    sheet.drag(box, {80, 30}, {-300, -40});
    EXPECT_EQ(sheet.view(u"A"_s).localToStage({}), corner);
    // 160 - 300 would be left of the sheet, so x stops at 1; y goes from 200 to 160 and the size
    // stays.
    EXPECT_EQ(box.bounds(), (Rect{1, 160, 160, 60}));
    ASSERT_EQ(sheet.sentNames(), QStringList({u"EditPropertyOverEvent"_s}));
    EXPECT_EQ(sheet.last(u"EditPropertyOverEvent"_s).text("move_only"), u"true"_s);
    EXPECT_TRUE(sheet.pane().isAnnotationChanged());

    // A finger need not hit the handle exactly.
    sheet.drag(box, {170, 70}, {40, 20});
    // The press was 10 pixels outside the corner of a box of 160 by 60, and still resized it by
    // {40, 20}.
    EXPECT_EQ(box.bounds(), (Rect{1, 160, 200, 80}));
    EXPECT_EQ(sheet.last(u"EditPropertyOverEvent"_s).object("info").attribute(u"pixelWidth"), u"200"_s);

    // Every release of a handle sends the place once.
    for (const double way : {0, -20}) {
        // A way of 0 has to be reported as well. Forgetting the earlier messages lets each round
        // count its own.
        sheet.forgetSent();
        sheet.drag(box, {203, 83}, {way, 0});
        EXPECT_EQ(sheet.sentNames(), QStringList({u"EditPropertyOverEvent"_s}));
        EXPECT_EQ(box.bounds(), (Rect{1, 160, 200 + way, 80}));
    }

    sheet.harness.tap(700, 600);
    EXPECT_FALSE(box.isSelected());
    EXPECT_FALSE(box.isResizeBoxVisible());
}

TEST(Annotation, TheEndOfItsLineStaysInsideTheObject)
{
    for (const int type : {kOnObject, kOnData}) {
        ProbedSheet sheet;
        showNotes(sheet, true);
        sheet.open(annotated(type));
        sheet.tap(u"NoteBox"_s);
        // {0, 0} is where the line ends, as the start lies below and to the right. The drag would
        // take it from 150 to 50, but the object begins at 70 and holds it there. The end of a
        // note on data does not move at all, and nothing is sent.
        sheet.drag(sheet.view(u"NoteLine"_s), {0, 0}, {-100, 0});
        EXPECT_EQ(sheet.sent(u"ResizeLineVSAssemblyEvent"_s).size(), type == kOnObject ? 1u : 0u);
        EXPECT_EQ(sheet.view(u"NoteLine"_s).x(), type == kOnObject ? 70 : 150);
    }
}

TEST(Annotation, FollowsItsObject)
{
    ProbedSheet sheet;
    showNotes(sheet, true);
    std::vector<Element> infos = annotated(kOnObject);
    sheet.open(infos);
    // set() changes infos[0] itself, so the object stays in column 2 for the second half. It then
    // begins at 140, and 140 + 80 = 220 is 3 columns and 10 pixels.
    sheet.run({refresh(infos[0].set({{"x", 2}})), refresh(infos[1])});
    const Sent moved = sheet.last(u"RefreshAnnotationEvent"_s);
    EXPECT_EQ(QStringList({moved.text("posX"), moved.text("offX"), moved.text("visible")}),
              QStringList({u"3"_s, u"10"_s, u"true"_s}));

    // flagged() works on a copy; the note learns that its object is hidden and reports itself
    // invisible.
    sheet.run({refresh(flagged(infos[0], "visible", false)), refresh(infos[1])});
    EXPECT_EQ(sheet.last(u"RefreshAnnotationEvent"_s).text("visible"), u"false"_s);
}

TEST(Annotation, OnAnObjectOfAnEmbeddedSheetItTellsItsPlaceOnce)
{
    ProbedSheet sheet;
    showNotes(sheet, true);
    // Matches whole names between quotes or tags, so "NoteLine" becomes "Sub.NoteLine" and is not
    // taken for "Note" with something behind it.
    static const QRegularExpression names(u"([>\"])(A|Note|NoteLine|NoteBox)(?=[<\"])"_s);
    std::vector<Element> infos = annotated(kOnObject);
    for (Element& info : infos) {
        const QString xml = info.toXml().replace(names, u"\\1Sub.\\2"_s);
        info = Element::parse(QString(xml).replace(u"embedded=\"false"_s, u"embedded=\"true"_s).toUtf8());
    }
    // The embedded sheet goes to the front, which moves the others up by one: from here on, 1 is
    // the object and 2 the note.
    infos.insert(infos.begin(),
                 info("Viewsheet", "Sub", {1, 2, 6, 20})
                     .add(element("bounds", {{"x", 0}, {"y", 0}, {"width", 6}, {"height", 20}})));
    sheet.open(infos);
    // The server sends the note back, at most a few times.
    int sentBack = 0;
    sheet.on(u"RefreshAnnotationEvent"_s, [&](const Sent& moved, sample::Answer& answer) {
        infos[2].set({{"x", moved.text("posX")}, {"y", moved.text("posY")}});
        infos[2].set({{"pixelOffX", moved.text("offX")}, {"pixelOffY", moved.text("offY")}});
        // The limit keeps the test from running forever if the client answered each refresh with
        // another event.
        if (++sentBack < 5)
            answer.add(refresh(infos[2]));
    });
    sheet.run({refresh(infos[1].set({{"x", 2}})), refresh(infos[2])});
    // The place that comes back is the one the client told, so it has nothing more to say.
    EXPECT_EQ(sentBack, 1);
    EXPECT_EQ(sheet.view(u"Sub.Note"_s).getPixelPosition().x, sheet.view(u"Sub.A"_s).x() + 80);
}

TEST(Annotation, FollowsItsCell)
{
    ProbedSheet sheet;
    showNotes(sheet, true);
    sheet.open(annotated(kOnData));
    ProbeObj& table = sheet.probe(u"A"_s);
    // The probe has no anchor yet, so a note on data has nowhere to point and is hidden.
    ObjUtil::refreshDataAnnotation(table);
    EXPECT_FALSE(sheet.view(u"NoteBox"_s).isVisible());

    sheet.forgetSent();
    // Both anchors are set before the sheet steps on. One message goes out for the two, with the
    // last place: 60 pixels are 3 rows of 18 and 6 over.
    for (const double y : {70, 60}) {
        table.anchor = {{150, y}};
        ObjUtil::refreshDataAnnotation(table);
    }
    // The rectangle keeps its distance to the end of the line: it lay 110 below the note at 90 and
    // now lies 110 below 60.
    EXPECT_EQ(sheet.view(u"NoteBox"_s).bounds(), (Rect{160, 170, 160, 60}));
    EXPECT_TRUE(sheet.view(u"NoteBox"_s).isVisible() && sheet.view(u"NoteLine"_s).isVisible());
    sheet.step(400);
    ASSERT_EQ(sheet.sentNames(), QStringList({u"RefreshAnnotationEvent"_s}));
    const Sent moved = sheet.last(u"RefreshAnnotationEvent"_s);
    EXPECT_EQ(QStringList({moved.text("posY"), moved.text("offY"), moved.text("visible")}),
              QStringList({u"3"_s, u"6"_s, u"true"_s}));
}

TEST(Annotation, LongNotesOfAChartAreCut)
{
    const auto run = [](char letter, int count) { return Text(QString(count, QLatin1Char(letter))); };
    const auto paragraph = [](const Text& words) {
        return u"<TEXTFORMAT><P>" + words + u"</P></TEXTFORMAT>";
    };
    // 200 letters are still whole; from 250, the first 200 remain and three dots follow.
    EXPECT_EQ(shortenNotes(run('a', 200)), run('a', 200));
    EXPECT_EQ(shortenNotes(run('a', 250)), run('a', 200) + u"...");
    // Tags do not count. The first paragraph uses 150 of the 200 letters, the second gets the
    // other 50 and the dots inside its own tags, and the third is dropped.
    EXPECT_EQ(shortenNotes(paragraph(run('a', 150)) + paragraph(run('b', 100)) + paragraph(u"c")),
              paragraph(run('a', 150)) + paragraph(run('b', 50) + u"..."));
}

TEST(Annotation, ItsTextIsATipWhenItIsCut)
{
    ProbedSheet sheet(1080, 1920, 480);
    showNotes(sheet, true);
    sheet.gridKeys = {{u"_rscaleFont_"_s, u"3"_s}};
    std::vector<Element> infos = annotated(kOnObject, 3);
    sheet.open(infos);
    sheet.tap(u"NoteBox"_s);
    sheet.harness.save(u"note-phone"_s);
    const auto* words = as<VSCell>(sheet.harness.find(u"Peak on the first cold day"_s));
    ASSERT_TRUE(words);
    EXPECT_FALSE(words->isCut() || words->toolTip().isFilled());
    // The rectangle shrinks from 480 by 180 to 300 by 60 pixels. The cell found above is expected
    // to be kept through the refresh, as words is used again afterwards.
    sheet.run({refresh(infos[3].set({{"pixelWidth", 300}, {"pixelHeight", 60}}))});
    sheet.harness.save(u"note-phone-cut"_s);
    EXPECT_TRUE(words->isCut());
    EXPECT_EQ(words->toolTip(), u"<b>Peak</b> on the first cold day");
}

TEST(Annotation, OfTheSampleComesBackAndStaysWhereItIsPut)
{
    mobile::SampleClient client(2048, 1536, 320);
    client.open(u"Tamsin Energy/Grid Load"_s);
    // Running the action hides the notes; the tap on the icon inside "Peak" then brings them back.
    make<AnnotationAction>(&client.pane(), true)->run();
    client.settle();
    client.harness.save(u"sample-note-hidden"_s);
    ASSERT_FALSE(client.view(u"PeakBox"_s).isVisible());
    client.harness.tap(*client.harness.findWhere([&](platform::DisplayObject& object) {
        return as<Image2>(&object) && object.isInside(&client.view(u"Peak"_s));
    }));
    client.settle();
    VSObject& box = client.view(u"PeakBox"_s);
    ASSERT_TRUE(box.isVisible());

    // A copy, since the box itself moves below.
    const Rect before = box.bounds();
    client.harness.tap(box);
    client.settle();
    const Point middle = box.localToStage({before.width / 2, before.height / 2});
    client.harness.drag(middle, middle + Point{-400, 90});
    client.harness.release();
    client.settle();
    client.harness.save(u"sample-note"_s);
    EXPECT_NEAR(box.x(), before.x - 400, 1);
    EXPECT_NEAR(box.y(), before.y + 90, 1);
    EXPECT_NEAR(box.width(), before.width, 1);

    // The note disappears with the tab of its chart and comes back with it. "Today" has to be
    // last, as it is the one that shows the chart.
    for (const QString& tab : {u"Meters"_s, u"Today"_s}) {
        client.harness.tap(*client.harness.findWhere([&](platform::DisplayObject& object) {
            const auto* label = as<platform::TextField>(&object);
            return label && label->text() == Text(tab);
        }));
        client.settle();
        EXPECT_EQ(client.view(u"PeakBox"_s).isVisible(), tab == u"Today");
        EXPECT_EQ(client.view(u"PeakLine"_s).isVisible(), tab == u"Today");
    }
}

TEST(Annotation, PointsAtItsPointOfAChartOrItsCellOfATable)
{
    mobile::SampleClient client(2048, 1536, 320);
    client.open(u"Tamsin Energy/Grid Load"_s);
    VSChartObj& chart = client.view<VSChartObj>(u"Day"_s);
    const VisualObjectArea* point = nullptr;
    // There is no break, so the last area with row index 30 wins.
    for (const Ref<DefaultArea>& area : chart.getPlot().getPlotArea()->getAllAreas()) {
        if (const auto* each = as<VisualObjectArea>(area); each && each->getRowIndex() == 30)
            point = each;
    }
    ASSERT_TRUE(point);
    auto& note = *client.view(u"Peak"_s).infoAs<AnnotationVSAssemblyInfo>();
    // Turns the sample's note into one on data, in the client alone. It takes the row and the
    // measure name together to find the point again.
    note.setType(kOnData);
    note.setRow(30);
    note.setValue(make<AnnotationCellValue>());
    note.getValue()->parseXML(Xml::parse(u"<cellValue><AnnotationCellValue><measureName>" +
                                         point->getMeasureName() +
                                         u"</measureName></AnnotationCellValue></cellValue>"));
    chart.refreshDataAnnotation();
    client.harness.settle();
    client.harness.save(u"sample-data-note"_s);

    const VSObject& line = client.view(u"PeakLine"_s);
    const Position end = *line.infoAs<LineVSAssemblyInfo>()->getEndPos();
    // The end of the line goes over the stage into the coordinates of the plot, in which the
    // regions of its points are given.
    const Point tip = chart.getPlot().stageToLocal(line.localToStage({end.x, end.y}));
    EXPECT_TRUE(line.isVisible());
    EXPECT_TRUE(point->getRegions()[0]->getBounds().contains(tip));

    // The same note now follows a table, where row and column say which cell it belongs to. The
    // line should end in the middle of that cell.
    note.setRow(2);
    note.setCol(0);
    client.view<VSAnnotationObj>(u"Peak"_s).followData(client.view<VSAnnotatable>(u"Districts"_s));
    client.harness.settle();
    client.harness.save(u"sample-cell-note"_s);
    const auto* cell = as<TableCell>(client.harness.findWhere([&](platform::DisplayObject& object) {
        const auto* each = as<TableCell>(&object);
        return each && each->isInside(&client.view(u"Districts"_s)) && each->place().row == 2 &&
               each->place().col == 0;
    }));
    ASSERT_TRUE(cell);
    const Point inCell = cell->stageToLocal(line.localToStage({end.x, end.y}));
    EXPECT_NEAR(inCell.x, cell->width() / 2, 1);
    EXPECT_NEAR(inCell.y, cell->height() / 2, 1);
}

// The sample has no notes on data, so this one is given to the client alone.
void addDataNote(mobile::SampleClient& client, const QString& owner, int row, int col)
{
    // Both keys are needed for the note to be in sight, as in showNotes().
    for (const Text& key : {Text(u"__annotated__"), Text(u"__annotation__")})
        client.pane().getEntry()->setObjProperty(key, u"true");
    client.view(owner).infoAs<BaseAnnotationVSAssemblyInfo>()->getAnnotations()->add(u"Note");
    std::vector<Element> parts = annotated(kOnData);
    parts[1].set({{"row", row}, {"col", col}});
    // The first part is left out because owner takes the place of the object "A".
    for (const Element& part : {parts[1], parts[2], parts[3]})
        client.pane().addObject(Tool::createObject<VSAssemblyInfo>(Xml::parse(Text(part.toXml()))), 0);
    client.settle();
    // Moves the note from the place in its element to its cell, which is possible once all three
    // parts are on the sheet.
    ObjUtil::refreshDataAnnotation(client.view(owner));
    client.harness.settle();
}

TableCell* cellPointedAt(mobile::SampleClient& client)
{
    // Goes by geometry alone: it returns the cell under the end of the line, or nullptr when the
    // line is hidden or ends on no cell. Measuring in the cell's own coordinates keeps this right
    // when the sheet is zoomed.
    const VSObject& line = client.view(u"NoteLine"_s);
    const Position end = *line.infoAs<LineVSAssemblyInfo>()->getEndPos();
    const Point tip = line.localToStage({end.x, end.y});
    return as<TableCell>(client.harness.findWhere([&](platform::DisplayObject& object) {
        return as<TableCell>(&object) && line.isVisible() &&
               Rect{0, 0, object.width(), object.height()}.contains(object.stageToLocal(tip));
    }));
}

TEST(Annotation, PointsAtItsCellOfAZoomedCrosstab)
{
    mobile::SampleClient client(1024, 1100);
    client.open(u"Company Overview"_s);
    mobile::pinch(client.harness, client.view(u"Revenue"_s).localToStage({60, 20}), 1.2);
    client.settle();
    // Without a real zoom, the rest would prove nothing about it.
    ASSERT_GT(client.pane().zoomScale(), 1);
    addDataNote(client, u"Summary"_s, 2, 1);
    client.harness.save(u"crosstab-note"_s);
    ASSERT_TRUE(cellPointedAt(client));
    EXPECT_EQ(cellPointedAt(client)->place().row, 2);
    EXPECT_EQ(cellPointedAt(client)->place().col, 1);
}

TEST(Annotation, ScrollsWithItsRowAndLeavesWithIt)
{
    mobile::SampleClient client;
    client.open(u"Tamsin Energy/Meter Readings"_s);
    addDataNote(client, u"Readings"_s, 5, 1);
    ASSERT_TRUE(cellPointedAt(client));
    // For a note, the header is row 0.
    EXPECT_EQ(cellPointedAt(client)->place().row, 4);

    const double rowHeight = cellPointedAt(client)->height(), before = client.view(u"NoteBox"_s).y();
    const auto scroll = [&](double rows) {
        // Starts low in the table to scroll down and high to scroll up, which leaves the finger
        // room on its way.
        const Point from = client.view(u"Readings"_s).localToStage({30, (rows > 0 ? 9 : 3) * rowHeight});
        client.harness.drag(from, from + Point{0, -rows * rowHeight});
        // The finger rests before it lets go, so the table moves by the rows asked for and is not
        // flung further.
        client.harness.step(500);
        client.harness.release();
        client.harness.step(600);
        client.settle();
    };
    scroll(2);
    client.harness.save(u"table-note"_s);
    ASSERT_TRUE(cellPointedAt(client));
    // The same cell as before, now 2 rows higher, with the note moved up alongside.
    EXPECT_EQ(cellPointedAt(client)->place().row, 4);
    EXPECT_LT(client.view(u"NoteBox"_s).y(), before);

    // After 8 rows in all, the cell has left at the top, and the note goes with it.
    scroll(6);
    EXPECT_FALSE(client.view(u"NoteBox"_s).isVisible());
    // One row more than the 8 scrolled so far, so the table ends at its top again and the note
    // exactly where it began.
    scroll(-9);
    ASSERT_TRUE(cellPointedAt(client));
    EXPECT_EQ(client.view(u"NoteBox"_s).y(), before);
}

}  // namespace
}  // namespace fl
