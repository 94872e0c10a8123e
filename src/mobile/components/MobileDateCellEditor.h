#pragma once

#include "fl/gui/vs/object/cell/editor/DateCellEditor.h"
#include "mobile/components/MobileDatetimeMC.h"

namespace mobile {

// Edits a date in a form table, by typing it or turning wheels. The edit also ends when its field loses the
// focus.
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
