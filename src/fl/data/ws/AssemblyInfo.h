#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Geometry.h"

namespace fl {

// The model of one object that is placed on a sheet. Each read starts from a cleared info.
class AssemblyInfo : public XMLCloneable,
                     public AssetObject,
                     public DataSerializable,
                     public platform::HasEquals,
                     public platform::HasText
{
    CLASS_NAME(AssemblyInfo, XMLCloneable, "quorvane.fl.data.ws.AssemblyInfo",
               "quorvane.uql.asset.internal.AssemblyInfo")
public:
    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    // The place of the top left cell, from 1 on, and the size in cells.
    const Position& getPosition() const { return position_; }
    void setPosition(const Position& position) { position_ = position; }
    const Dimension& getSize() const { return size_; }
    void setSize(const Dimension& size) { size_ = size; }
    virtual bool isVisible() const { return isVisible_; }
    virtual void setVisible(bool flag) { isVisible_ = flag; }
    virtual bool isEditable() const { return isEditable_; }
    void setEditable(bool flag) { isEditable_ = flag; }
    // Whether it is the one that its sheet stands for.
    bool isPrimary() const { return isPrimary_; }
    void setPrimary(bool flag) { isPrimary_ = flag; }

    // A subclass resets its own fields after its parent's.
    virtual void clear();

    bool parseXML(const Xml& element) override;
    // The element inside the binary data; a subclass may have more behind it.
    bool parseData(ByteReader& bytes) override;
    // Whether both write the same element.
    bool equals(const Value& other) const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;
    // A child whose text may be empty and keeps its line ends.
    static void describeText(Fields& f, const char* name, Text& text);

private:
    Text name_;
    Position position_{1, 1};
    Dimension size_{1, 1};
    bool isVisible_ = true;
    bool isEditable_ = true;
    bool isPrimary_ = false;
};

}  // namespace fl
