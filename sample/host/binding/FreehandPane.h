#pragma once

#include "sample/host/binding/BoundFieldsPane.h"

namespace host {

// Columns that are dropped on the freehand table come in at the end, and the list goes again.
class FreehandPane : public BoundFieldsPane
{
    CLASS_NAME(FreehandPane, BoundFieldsPane, "quorvane.sample.FreehandPane")
public:
    FreehandPane();

    void dropCell(const Ref<fl::Transferable>& payload, const Ref<fl::TableDataPath>& cell) override;

protected:
    Fields fieldsIn(const Ref<fl::VSAssemblyInfo>& info) const override;
};

}  // namespace host
