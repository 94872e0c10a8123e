#pragma once

#include "fl/data/AbstractDataRef.h"

namespace fl {

// A plain column: an attribute, mostly of an entity.
class AttributeRef : public AbstractDataRef
{
    CLASS_NAME(AttributeRef, AbstractDataRef, "quorvane.fl.data.AttributeRef",
               "quorvane.uql.erm.AttributeRef")
public:
    explicit AttributeRef(const Text& entity = {}, const Text& attribute = {})
        : entity_(entity), attribute_(attribute)
    {}

    int getRefType() const override { return refType_; }
    void setRefType(int bits) { refType_ = bits; }
    Text getDefaultFormula() const override { return formula_; }
    void setDefaultFormula(const Text& formula) { formula_ = formula; }
    // Shown in place of the name.
    Text getCaption() const override { return caption_ ? caption_ : getName(); }
    void setCaption(const Text& caption) { caption_ = caption; }
    Text getEntity() const override { return entity_; }
    void setEntity(const Text& entity) { entity_ = entity; }
    Text getAttribute() const override { return attribute_; }
    void setAttribute(const Text& attribute) { attribute_ = attribute; }
    bool isEntityBlank() const override { return entity_.isNoneOrEmpty(); }
    Text getName() const override;
    Text getDataType() const override;
    Text toView() const override;
    Text toString() const override;

    bool equals(const Value& other) const override { return isSameColumn(other); }
    // Orders by entity, refs without one first, then by attribute.
    double compareTo(const Value& other) const override;

    void clear() override;
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;
    // Reads all that stands before the view in the binary form. A subclass goes on after it.
    virtual void parseAttributes(ByteReader& bytes);

    Text caption_;
    Text entity_;
    Text attribute_;
    std::int32_t refType_ = NONE;
    Text formula_;
};

}  // namespace fl
