#include "fl/data/ws/ComposedTableAssemblyInfo.h"

#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

void ComposedTableAssemblyInfo::setSubIconized(const Text& table, bool iconized)
{
    if (iconized)
        iconized_.insert(table);
    else
        iconized_.erase(table);
}

void ComposedTableAssemblyInfo::describe(Fields& f)
{
    TableAssemblyInfo::describe(f);
    f.unlessFalse().attribute("hierarchical", hierarchical_);
    if (f.isWriting())
        writeTables(f.xml());
    else if (f.isReading())
        readTables(f.xml());
}

void ComposedTableAssemblyInfo::writeTables(Xml element) const
{
    if (!infos_)
        return;
    Tool::createXNode(element, "subTableInfos", infos_);
    Xml iconized = element.append("iconized");
    for (const Text& table : iconized_)
        Tool::createVNode(iconized, "table", table);
}

void ComposedTableAssemblyInfo::readTables(const Xml& element)
{
    if (const Xml tables = element.child("subTableInfos")) {
        infos_ = make<ListObject<Ref<TableAssemblyInfo>>>();
        for (const Xml& table : named(tables, "assemblyInfo"))
            infos_->add(Tool::createObject<TableAssemblyInfo>(table));
    }
    for (const Xml& table : named(element.child("iconized"), "table")) {
        if (const Text name = table.text())
            iconized_.insert(name);
    }
}

CompositeTableAssemblyInfo::Operators CompositeTableAssemblyInfo::getOperator(const Text& left,
                                                                              const Text& right) const
{
    for (const Link& link : operators_) {
        if (link.left == left && link.right == right)
            return link.operators;
    }
    return {};
}

CompositeTableAssemblyInfo::Operators CompositeTableAssemblyInfo::getOperator2(const Text& table) const
{
    for (const Link& link : operators_) {
        if (link.left == table || link.right == table)
            return link.operators;
    }
    return {};
}

void CompositeTableAssemblyInfo::setOperator(const Text& left, const Text& right, const Operators& operators)
{
    const auto found = std::find_if(operators_.begin(), operators_.end(), [&](const Link& link) {
        return link.left == left && link.right == right;
    });
    if (found == operators_.end() && operators)
        operators_.push_back({left, right, operators});
    else if (operators)
        found->operators = operators;
    else if (found != operators_.end())
        operators_.erase(found);
}

Text CompositeTableAssemblyInfo::nameAt(int index) const
{
    const Ref<TableAssemblyInfo>& info = getTableAssemblyInfos()->at(index);
    return info ? info->getName() : Text();
}

CompositeTableAssemblyInfo::Operators CompositeTableAssemblyInfo::getOperatorByIndex(int index) const
{
    return getOperator(nameAt(index), nameAt(index + 1));
}

void CompositeTableAssemblyInfo::setOperatorByIndex(int index, const Operators& operators)
{
    setOperator(nameAt(index), nameAt(index + 1), operators);
}

void CompositeTableAssemblyInfo::describe(Fields& f)
{
    ComposedTableAssemblyInfo::describe(f);
    if (f.isWriting()) {
        Xml element = f.xml();
        Xml list = element.append("operators");
        for (const Link& link : operators_) {
            Xml entry = list.append("pairOperator");
            Xml pair = entry.append("pair");
            if (link.left)
                Tool::createVNode(pair, "leftTableAssembly", link.left);
            if (link.right)
                Tool::createVNode(pair, "rightTableAssembly", link.right);
            link.operators->writeXML(entry);
        }
    } else if (f.isReading()) {
        for (const Xml& entry : named(f.xml().child("operators"), "pairOperator")) {
            const Xml pair = entry.child("pair");
            const auto operators = make<TableAssemblyOperator>();
            operators->parseXML(entry.child("tableAssemblyOperator"));
            setOperator(Tool::parseVNode(pair, "leftTableAssembly"),
                        Tool::parseVNode(pair, "rightTableAssembly"), operators);
        }
    }
}

}  // namespace fl
