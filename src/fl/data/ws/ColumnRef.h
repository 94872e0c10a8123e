#pragma once

#include "fl/data/ws/WrapperRef.h"
#include "fl/util/XSchema.h"

namespace fl {

// One column of a worksheet's table: any ref, and what the table adds to it.
class ColumnRef : public WrapperRef
{
    CLASS_NAME(ColumnRef, WrapperRef, "quorvane.fl.data.ws.ColumnRef", "quorvane.uql.asset.ColumnRef")
public:
    using WrapperRef::WrapperRef;

    Text getDefaultFormula() const override { return ref_ ? ref_->getDefaultFormula() : Text(); }
    Text getName() const override { return alias_ ? alias_ : WrapperRef::getName(); }
    Text toView() const override;
    Text toString() const override { return getName(); }

    // The name in this table. An alias that is blank or only repeats the attribute counts as none.
    const Text& getAlias() const { return alias_; }
    void setAlias(const Text& alias);
    Text getCaption() const override { return caption_; }
    // The width in columns of the grid; less than 1 is ignored.
    int getWidth() const { return width_; }
    void setWidth(int width);
    bool isVisible() const { return visible_; }
    void setVisible(bool visible) { visible_ = visible; }
    bool isValid() const { return valid_; }
    void setValid(bool valid) { valid_ = valid; }
    // Whether the expression of a computed column is SQL; else it is a script.
    bool isSQL() const { return sql_; }
    void setSQL(bool sql) { sql_ = sql; }
    // The type of this column, not that of the wrapped ref.
    Text getDataType() const override { return dtype_; }
    void setDataType(const Text& type) { dtype_ = type; }

    // Whether it is calculated. Only then an aggregate without a formula still has a text.
    virtual bool isCalculated() const { return false; }

    void clear() override;

protected:
    void describe(Fields& f) override;
    // A derived column adds its own after these.
    virtual void describeAttributes(Fields& f);

private:
    Text alias_;
    Text caption_;
    std::int32_t width_ = 1;
    bool visible_ = true;
    bool valid_ = true;
    bool sql_ = true;
    Text dtype_ = XSchema::STRING;
};

}  // namespace fl
