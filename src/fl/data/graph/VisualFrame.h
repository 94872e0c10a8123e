#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// How one property of a chart's marks (colour, shape, size, line, texture, text) follows the data. The server
// draws by it; the client lets the user change it and sends it back.
class VisualFrame : public XMLCloneable,
                    public AssetObject,
                    public platform::HasEquals,
                    public platform::HasText
{
    CLASS_NAME(VisualFrame, XMLCloneable, "quorvane.fl.data.graph.VisualFrame")
public:
    // Whether a setting was changed; the setters turn it on.
    bool isChanged() const { return changed_; }
    void setChanged(bool changed) { changed_ = changed; }
    bool isGlobal() const { return global_; }
    void setGlobal(bool global) { global_ = global; }

    // Sets the defaults, as a new frame and each read do first.
    virtual void clear() { global_ = false; }

    // Compares all that the element holds.
    bool equals(const Value& other) const override;
    Text toText() const override;

    bool parseXML(const Xml& element) override;

protected:
    void constructed() override { clear(); }
    void describe(Fields& f) override;

    // Stores a setting; another value than before marks the frame as changed.
    template <class V>
    void change(V& setting, const V& value)
    {
        // Two unset values are equal.
        const bool isSame = setting == value || (setting != setting && value != value);
        changed_ |= !isSame;
        setting = value;
    }

private:
    bool changed_ = false;
    bool global_ = false;
};

}  // namespace fl
