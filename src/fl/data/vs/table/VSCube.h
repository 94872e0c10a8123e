#pragma once

#include "fl/XConstants.h"
#include "fl/XMLCloneable.h"
#include "fl/data/vs/table/XCube.h"
#include "fl/util/Comparable.h"

namespace fl {

// What a level and a measure share: a name and a column.
class VSCubeMember : public XMLCloneable, public XCubeMember, public platform::HasText
{
    CLASS_NAME(VSCubeMember, XMLCloneable, "quorvane.fl.data.vs.VSCubeMember")
public:
    Text getName() const override { return name_; }
    void setName(const Text& name) { name_ = name; }
    Ref<DataRef> getDataRef() const override { return ref_; }
    void setDataRef(const Ref<DataRef>& ref) { ref_ = ref; }
    Text getType() const override;
    Text getFolder() const override { return {}; }

protected:
    void describe(Fields& f) override;

private:
    Ref<DataRef> ref_;
    Text name_ = u"";
};

class VSMeasure : public VSCubeMember
{
    CLASS_NAME(VSMeasure, VSCubeMember, "quorvane.fl.data.vs.VSMeasure", "quorvane.uql.viewsheet.VSMeasure")
public:
    Text toText() const override;

protected:
    void describe(Fields& f) override;
};

// A level of a dimension.
class VSDimensionMember : public VSCubeMember, public Comparable
{
    CLASS_NAME(VSDimensionMember, VSCubeMember, "quorvane.fl.data.vs.VSDimensionMember",
               "quorvane.uql.viewsheet.VSDimensionMember")
public:
    // A member without a name has that of its column, for a date with the option: "Year(Ordered)".
    Text getName() const override;
    // A date group of `XConstants`.
    double getDateOption() const { return option_; }
    void setDateOption(double option) { option_ = option; }
    double getMapLayerID() const { return layerId_; }
    void setMapLayerID(double id) { layerId_ = id; }

    Text toText() const override;
    bool equals(const Value& other) const override;
    double compareTo(const Value&) const override { return 0; }

protected:
    void describe(Fields& f) override;

private:
    double option_ = XConstants::YEAR_DATE_GROUP;
    double layerId_ = 0;
};

// Levels from the coarsest to the finest, no name twice.
class VSDimension : public XMLCloneable, public XDimension, public Comparable, public platform::HasText
{
    CLASS_NAME(VSDimension, XMLCloneable, "quorvane.fl.data.vs.VSDimension",
               "quorvane.uql.viewsheet.VSDimension")
public:
    Text getName() const override { return name_; }
    void setName(const Text& name) { name_ = name; }

    int getLevelCount() const override { return levels_->size(); }
    IRef<XCubeMember> getLevelAt(int index) const override;
    int getScope(const Text& name) const override;
    bool containsDataRef(const Ref<DataRef>& ref) const;
    // Does nothing when there is a level of that name.
    void addLevel(const Ref<VSCubeMember>& level);
    // First removes a level of that name, so that `index` counts without it.
    void addLevelAt(int index, const Ref<VSCubeMember>& level);
    void removeLevel(const Text& name);
    void removeLevelAt(int index) { levels_->removeAt(index); }

    Text toText() const override;
    bool equals(const Value& other) const override;
    double compareTo(const Value&) const override { return 0; }

protected:
    void describe(Fields& f) override;

private:
    Text name_;
    List<Ref<VSCubeMember>> levels_ = make<ListObject<Ref<VSCubeMember>>>();
};

// The cube that a crosstab or a chart is bound to.
class VSCube : public XMLCloneable, public XCube, public platform::HasText
{
    CLASS_NAME(VSCube, XMLCloneable, "quorvane.fl.data.vs.VSCube", "quorvane.uql.viewsheet.VSCube")
public:
    Text getName() const override { return name_; }
    void setName(const Text& name) { name_ = name; }

    const List<Ref<VSDimension>>& getDimensions() const override { return dimensions_; }
    void setDimensions(const List<Ref<VSDimension>>& dimensions) { dimensions_ = dimensions; }
    Ref<VSDimension> getDimension(const Text& name) const override;
    const List<Ref<VSMeasure>>& getMeasures() const override { return measures_; }
    void setMeasures(const List<Ref<VSMeasure>>& measures) { measures_ = measures; }
    Ref<VSMeasure> getMeasure(const Text& name) const override;
    // Makes a measure for each column that no dimension has.
    void resetMeasures(const List<Ref<DataRef>>& refs);
    void clear();

    Text toText() const override;
    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;

private:
    Text name_ = u"";
    List<Ref<VSDimension>> dimensions_ = make<ListObject<Ref<VSDimension>>>();
    List<Ref<VSMeasure>> measures_ = make<ListObject<Ref<VSMeasure>>>();
};

}  // namespace fl
