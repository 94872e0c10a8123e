#include "tests/sheets/stories/Elements.h"

using namespace Qt::StringLiterals;

namespace host {

void Elements::begin(const QString& data)
{
    author.click(u"New Viewsheet"_s);
    author.choose(u"Data"_s, data);
    author.click(u"OK"_s);
}

void Elements::dropBoundChart(const QString& colour)
{
    author.drag(author.onRow(u"Chart"_s), author.inCell(0, 0));
    author.click(within(u"Chart1"_s, 210, 144));
    author.drag(author.onRow(u"Supplier"_s), within(u"Chart1"_s, 210, -54));
    author.drag(author.onRow(u"Quantity"_s), within(u"Chart1"_s, 10, 100));
    if (!colour.isEmpty())
        author.drag(author.onRow(colour), within(u"Chart1"_s, 210, 100));
    author.click(u"ExitEditing"_s);
}

}  // namespace host
