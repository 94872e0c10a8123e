#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

class ToolTipContainer;

// A table of a worksheet, as the tree of its tables shows it.
class TableAssemblyEntry : public XMLCloneable,
                           public AssetObject,
                           public DataSerializable,
                           public platform::HasEquals
{
    CLASS_NAME(TableAssemblyEntry, XMLCloneable, "quorvane.fl.data.TableAssemblyEntry",
               "quorvane.report.composition.TableAssemblyEntry")
public:
    // Kinds of tables; each has exactly one.
    static constexpr int PLAIN = 1;
    static constexpr int MERGEJOIN = 2;
    static constexpr int CROSSJOIN = 4;
    static constexpr int UNION = 8;
    static constexpr int MINUS = 16;
    static constexpr int INTERSECT = 32;
    static constexpr int MIRROR = 64;
    static constexpr int ROTATED = 128;
    static constexpr int EMBEDED = 256;
    static constexpr int SUBQUERY = 512;
    static constexpr int JOIN = 1024;
    static constexpr int UNPIVOT = 2048;

    double getType() const { return type_; }
    void setType(double type) { type_ = type; }
    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    const Text& getPath() const { return path_; }
    void setPath(const Text& path) { path_ = path; }
    // Where the table stands on the grid of the worksheet.
    const std::optional<Position>& getPosition() const { return position_; }
    void setPosition(const std::optional<Position>& position) { position_ = position; }
    const Ref<ToolTipContainer>& getTipContainer() const { return container_; }
    void setTipContainer(const Ref<ToolTipContainer>& container) { container_ = container; }
    bool isAggregateDefined() const { return isAggregate_; }
    void setAggregate(bool defined) { isAggregate_ = defined; }
    bool isConditionDefined() const { return isCondition_; }
    void setCondition(bool defined) { isCondition_ = defined; }
    bool isSubqueryDefined() const { return isSubquery_; }
    void setSubquery(bool defined) { isSubquery_ = defined; }

    // What a tree finds the entry by. It stays as it was when first asked for.
    const Text& toIdentifier() const;
    // Sub-queries don't count.
    bool equals(const Value& other) const override;

    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    double type_ = kNaN;
    Text name_;
    Ref<ToolTipContainer> container_;
    bool isAggregate_ = false;
    bool isCondition_ = false;
    bool isSubquery_ = false;
    Text path_;
    std::optional<Position> position_;
    mutable Text identifier_;
};

}  // namespace fl
