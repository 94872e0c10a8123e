#pragma once

namespace fl {

// Makes known by their names the actions, boxes and panes that only a desktop has. May run any number of
// times.
struct DesignerModule
{
    static void init();
};

}  // namespace fl
