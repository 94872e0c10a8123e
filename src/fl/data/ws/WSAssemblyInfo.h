#pragma once

#include "fl/data/ws/AssemblyInfo.h"

namespace fl {

// The model of one object of a worksheet. An outer one lies in another worksheet: it can't be edited or seen.
class WSAssemblyInfo : public AssemblyInfo
{
    CLASS_NAME(WSAssemblyInfo, AssemblyInfo, "quorvane.fl.data.ws.WSAssemblyInfo",
               "quorvane.uql.asset.internal.WSAssemblyInfo")
public:
    // The server's class of the object itself, which decides how it is drawn.
    const Text& getClassName() const { return className_; }
    void setClassName(const Text& name) { className_ = name; }
    const Text& getDescription() const { return description_; }
    void setDescription(const Text& description) { description_ = description; }
    // Shown in its box.
    const Text& getMessage() const { return message_; }
    void setMessage(const Text& message) { message_ = message; }
    // Whether its box is collapsed.
    bool isIconized() const { return iconized_; }
    void setIconized(bool iconized) { iconized_ = iconized; }
    bool isOuter() const { return outer_; }
    void setOuter(bool outer) { outer_ = outer; }
    bool isEditable() const override { return AssemblyInfo::isEditable() && !outer_; }
    bool isVisible() const override { return AssemblyInfo::isVisible() && !outer_; }

    void clear() override;

protected:
    void describe(Fields& f) override;

private:
    Text className_;
    Text description_;
    Text message_;
    bool iconized_ = false;
    bool outer_ = false;
};

}  // namespace fl
