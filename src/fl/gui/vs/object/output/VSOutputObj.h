#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

namespace fl {

// Shows one value. A tap on it may pop up another object of its sheet.
class VSOutputObj : public VSFloatableObj, public virtual VSOutput
{
    CLASS_NAME(VSOutputObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSOutputObj")

public:
    bool isPopComponent() const override;
    void showPopComponent();
    void hidePopComponent(bool atOnce);

    bool isDragAccepted(const Ref<Transferable>& payload) override;

protected:
    bool isDataRefAccepted(const DataRef& ref) override;
    void createMenu(ObjectMenu& menu) override;

private:
    Text getPopComponentName() const;
};

}  // namespace fl
