#include "fl/widget/list/CalculationActions.h"

#include "fl/ContextManager.h"

namespace fl {

namespace {

using Actions = std::vector<IRef<IMenuAction>>;

bool isTrue(const AssetEntry& entry, const Text& property)
{
    return entry.getObjProperty(property) == u"true";
}

// An entry names its parent as a folder, but the parent of a column may be a table.
Ref<AssetEntry> parentOf(const AssetTreeModel& model, const AssetEntry& entry)
{
    const Ref<AssetEntry> parent = entry.getParent();
    if (!parent)
        return {};
    if (const Ref<AssetEntry> folder = model.getEntry(parent->toIdentifier()))
        return folder;
    const Ref<AssetEntry> table =
        make<AssetEntry>(parent->scope, AssetEntry::TABLE, parent->path, parent->user);
    const Ref<AssetEntry> known = model.getEntry(table->toIdentifier());
    return known ? known : parent;
}

List<Ref<AssetTreeNode>> nodesOf(const Ref<AssetTreeNode>& node)
{
    return node ? node->getNodes() : nullptr;
}

Actions known(std::initializer_list<IRef<IMenuAction>> actions)
{
    Actions known(actions);
    std::erase_if(known, [](const IRef<IMenuAction>& action) { return !action; });
    return known;
}

Actions changes(const CalculatedField& field)
{
    CalculationActions& make = CalculationActions::get();
    return known({make.editField(field), make.removeField(field)});
}

}  // namespace

Actions getCalculationActions(const AssetTreeModel& model, CalculatedField field)
{
    const Ref<AssetEntry> entry = field.entry;
    // Objects in an embedded viewsheet have no calculated fields.
    if (!entry || field.objectName.string().contains(u'.'))
        return {};

    CalculationActions& make = CalculationActions::get();
    if (Tool::couldCreateCubeMeasure(entry)) {
        // A cube has its dimensions first, and then its measures.
        const List<Ref<AssetTreeNode>> parts = nodesOf(model.getNode(entry->toIdentifier()));
        field.cubeMeasures = parts && parts->size() > 1 ? nodesOf(parts->at(1)) : nullptr;
        return known({make.newField(field)});
    }
    if (Tool::couldEditCubeMeasure(entry)) {
        const Ref<AssetEntry> parent = parentOf(model, *entry);
        field.cubeMeasures = parent ? nodesOf(model.getNode(parent->toIdentifier())) : nullptr;
        return changes(field);
    }

    if (entry->isFolder()) {
        const Text name = entry->getName();
        const bool isDimensions = name == ContextManager::getString(u"Dimensions");
        if (isDimensions || name == ContextManager::getString(u"Measures")) {
            field.entry = parentOf(model, *entry);
            field.isDimension = isDimensions ? Text(u"true") : Text(u"false");
        }
    }
    const bool isPlainTable = field.entry && field.entry->isTable() && !isTrue(*field.entry, u"CUBE_TABLE");
    if (isPlainTable || (field.entry && field.entry->isLogicModel()))
        return known({make.newField(field)});
    if (entry->isColumn() && entry->getObjProperty(u"basedOnDetail"))
        return changes(field);
    return {};
}

}  // namespace fl
