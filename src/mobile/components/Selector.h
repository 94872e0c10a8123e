#pragma once

#include "mobile/Platform.h"
#include "platform/display/Container.h"

namespace platform {
class Icon;
}

namespace mobile {

// The mark that shows whether something is chosen. It shows its style `icon`, unless it was given another
// source.
class Selector : public platform::Container
{
    CLASS_NAME(Selector, platform::Container, "quorvane.mobile.components.Selector")
public:
    // The side of a row on which a mark stands.
    enum class Side { left, right };

    Selector();

    bool isSelected() const { return selected_; }
    void setSelected(bool selected);
    bool isDisabled() const { return disabled_; }
    void setDisable(bool disabled);
    const Value& source() const { return source_; }
    void setSource(const Value& source);

protected:
    void commitProperties() override;

private:
    Ref<platform::Icon> image_;
    Value source_;
    bool selected_ = false;
    bool disabled_ = false;
};

}  // namespace mobile
