#pragma once

#include <cstdint>

// The colours that mark things on a sheet.
namespace fl::marks {

constexpr std::uint32_t kSelected = 0x0B6373;
// Selected, and filters other objects.
constexpr std::uint32_t kFlyover = 0xDC581E;
// What the user draws a box around.
constexpr std::uint32_t kRange = 0x9999BB;
// Where something lands, docks or lines up, and what is being edited.
constexpr std::uint32_t kTarget = 0x66DD66;
// Between which columns or rows something lands.
constexpr std::uint32_t kInsertion = 0x0066BB;

}  // namespace fl::marks
