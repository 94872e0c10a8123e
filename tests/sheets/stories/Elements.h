#pragma once

#include "tests/sheets/stories/Author.h"

namespace host {

// An author with a new viewsheet.
struct Elements : testing::Test
{
    void begin(const QString& data = QStringLiteral("Samples/orders"));
    platform::Point within(const QString& object, double x, double y) const
    {
        return author.within(object, x, y);
    }
    // Drops a chart that shows the quantities by suppliers.
    void dropBoundChart(const QString& colour = {});

    Sample server;
    Author author{server};
};

}  // namespace host
