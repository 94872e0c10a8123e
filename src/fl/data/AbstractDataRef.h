#pragma once

#include "fl/data/DataRef.h"

namespace fl {

// What every ref shares. Each read clears the ref first.
class AbstractDataRef : public DataRef
{
    CLASS_NAME(AbstractDataRef, DataRef, "quorvane.fl.data.AbstractDataRef")
public:
    // Kinds of refs, as bits.
    static constexpr int NONE = 0;
    static constexpr int DIMENSION = 1;
    static constexpr int MEASURE = 2;
    static constexpr int CUBE = 4;
    static constexpr int MODEL = 8;
    static constexpr int TIME = 16;
    static constexpr int CUBE_DIMENSION = CUBE | DIMENSION;
    static constexpr int CUBE_MEASURE = CUBE | MEASURE;
    static constexpr int CUBE_TIME_DIMENSION = CUBE | TIME | DIMENSION;
    static constexpr int CUBE_MODEL_DIMENSION = CUBE | MODEL | DIMENSION;
    static constexpr int CUBE_MODEL_TIME_DIMENSION = CUBE | MODEL | TIME | DIMENSION;
    static constexpr int AGG_CALC = 32;

    // A new ref of the class that the element names; none for a class that nobody registered.
    static Ref<DataRef> createDataRef(const Xml& element);
    // The same for a list that ends at the first ref that can't be read: false for such a ref.
    static bool readDataRef(const Xml& element, Ref<DataRef>& ref);

    int getRefType() const override { return NONE; }
    Text getDefaultFormula() const override { return {}; }
    bool isExpression() const override { return false; }
    Text getEntity() const override { return {}; }
    Text getAttribute() const override { return {}; }
    bool isEntityBlank() const override { return false; }
    Text getName() const override { return {}; }
    Text getDataType() const override { return {}; }
    Text toView() const override;
    Text toString() const override { return {}; }

    bool equals(const Value&) const override { return false; }
    double compareTo(const Value&) const override { return -1; }

    virtual void clear() {}
    bool parseXML(const Xml& element) override;
    bool parseData(ByteReader& bytes) override;

protected:
    // Whether the server gave the ref a text to display, which it may do for any.
    void describe(Fields& f) override;
    bool hasView() const;
    // Whether the other is a ref of the same entity and attribute, whatever its class: the equality of most
    // refs.
    bool isSameColumn(const Value& other) const;

    Text view_;
};

}  // namespace fl
