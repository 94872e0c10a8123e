#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Geometry.h"

#include <array>
#include <optional>

namespace fl {

class WSPane;

// The dashed arrow from a box to one that depends on it. It shows while it or one of the two is selected.
class DependencyConnector : public Object
{
    CLASS_NAME(DependencyConnector, Object, "quorvane.fl.gui.ws.DependencyConnector")
public:
    DependencyConnector(const Text& source, const Text& destination, WSPane* pane);

    const Text& source() const { return source_; }
    const Text& destination() const { return destination_; }
    bool isSelected() const { return isSelected_; }
    void setSelected(bool selected) { isSelected_ = selected; }
    bool isValid() const;

    void paint(platform::Surface& surface);
    // Across, up or down, and across again to the tip; none unless it showed when it was painted last.
    using Path = std::array<platform::Point, 4>;
    const std::optional<Path>& path() const { return path_; }
    // A press on the arrow selects it and begins to drag it; a press beside it deselects it.
    bool checkSelection(platform::Point point);

private:
    Text source_;
    Text destination_;
    Weak<WSPane> pane_;
    std::optional<Path> path_;
    bool isSelected_ = false;
};

}  // namespace fl
