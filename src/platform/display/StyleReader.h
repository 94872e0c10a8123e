#pragma once

#include "platform/base/Name.h"
#include "platform/display/Style.h"

#include <unordered_map>

namespace platform {

using Declarations = std::unordered_map<Name, StyleNode>;

// Reads a style sheet:
//
//     palette { ink: #25313C; }
//
//     /* What a declaration is for: a class, a style name or a name that code asks for. */
//     Button, .toolbarButton, "quorvane.fl.gui.vs.action.BoldAction" {
//         color: $ink;                        a colour of the palette above, or one like #25313C
//         minHeight: 40dp;                    a number; with "dp", times the density scale
//         fontWeight: bold;                   a text, in quotes or not
//         underlined: true;
//         icon: url(icons/bold.svg);          a picture that comes with the program
//         skinClass: ButtonSkin;
//     }
//
// The declaration "*" holds for all. A dot before a name changes nothing. Later values replace earlier ones.
// What can't be read is traced with its line and left out.
Declarations readStyleSheet(const Text& sheet, double densityScale);

}  // namespace platform
