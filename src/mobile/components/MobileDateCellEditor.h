#pragma once

#include "fl/gui/vs/object/cell/editor/DateCellEditor.h"
#include "mobile/components/MobileDatetimeMC.h"

namespace mobile {

// Edits a date by typing it or turning wheels.
class MobileDateCellEditor : public fl::DateEditor<MobileDatetimeMC>
{
    CLASS_NAME(MobileDateCellEditor, MobileDatetimeMC, "quorvane.mobile.components.MobileDateCellEditor")
protected:
    void setRange(const std::optional<fl::ZandleDate>& first,
                  const std::optional<fl::ZandleDate>& last) override;
};

}  // namespace mobile
