#pragma once

namespace fl::VSChartInitializer {

// Registers what an area tree names: its areas and their regions.
void init();

}  // namespace fl::VSChartInitializer
