#pragma once

#include "fl/gui/vs/object/cell/editor/DateCellEditor.h"
#include "mobile/components/MobileDatetimeMC.h"

namespace mobile {

// Takes a date of a form: typed, or turned on wheels. Leaving its field ends the edit too.
class MobileDateCellEditor : public fl::DateEditor<MobileDatetimeMC>
{
    CLASS_NAME(MobileDateCellEditor, MobileDatetimeMC, "quorvane.mobile.components.MobileDateCellEditor")
public:
    MobileDateCellEditor();

protected:
    void setRange(const std::optional<fl::ZandleDate>& first,
                  const std::optional<fl::ZandleDate>& last) override;

private:
    void focusLeft(platform::FocusEvent& event);
};

}  // namespace mobile
