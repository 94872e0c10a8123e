#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/designer/property/StylePropertyDialog.h"

namespace host {

// The name and the script of any object, on a tab each.
class PropertyDialog : public fl::StylePropertyDialog, public fl::WSObserver
{
    CLASS_NAME(PropertyDialog, fl::StylePropertyDialog, "quorvane.sample.PropertyDialog")

public:
    void notify(const platform::Text& name, const platform::Value& body) override;

protected:
    void createChildren() override;
    void okClicked() override;
};

}  // namespace host
