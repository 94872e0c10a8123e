/*
 * Holds an and/or expression without a tree: nesting exists only as the level on each row. The
 * levels of the junctions carry the structure, and fixConditions derives those of the conditions
 * from them after a removal or a change of depth. An edit by index checks its row, changes rows_
 * and then fires an event, unless remove is told not to; reading goes through append and is
 * silent. The steps of two depend on conditions and junctions taking turns.
 */
#include "fl/data/ConditionList.h"

#include "fl/ContextManager.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ExpressionRef.h"
#include "fl/data/UserVariable.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

Text ConditionRow::indentation() const
{
    return Text(QString(4 * level, u'.'));
}

void JunctionOperator::describe(Fields& f)
{
    f.plainElement("junction");
    f.kept().attribute("junction", junction);
    f.kept().attribute("level", level);
}

Text JunctionOperator::toText() const
{
    return indentation() + u"[" + ContextManager::getString(junction == AND ? Text(u"and") : Text(u"or")) +
           u"]";
}

// Drops the raw copy too: write prefers unknown_, so a copy left behind would go out in place of
// the new condition.
void ConditionItem::setXCondition(const IRef<XCondition>& condition)
{
    condition_ = condition;
    unknown_ = {};
}

// Gives null when the item has no condition, as after reading an unknown class, and throws only
// when there is one of another kind.
Ref<Condition> ConditionItem::getCondition() const
{
    const Ref<Condition> condition(dynamic_cast<Condition*>(condition_.object().get()));
    if (condition_ && !condition)
        throw std::runtime_error("Unsupported method called!");
    return condition;
}

Text ConditionItem::getFieldName(const Text& variable) const
{
    for (const Value& value : *getCondition()->getValues()) {
        if (const auto held = value.object<UserVariable>(); held && held->getName() == variable)
            return held->getChoiceQuery();
    }
    return {};
}

void ConditionItem::setFieldName(const Text& variable, const Text& query)
{
    for (const Value& value : *getCondition()->getValues()) {
        if (const auto held = value.object<UserVariable>(); held && held->getName() == variable)
            held->setChoiceQuery(query);
    }
}

void ConditionItem::clear()
{
    attr.reset();
    level = 0;
    setXCondition(make<Condition>(u"string"));
}

void ConditionItem::describe(Fields& f)
{
    f.plainElement("condition");
    if (f.isReading())
        read(f.xml());
    else if (f.isWriting())
        write(f);
}

void ConditionItem::read(const Xml& element)
{
    clear();
    level = platform::toInt32(platform::readInt(element.attributeBytes("level")));
    const bool isPlain = !element.hasAttribute("class");
    setXCondition(IRef<XCondition>(Tool::createObject(
        isPlain ? Condition::kClass.serverName() : element.attributeBytes("class"), element)));
    // Has to follow setXCondition, which empties unknown_. The column is still read below, so the
    // row can be shown.
    if (!condition_)
        unknown_ = element.clone();
    readColumn(element);
}

void ConditionItem::readColumn(const Xml& element)
{
    // Older lists have the column in two attributes.
    const Text entity = element.attribute("entity");
    const Text attribute = element.attribute("attribute");
    // With entity a:b and attribute c, the ref gets a:b as its datasource and c as its name.
    if (entity.view().contains(u':'))
        attr = make<ExpressionRef>(entity, attribute);
    else if (attribute)
        attr = make<AttributeRef>(entity.isFilled() ? entity : Text(), attribute);

    for (const Xml& child : named(element, "dataRef")) {
        if (!attr || child.attribute("attribute").isFilled())
            attr = Condition::columnOf(child);
    }
    if (!attr)
        attr = make<AttributeRef>(Text(), u"");
}

void ConditionItem::write(Fields& f) const
{
    Xml element = f.xml();
    if (unknown_) {
        for (const auto& [name, value] : unknown_.attributes())
            element.setAttribute(name.c_str(), value);
        // Set after the copied attributes, which may include the level as it was read; list edits
        // can have changed it since.
        element.setAttribute("level", level);
        for (const Xml& child : unknown_.children())
            element.append(child.clone());
        return;
    }
    if (condition_)
        element.setAttribute("class", Text::fromUtf8(condition_.object()->classInfo().serverName()));
    element.setAttribute("level", level);
    if (condition_)
        condition_->describeCondition(f);
    if (attr)
        attr->writeXML(element);
}

bool ConditionItem::equals(const Value& other) const
{
    const auto item = other.object<ConditionItem>();
    return item && level == item->level && looseEquals(attr, item->attr) &&
           looseEquals(condition_.object(), item->condition_.object());
}

Text ConditionItem::textWith(const Text& column) const
{
    return indentation() + u"[" + column + u"]" + (condition_ ? condition_->toText() : Text());
}

Text ConditionItem::toText() const
{
    return textWith(attr ? attr->getCaption().orElse(attr->toString()) : Text());
}

