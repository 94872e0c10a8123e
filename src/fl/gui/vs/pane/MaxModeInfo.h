#pragma once

#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

// Whether an object is maximised, and the place and size that it has then.
class MaxModeInfo : public Object
{
    CLASS_NAME(MaxModeInfo, Object, "quorvane.fl.gui.vs.MaxModeInfo")
public:
    // Objects can only be maximised in a preview pane.
    explicit MaxModeInfo(bool preview = false) : isPreview_(preview) {}

    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    bool isMaxMode() const { return state_ && isPreview_; }
    void setMaxMode(bool state) { state_ = state; }
    // The position, measured from the corner of the pane.
    const std::optional<Position>& getPos() const { return pos_; }
    void setPos(const std::optional<Position>& pos) { pos_ = pos; }
    const std::optional<Dimension>& getSize() const { return size_; }
    void setSize(const std::optional<Dimension>& size) { size_ = size; }

    // The form in which the record is stored. It doesn't contain the state.
    Ref<Record> getID() const;
    void parse(const Record& stored);

private:
    Text name_ = u"";
    bool state_ = false;
    const bool isPreview_;
    std::optional<Position> pos_;
    std::optional<Dimension> size_;
};

}  // namespace fl
