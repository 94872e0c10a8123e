/*
 * Plays the server for one chart, so that a test decides what the chart gets and sees what it
 * sends. The constructor sets up the answers for areas and tiles; both read the members at the
 * time of the request, so a test changes those first and then calls show() or filter(). The touch
 * helpers take points of the chart's container, and the other helpers put what the chart selects,
 * offers or sends into plain text.
 */
#include "tests/sheets/charts/ScriptedChart.h"

#include "fl/control/vs/event/ChartEvents.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "sample/kit/wire/Answer.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
using platform::Point;

namespace {

Element refOf(const QString& kind, const QString& name)
{
    return element("dataRef", {{"class", u"quorvane.uql.viewsheet.graph.VSChart%1Ref"_s.arg(kind)}})
        .addTexts({{"groupValue", name}, {"refValue", name}, {"fullName", name}});
}

}  // namespace

ScriptedChart::ScriptedChart()
{
    pictures = [this](const QString&) {
        QImage tile(8, 8, QImage::Format_RGB32);
        tile.fill(tileColour);
        // An invalid colour gives a null image, so a test can leave the tiles without a picture.
        return tileColour.isValid() ? tile : QImage();
    };
    on(u"GetChartAreaEvent"_s, [this](const Sent&, sample::Answer& answer) {
        const Element set = command("SetChartArea");
        const QByteArray areas = block.value_or(tree.bytes()), xml = info.toXml().toUtf8();
        sample::Bytes form = sample::binaryKeys(set);
        // These values have no names, so their order is fixed. The areas and the info each follow
        // their length in bytes, which is why the info is turned into UTF-8 before it is measured.
        form.present().int32(areas.size()).raw(areas).absent(2).present().flag(false).flag(false);
        answer.add(set, form.int32(xml.size()).raw(xml));
    });
}

Element ScriptedChart::dimension(const QString& name)
{
    return refOf(u"Dimension"_s, name);
}

Element ScriptedChart::measure(const QString& name)
{
    return refOf(u"Aggregate"_s, name);
}

Element ScriptedChart::chartInfo(const QString& name)
{
    Element binding = element(
        "VSChartInfo",
        {{"class", "quorvane.uql.viewsheet.graph.DefaultVSChartInfo"}, {"chartType", 1}, {"rtype", 1}});
    for (const QString& list : {u"xrefs"_s, u"rxrefs"_s})
        binding.add(element(list).add(dimension(u"Region"_s)));
    for (const QString& list : {u"yrefs"_s, u"ryrefs"_s})
        binding.add(element(list).add(measure(u"Sales"_s)));
    return infoAt("Chart", name, {0, 0, 400, 300}).add(binding);
}

void ScriptedChart::show()
{
    open({info});
    forgetSent();
}

void ScriptedChart::filter()
{
    // The answer has to be in place before the event is fired.
    answer(u"SortAxisEvent"_s, {refresh(info)});
    pane().fireAssetEvent(make<fl::SortAxisEvent>());
    settle();
}

void ScriptedChart::tapAt(double x, double y)
{
    tap(container(), {x, y});
    step(600);
}

void ScriptedChart::doubleTapAt(double x, double y)
{
    // No step follows the first tap, as 600 would part the two.
    tap(container(), {x, y});
    tapAt(x, y);
}

void ScriptedChart::dragOver(Point from, Point to)
{
    harness.drag(onStage(from), onStage(to));
    harness.release();
    step(600);
}

QRgb ScriptedChart::pixelAt(double x, double y)
{
    const Point place = onStage({x, y});
    // The mask drops the alpha byte, so opaque white reads 0xFFFFFF.
    return harness.picture().pixel(int(place.x), int(place.y)) & 0xFFFFFF;
}

QString ScriptedChart::selected() const
{
    return fl::ChartArea::joinBrushKeys(chart().getSelectedAreas()).string();
}

QStringList ScriptedChart::offered() const
{
    QStringList labels;
    for (const Ref<fl::AnalyzerAction>& action : chart().getMobileActions())
        labels << action->getLabel().string();
    return labels;
}

void ScriptedChart::perform(const QString& label)
{
    // offered() lists the actions in the same order, so its index fits here. The label must be one
    // of them: otherwise indexOf() gives -1, which becomes a huge index.
    chart().getMobileActions().at(std::size_t(offered().indexOf(label)))->run(make<platform::Event>().get());
    settle();
}

QString ScriptedChart::keysOf(const QString& event) const
{
    const Sent got = last(event);
    QStringList pairs;
    for (const QString& key : got.keys()) {
        if (!key.startsWith(u'_') && key != u"reportID"_s && key != u"confirmed"_s)
            pairs << key + u'=' + got.text(key);
    }
    return pairs.join(u' ');
}

}  // namespace mobile
