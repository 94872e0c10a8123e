#include "mobile/components/MobileDateCellEditor.h"

#include "mobile/components/MobileDateSpinner.h"
#include "mobile/components/SpinnerCallout.h"

namespace mobile {

void MobileDateCellEditor::setRange(const std::optional<fl::ZandleDate>& first,
                                    const std::optional<fl::ZandleDate>& last)
{
    MobileDateSpinner& wheels = *dateCallout().dateSpinner();
    if (first)
        wheels.setMinDate(first->toDate().startOfDay());
    if (last)
        wheels.setMaxDate(last->toDate().endOfDay());
}

}  // namespace mobile
