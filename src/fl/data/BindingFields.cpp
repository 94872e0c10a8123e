/*
 * Gives report fields a source beside their column or formula, and stores both. BaseField and
 * FormulaField call the shared describeSource from their own describe, after the parent's part,
 * and pass the attribute name for the kind of source. BaseField also extends the binary form and
 * lets sources take part in equality. FormulaField holds a script apart from the inherited
 * expression, which carries it when the field is read or written.
 */
#include "fl/data/BindingFields.h"

#include "fl/data/AssetEntry.h"
#include "fl/util/Fields.h"

namespace fl {

Text SourceField::getSourceDescription(bool full) const
{
    const Text source = getSource(full);
    const bool isAsset = source.view().contains(u'^');
    return isAsset ? AssetEntry::createAssetEntry0(source)->getDescription() : source;
}

void SourceField::describeSource(Fields& f, const char* typeName)
{
    f.attribute("source", source_);
    // A field without a source is written with neither prefix nor kind, while a read looks for
    // both regardless.
    if (f.isWriting() && !source_)
        return;
    f.attribute("prefix", prefix_);
    f.filled().kept().attribute(typeName, type_);
}

bool SourceField::isSameSource(const SourceField& other) const
{
    // An unset kind is NaN, which == finds unequal even to itself, so a plain comparison would
    // tell apart two fields with unset kinds.
    return source_ == other.source_ && prefix_ == other.prefix_ && platform::sameNumber(type_, other.type_);
}

void BaseField::clear()
{
    AttributeRef::clear();
    visible_ = true;
    groupField_ = false;
    order_ = 0;
    dtype_ = XSchema::STRING;
    source_ = {};
}

void BaseField::describe(Fields& f)
{
    AttributeRef::describe(f);
    f.unlessFalse().attribute("visible", visible_);
    f.unlessFalse().attribute("groupField", groupField_);
    f.attribute("dataType", dtype_);
    f.filled().attribute("order", order_);
    describeSource(f, "type");
    f.filled().attribute("defVis", defVisible_);
    f.filled().attribute("originalEntity", originalEntity_);
}

void BaseField::parseAttributes(ByteReader& bytes)
{
    AttributeRef::parseAttributes(bytes);
    visible_ = bytes.readFlag();
    groupField_ = bytes.readFlag();
    dtype_ = bytes.readText();
    order_ = bytes.readInt32();
    if (!bytes.readFlag()) {
        source_ = bytes.readText();
        prefix_ = bytes.readText();
        type_ = bytes.readInt32();
    }
}

bool BaseField::equals(const Value& other) const
{
    const auto field = other.object<BaseField>();
    // A missing source on either side matches any source. For one column, fields from sources A
    // and B differ, yet both equal the field without a source, so equality here is not transitive.
    const bool haveSources = field && source_ && field->source_;
    return AttributeRef::equals(other) && (!haveSources || isSameSource(*field));
}

FormulaField::FormulaField(const Text& name, const Text& expression) : ExpressionRef({}, name)
{
    setExpression(expression);
}

void FormulaField::clear()
{
    ExpressionRef::clear();
    script_ = {};
    formulaType_ = SCRIPT;
    order_ = 0;
}

void FormulaField::describe(Fields& f)
{
    // The parent stores expression_, so the script has to be there before its describe runs, and
    // is taken back after a read. With no script set, the expression is written as it stands.
    if (f.isWriting() && script_)
        expression_ = script_;
    ExpressionRef::describe(f);
    if (f.isReading())
        script_ = expression_;

    f.unlessFalse().attribute("visible", visible_);
    f.always().attribute("dataType", dtype_);
    f.attribute("order", order_);
    f.always().attribute("formulaType", formulaType_);
    // The attribute has two names, and this one counts more.
    if (const Text type = f.xml().attribute("type"); f.isReading() && type.isFilled())
        formulaType_ = type;
    f.attribute("fake", fake_);
    // Only a plain field keeps the kind of its source when none comes.
    if (f.isReading())
        type_ = kNaN;
    // In this element "type" already means the kind of formula, so the kind of source needs
    // another name than in BaseField.
    describeSource(f, "sourceType");
    f.filled().attribute("defVis", defVisible_);
}

bool FormulaField::equalsContent(const Value& other) const
{
    const auto field = other.object<FormulaField>();
    return field && equals(other) && script_ == field->script_ && dtype_ == field->dtype_ &&
           formulaType_ == field->formulaType_;
}

}  // namespace fl
