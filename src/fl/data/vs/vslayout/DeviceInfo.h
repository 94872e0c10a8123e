#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// Screen widths in pixels, from the one to the other.
struct LayoutBounds
{
    double min = std::numeric_limits<double>::infinity();
    double max = -std::numeric_limits<double>::infinity();
};

// A class of devices that layouts are made for.
class DeviceInfo : public XMLCloneable, public AssetObject
{
    CLASS_NAME(DeviceInfo, XMLCloneable, "quorvane.fl.data.vs.vslayout.DeviceInfo",
               "quorvane.uql.viewsheet.vslayout.DeviceInfo")
public:
    explicit DeviceInfo(const Text& id = {}, const Text& name = {}, const Text& description = {},
                        double minWidth = -1, double maxWidth = -1)
        : id_(id), name_(name), description_(description), minWidth_(minWidth), maxWidth_(maxWidth)
    {}

    const Text& getId() const { return id_; }
    void setId(const Text& id) { id_ = id; }
    // What the user reads: the name, or the widths when it has none. `isStored` asks for the stored name as
    // it is.
    Text getName(bool isStored = false) const;
    void setName(const Text& name) { name_ = name; }
    const Text& getDescription() const { return description_; }
    void setDescription(const Text& text) { description_ = text; }
    // -1 is no limit.
    double getMinWidth() const { return minWidth_; }
    void setMinWidth(double width) { minWidth_ = width; }
    double getMaxWidth() const { return maxWidth_; }
    void setMaxWidth(double width) { maxWidth_ = width; }

    // "320-480"
    Text getSizeString() const;
    // A device without a maximum stands for its minimum.
    LayoutBounds getBounds() const { return {minWidth_, maxWidth_ > 0 ? maxWidth_ : minWidth_}; }

protected:
    void describe(Fields& f) override;

private:
    Text id_;
    Text name_;
    Text description_;
    double minWidth_;
    double maxWidth_;
};

}  // namespace fl
