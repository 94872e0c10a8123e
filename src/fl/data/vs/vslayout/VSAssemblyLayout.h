#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Geometry.h"

namespace fl {

class VSAssemblyInfo;

// Where an object stands in a layout.
class VSAssemblyLayout : public XMLCloneable, public AssetObject
{
    CLASS_NAME(VSAssemblyLayout, XMLCloneable, "quorvane.fl.data.vs.vslayout.VSAssemblyLayout",
               "quorvane.uql.viewsheet.vslayout.VSAssemblyLayout")
public:
    explicit VSAssemblyLayout(const Text& name = {}, const Position& position = {},
                              const Dimension& size = {})
        : name_(name), position_(position), size_(size)
    {}

    // The name of the object.
    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    // In pixels, with fractions where the entry was scaled.
    const Position& getPosition() const { return position_; }
    void setPosition(const Position& position) { position_ = position; }
    const Dimension& getSize() const { return size_; }
    void setSize(const Dimension& size) { size_ = size; }
    void scale(double factor);
    // Whether the object is a calendar that shows two side by side.
    void setDoubleCalendar(bool flag) { isDoubleCalendar_ = flag; }

    // The model of an object that stands in this layout alone.
    virtual Ref<VSAssemblyInfo> getInfo() const { return {}; }
    virtual void setInfo(const Ref<VSAssemblyInfo>&) {}

protected:
    void describe(Fields& f) override;

private:
    Text name_;
    Position position_;
    Dimension size_;
    bool isDoubleCalendar_ = false;
};

// A text or an image that the author put into the header or footer of a page.
class VSEditableAssemblyLayout : public VSAssemblyLayout
{
    CLASS_NAME(VSEditableAssemblyLayout, VSAssemblyLayout,
               "quorvane.fl.data.vs.vslayout.VSEditableAssemblyLayout",
               "quorvane.uql.viewsheet.vslayout.VSEditableAssemblyLayout")
public:
    explicit VSEditableAssemblyLayout(const Ref<VSAssemblyInfo>& info = {}, const Text& name = {},
                                      const Position& position = {}, const Dimension& size = {});

    Ref<VSAssemblyInfo> getInfo() const override { return info_; }
    void setInfo(const Ref<VSAssemblyInfo>& info) override { info_ = info; }

protected:
    void describe(Fields& f) override;

private:
    Ref<VSAssemblyInfo> info_;
};

}  // namespace fl
