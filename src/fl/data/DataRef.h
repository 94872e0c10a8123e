#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Comparable.h"

namespace fl {

// One column that something is bound to: of a table, a condition, a chart. It travels as an element `dataRef`
// of the class that it names.
class DataRef : public XMLCloneable, public Comparable, public DataSerializable, public platform::HasText
{
    CLASS_NAME(DataRef, XMLCloneable, "quorvane.fl.data.DataRef")
public:
    // The bits of `AbstractDataRef`.
    virtual int getRefType() const = 0;
    // The name of the aggregate formula that the column defaults to.
    virtual Text getDefaultFormula() const = 0;
    // Whether the column is computed.
    virtual bool isExpression() const = 0;
    // The table and the column part of the name, and both together.
    virtual Text getEntity() const = 0;
    virtual Text getAttribute() const = 0;
    virtual bool isEntityBlank() const = 0;
    virtual Text getName() const = 0;
    // A name of `XSchema`.
    virtual Text getDataType() const = 0;
    // What the user sees.
    virtual Text toView() const = 0;
    // What a column that has captions is called in texts; none for others.
    virtual Text getCaption() const { return {}; }
    virtual Text toString() const = 0;

    Text toText() const final { return toString(); }
};

// A ref around another one.
class DataRefWrapper
{
public:
    virtual Ref<DataRef> getDataRef() const = 0;

protected:
    ~DataRefWrapper() = default;
};

// A ref that puts the values of another one into ranges.
class RangeRef
{
public:
    virtual Ref<DataRef> getDataRef() const = 0;
    virtual void setDataRef(const Ref<DataRef>& ref) = 0;

protected:
    ~RangeRef() = default;
};

}  // namespace fl
