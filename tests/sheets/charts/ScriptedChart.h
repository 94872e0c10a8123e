#pragma once

#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "tests/sheets/charts/Trees.h"
#include "tests/sheets/support/ScriptedSheet.h"

#include <gtest/gtest.h>

namespace mobile {

// A sheet with the chart "Chart" of 400 by 300 at its corner. The server answers each request for areas with
// `tree`, as it then is.
class ScriptedChart : public testing::Test, public ScriptedSheet
{
protected:
    ScriptedChart();

    // The info of a chart of Sales by Region, coloured by Kind.
    static script::Element chartInfo(const QString& name = QStringLiteral("Chart"));
    static script::Element dimension(const QString& name);
    static script::Element measure(const QString& name);

    // Shows the chart, and forgets what was sent for that.
    void show();
    // Brings other data: an event that asks for it, and the chart's info in answer.
    void filter();
    fl::VSChartObj& chart() const { return view<fl::VSChartObj>(QStringLiteral("Chart")); }
    fl::ChartContainer& container() const { return chart().getChartContainer(); }

    // Points are those of the tree. A tap comes too late to be the second of two.
    platform::Point onStage(platform::Point point) const { return container().localToStage(point); }
    void tapAt(double x, double y);
    void doubleTapAt(double x, double y);
    void dragOver(platform::Point from, platform::Point to);
    QRgb pixelAt(double x, double y);

    // The brush keys of what is selected.
    QString selected() const;
    QStringList offered() const;
    // As a button of the toolbar does.
    void perform(const QString& label);
    // "name=Chart selected=..." of the last such event, without the keys that all events have.
    QString keysOf(const QString& event) const;

    trees::Tree tree;
    script::Element info = chartInfo();
    // In place of the tree.
    std::optional<QByteArray> block;
    QColor tileColour = Qt::white;
};

}  // namespace mobile
