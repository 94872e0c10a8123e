#pragma once

namespace fl {

// Makes the frames, calculators, formats and bindings of charts known by the names that the server uses for
// them.
void registerChartClasses();

}  // namespace fl