Text ConditionItem::toView() const
{
    return textWith(attr ? attr->toView() : Text());
}

void ConditionList::describe(Fields& f)
{
    // Nobody nests conditions deeper, but a wrong reply may say more.
    constexpr int kDeepest = 100;

    f.plainElement("conditions");
    Text version = u"9_5";
    f.sent().attribute("version", version);

    if (f.isWriting()) {
        for (const Ref<ConditionRow>& row : rows_)
            row->writeXML(f.xml());
    } else if (f.isReading()) {
        for (const Xml& element : elements(f.xml())) {
            if (element.is("condition"))
                append(make<ConditionItem>());
            else if (element.is("junction"))
                append(make<JunctionOperator>());
            else
                continue;
            // The level is clamped after parseXML, which sets it: 150 becomes 100 and -3 becomes
            // 0.
            rows_.back()->parseXML(element);
            rows_.back()->level = std::clamp(rows_.back()->level, 0, kDeepest);
        }
    }
}

// Turns an index outside the list into null. The lookups below build on this, so callers may ask
// for index - 1 or index + 2 without checking bounds.
Ref<ConditionRow> ConditionList::row(int index) const
{
    return index >= 0 && index < getSize() ? rows_[std::size_t(index)] : Ref<ConditionRow>();
}

Ref<ConditionItem> ConditionList::getCondition(int index) const
{
    return Ref<ConditionItem>(dynamic_cast<ConditionItem*>(row(index).get()));
}

Ref<JunctionOperator> ConditionList::getJunction(int index) const
{
    return Ref<JunctionOperator>(dynamic_cast<JunctionOperator*>(row(index).get()));
}

Ref<DataRef> ConditionList::getAttribute(int index) const
{
    const Ref<ConditionItem> item = getCondition(index);
    return item ? item->attr : Ref<DataRef>();
}

int ConditionList::getLevel(int index) const
{
    const Ref<ConditionRow> found = row(index);
    return found ? found->level : 0;
}

bool ConditionList::containsAttribute(const Ref<DataRef>& column) const
{
    for (int i = 0; i < getSize(); ++i) {
        if (const Ref<DataRef> attribute = getAttribute(i); attribute && attribute->equals(column))
            return true;
    }
    return false;
}

bool ConditionList::setCondition(const Ref<ConditionItem>& item, int index)
{
    if (!isConditionItem(index))
        return false;
    // Taken before the old row is replaced; afterwards getLevel would return the item's own level.
    item->level = getLevel(index);
    rows_[std::size_t(index)] = item;
    fireEvent(u"ModifyCondition");
    return true;
}

void ConditionList::setJunction(const Ref<JunctionOperator>& junction, int index)
{
    if (!isJunctionOperator(index))
        return;
    junction->level = getLevel(index);
    rows_[std::size_t(index)] = junction;
    fireEvent(u"ModifyCondition");
}

void ConditionList::append(const Ref<ConditionRow>& row)
{
    rows_.push_back(row);
}

// The new rows take the level of the row at index, or of the last one for -1. An index with no row
// returns false and changes nothing, except that an empty list accepts 0 or less and leaves the
// junction out.
bool ConditionList::insert(const Ref<ConditionItem>& item, const Ref<JunctionOperator>& junction, int index)
{
    const bool isAtEnd = index == -1;
    if (rows_.empty() && index <= 0) {
        rows_.push_back(item);
    } else {
        const int neighbour = isAtEnd ? getSize() - 1 : index;
        if (!row(neighbour))
            return false;
        item->level = junction->level = getLevel(neighbour);
        const std::initializer_list<Ref<ConditionRow>> itemFirst = {item, junction};
        const std::initializer_list<Ref<ConditionRow>> junctionFirst = {junction, item};
        const auto place = isAtEnd ? rows_.end() : rows_.begin() + index;
        // Keeps the two kinds taking turns. Before a condition the pair goes in as item, junction;
        // before a junction, or after the last condition, as junction, item.
        rows_.insert(place, !isAtEnd && isConditionItem(index) ? itemFirst : junctionFirst);
    }
    fireEvent(u"insertCondition");
    return true;
}

void ConditionList::remove(int index, bool notify)
{
    if (!isConditionItem(index))
        return;

    const int last = getSize() - 1;
    if (last > 0) {
        // A condition is as deep as its deeper junction, so a left junction of another level means
        // that the right one joins it. With junction levels 0 and 1 on either side of index 2, the
        // condition has 1 and the junction at 3 goes. The first condition has only a right
        // junction, the last only a left one.
        const bool joinsNext = index == 0 || (index < last && getLevel(index - 1) != getLevel(index));
        const int junction = joinsNext ? index + 1 : index - 1;
        // Has to come before the erase, while the junction's level still tells which followers are
        // deeper. They come up one level as it goes.
        shift(junction, -1);
        const auto first = rows_.begin() + std::min(index, junction);
        rows_.erase(first, first + 2);
        fixConditions();
    } else {
        rows_.clear();
    }
    if (notify)
        fireEvent(u"removeCondition");
}

