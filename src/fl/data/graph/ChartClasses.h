#pragma once

namespace fl {

// Makes charts, with their frames, calculators and bindings, known by the names that the server uses
// for them.
void registerChartClasses();

}  // namespace fl
