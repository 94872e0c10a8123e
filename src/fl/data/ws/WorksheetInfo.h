#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// The options of a worksheet.
class WorksheetInfo : public XMLCloneable, public AssetObject, public platform::HasText
{
    CLASS_NAME(WorksheetInfo, XMLCloneable, "quorvane.fl.data.ws.WorksheetInfo",
               "quorvane.uql.asset.WorksheetInfo")
public:
    // How many rows its tables take in while it is edited.
    double getDesignMaxRows() const { return designMaxRows_; }
    void setDesignMaxRows(double rows) { designMaxRows_ = rows; }
    // The alias and the description don't travel in it.
    const Text& getAlias() const { return alias_; }
    void setAlias(const Text& alias) { alias_ = alias; }
    const Text& getDescription() const { return description_; }
    void setDescription(const Text& description) { description_ = description; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    double designMaxRows_ = 0;
    Text alias_;
    Text description_;
};

}  // namespace fl