void ConditionList::clear()
{
    rows_.clear();
    fireEvent(u"removeAllCondition");
}

// Whether a junction on that side, before the first less deep one, has the same level.
bool ConditionList::hasLevelIn(int index, int step) const
{
    const int level = getLevel(index);
    // Deeper junctions are passed over and a shallower one ends the search. Going right from the
    // first of levels 0, 1, 0 finds the last; from the first of 1, 0, 1 the 0 stops it.
    for (int i = index + step; isJunctionOperator(i) && getLevel(i) >= level; i += step) {
        if (getLevel(i) == level)
            return true;
    }
    return false;
}

// Junctions sit two apart, hence the steps of 2. A junction alone at its level can't go deeper, as
// nothing would be left at the old level for it to nest in.
bool ConditionList::canIndent(int index) const
{
    return isJunctionOperator(index) && (hasLevelIn(index, -2) || hasLevelIn(index, 2));
}

void ConditionList::indent(int index)
{
    if (!canIndent(index))
        return;
    // The followers move first, because shift compares them with the junction's old level.
    // Indenting the first of 0, 1, 0 gives 0, 2, 0 and then 1, 2, 0; raised first, the junction
    // would leave the 1 behind.
    shift(index, 1);
    ++rows_[std::size_t(index)]->level;
    fixConditions();
    fireEvent(u"IndentCondition");
}

bool ConditionList::canUnindent(int index) const
{
    return isJunctionOperator(index) && getLevel(index) > 0;
}

void ConditionList::unindent(int index)
{
    if (!canUnindent(index))
        return;
    // Again before the junction's own change, or followers of its old level would move too.
    // Unindenting the first of 1, 2, 1 gives 1, 1, 1 and then 0, 1, 1.
    shift(index, -1);
    --rows_[std::size_t(index)]->level;
    fixConditions();
    fireEvent(u"UnindentCondition");
}

// Moves the deeper junctions that follow a junction, up to the first that isn't deeper.
void ConditionList::shift(int junction, int delta)
{
    for (int i = junction + 2; i < getSize() && getLevel(i) > getLevel(junction); i += 2)
        rows_[std::size_t(i)]->level += delta;
}

// A condition is as deep as the deeper of its junctions.
void ConditionList::fixConditions()
{
    // getLevel gives 0 beyond either end, so the outer conditions follow their one junction and a
    // lone condition falls to 0. Between junctions of 2 and 1 a condition gets 2.
    for (int i = 0; i < getSize(); i += 2)
        rows_[std::size_t(i)]->level = std::max({0, getLevel(i - 1), getLevel(i + 1)});
}

bool ConditionList::canMoveup(int index) const
{
    return isConditionItem(index) && isConditionItem(index - 2);
}

void ConditionList::moveup(int index)
{
    if (!canMoveup(index))
        return;
    exchange(index - 2, index);
    fireEvent(u"MoveupCondition");
}

bool ConditionList::canMovedown(int index) const
{
    // Moving down is the next condition moving up, so this checks both positions as well.
    return canMoveup(index + 2);
}

void ConditionList::movedown(int index)
{
    if (!canMovedown(index))
        return;
    exchange(index, index + 2);
    fireEvent(u"MovedownCondition");
}

void ConditionList::exchange(int a, int b)
{
    Ref<ConditionRow>& first = rows_[std::size_t(a)];
    Ref<ConditionRow>& second = rows_[std::size_t(b)];
    // Swapping the levels as well as the refs leaves each level at its position, so the junctions
    // still fit and fixConditions isn't needed.
    std::swap(first->level, second->level);
    first.swap(second);
}

bool ConditionList::equals(const Value& other) const
{
    const auto list = other.object<ConditionList>();
    if (!list || list->getSize() != getSize())
        return false;
    for (int i = 0; i < getSize(); ++i) {
        const Ref<JunctionOperator> junction = getJunction(i);
        const Ref<JunctionOperator> same = list->getJunction(i);
        const bool isSame = junction && same
                                ? junction->level == same->level && junction->junction == same->junction
                                : looseEquals(rows_[std::size_t(i)], list->rows_[std::size_t(i)]);
        if (!isSame)
            return false;
    }
    return true;
}

Text ConditionList::toText() const
{
    QStringList texts;
    for (const Ref<ConditionRow>& row : rows_)
        texts += row->toText().string();
    return Text(texts.join(u' '));
}

Ref<ValueList> ConditionList::toView() const
{
    const auto entries = make<ValueList>();
    for (const Ref<ConditionRow>& row : rows_)
        entries->add(recordOf({{u"label", row->toView()}, {u"data", row}}));
    return entries;
}

}  // namespace fl
