/*
 * Reads, compares and finds the values of a selection. Each class adds to what its base reads: a
 * label and a value, then state and measure, then a list of children. That list reads further
 * values in turn, so a whole tree comes from one call on its root. Paths of indexes or labels are
 * followed by one shared walk.
 */
#include "fl/data/vs/selection/SelectionValue.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/selection/SelectionList.h"
#include "fl/util/Codings.h"
#include "fl/util/Fields.h"

namespace fl {

using platform::textOf;

bool VSValue::equals(const Value& other) const
{
    const Ref<VSValue> value = other.object<VSValue>();
    return value && label_ == value->label_ && value_ == value->value_;
}

Text VSValue::toText() const
{
    return u"VSValue: [" + textOf(label_) + u", " + textOf(value_) + u"]";
}

void VSValue::describe(Fields& f)
{
    f.element("VSValue");
    f.allEscaped().child("label2", label_);
    // Without a value, the label is the value. An empty element is the empty value: a blank cell that has a
    // label.
    f.emptyAsText().allEscaped().child("value2", value_, label_);
}

bool VSValue::parseData(ByteReader& bytes)
{
    // A flag is true when what would follow it is absent.
    label_ = bytes.readFlag() ? Text() : bytes.readLongText();
    // Falls back to the label read just above, so the label must come first. With the label
    // "Texas" and a true flag, the value is "Texas" too.
    value_ = bytes.readFlag() ? label_ : bytes.readLongText();
    return true;
}

bool SelectionValue::equals(const Value& other) const
{
    const Ref<SelectionValue> value = other.object<SelectionValue>();
    return value && VSValue::equals(other) && level_ == value->level_ && state_ == value->state_ &&
           measureLabel_ == value->measureLabel_ && measure_ == value->measure_;
}

Text SelectionValue::toText() const
{
    return u"[" + textOf(getLabel()) + u", " + textOf(getValue()) + u": " + textOf(state_) + u", " +
           textOf(level_) + u", " + textOf(format_) + u"]";
}

void SelectionValue::describe(Fields& f)
{
    VSValue::describe(f);

    f.attribute("state", state_);
    f.attribute("level", level_);
    f.real().attribute("mvalue", measure_);
    f.received().attribute("format", formatIndex_, -1);
    f.child("mlabel", measureLabel_);
}

bool SelectionValue::parseData(ByteReader& bytes)
{
    // The order is that of the bytes: the numbers of this class, the texts of the base, and last
    // the measure's label.
    state_ = bytes.readInt32();
    level_ = bytes.readInt32();
    formatIndex_ = bytes.readFlag() ? -1 : bytes.readInt32();
    measure_ = bytes.readFloat64();
    VSValue::parseData(bytes);
    measureLabel_ = bytes.readFlag() ? Text() : bytes.readText();
    return true;
}

CompositeSelectionValue::CompositeSelectionValue(const Text& label, const Text& value)
    : SelectionValue(label, value), list_(make<SelectionList>())
{}

namespace {

// Walks down a path of parts, each found in the list of the value before it.
template <class Find>
Ref<SelectionValue> walk(Ref<SelectionList> list, QStringView path, QStringView delimiter, Find find)
{
    // For "3.1", takes the value at 3 in the first list, then the one at 1 in that node's list. A
    // node whose list is null ends the loop with none.
    while (list) {
        const qsizetype end = path.indexOf(delimiter);
        const Ref<SelectionValue> value = find(*list, Text(end < 0 ? path : path.first(end)));
        const auto* node = dynamic_cast<CompositeSelectionValue*>(value.get());
        // A missing value is no node either, so a part that isn't found gives none at once. A
        // plain value is returned even when parts are left.
        if (end < 0 || !node)
            return value;
        list = node->getSelectionList();
        path = path.sliced(end + delimiter.size());
    }
    return {};
}

}  // namespace

Ref<SelectionValue> CompositeSelectionValue::getNode(const Text& pid) const
{
    return walk(list_, pid.view(), u".", [](const SelectionList& list, const Text& part) {
        const double index = platform::readInt(part);
        // A part that is no number finds nothing, nor does an index outside the list. Indexes
        // count from 0.
        return std::isnan(index) ? Ref<SelectionValue>() : list.getSelectionValue(platform::toInt32(index));
    });
}

Ref<SelectionValue> CompositeSelectionValue::getNodePPath(const Text& ppath) const
{
    return walk(list_, ppath.view(), PPATH_DELIMITER,
                [](const SelectionList& list, const Text& part) { return list.getSelectionValue(part); });
}

Text CompositeSelectionValue::toText() const
{
    return SelectionValue::toText() + u"[" + textOf(list_) + u"]";
}

void CompositeSelectionValue::describe(Fields& f)
{
    SelectionValue::describe(f);

    f.kept().object("SelectionList", list_);
}

bool CompositeSelectionValue::parseData(ByteReader& bytes)
{
    SelectionValue::parseData(bytes);
    // Unlike the other flags this one is true when the list follows.
    if (bytes.readFlag()) {
        // When no list follows, the node keeps the one it has, which in a new node is the empty
        // one from the constructor.
        list_ = make<SelectionList>();
        list_->parseData(bytes);
    }
    return true;
}

}  // namespace fl
