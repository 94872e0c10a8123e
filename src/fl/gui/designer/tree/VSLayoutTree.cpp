/*
 * Lists the objects of the sheet in front by kind and name, and for a print layout adds a toolbox
 * with a text and an image. refreshModel() builds the folders into folders_, and the base class
 * fetches them back through ownNodes() while it sets an empty model. The identifiers of rows that
 * the layout already holds are gathered on the way and greyed last. A click goes the other way,
 * from the selected rows to the layout pane.
 */
#include "fl/gui/designer/tree/VSLayoutTree.h"

#include "fl/control/ws/AssetTreeModel.h"
#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/designer/tree/ObjectKinds.h"
#include "fl/gui/vs/object/base/VSObject.h"

namespace fl {

namespace {

VSPane* currentSheet(const Ref<AnalyzerContext>& context)
{
    return context ? as<VSPane>(EVPane::current(*context)) : nullptr;
}

}  // namespace

void VSLayoutTree::refreshModel()
{
    const VSPane* pane = currentSheet(getContext());
    if (!pane)
        return;
    const Ref<AbstractLayout> layout = pane->getCurrentLayout();
    EVPane::Views views = pane->getAllVSObjects();
    std::ranges::sort(views, [](const auto& a, const auto& b) { return a->getName() < b->getName(); });

    const auto components =
        createNode(u"Components", AssetEntry::GLOBAL_SCOPE, AssetEntry::FOLDER, u"/Components Folder");
    const auto placed = make<ValueList>();
    // The sort above settles the order within a kind, this loop the order of the kinds. A view
    // whose kind isn't listed gets no row.
    for (const ObjectKind& kind : objectKinds()) {
        for (const Ref<VSObject>& view : views) {
            if (kindOf(*view) != kind.view)
                continue;
            const Text name = view->getName();
            const auto node =
                createNode(name, AssetEntry::QUERY_SCOPE, AssetEntry::COMPONENT, kind.view + u"/" + name);
            components->addNode(node);
            if (layout && layout->containAssembly(name))
                placed->add(node->getEntry()->toIdentifier());
        }
    }
    folders_ = {components};

    if (as<PrintLayout>(layout)) {
        const auto toolbox =
            createNode(u"ToolBox", AssetEntry::GLOBAL_SCOPE, AssetEntry::FOLDER, u"/ToolBox");
        toolbox->addNode(
            createNode(u"Text", AssetEntry::QUERY_SCOPE, LayoutPane::TOOLBOX_ELEMENT, u"VSTextObj/Text"));
        toolbox->addNode(
            createNode(u"Image", AssetEntry::QUERY_SCOPE, LayoutPane::TOOLBOX_ELEMENT, u"VSImageObj/Image"));
        folders_.push_back(toolbox);
    }
    // folders_ must be complete by now, since setModel() asks ownNodes() for them.
    setModel({});
    setGrayedOutFields(placed);
}

std::vector<Ref<AssetTreeNode>> VSLayoutTree::ownNodes() const
{
    return folders_;
}

void VSLayoutTree::setGrayedOutFields(const Ref<ValueList>& identifiers)
{
    std::vector<Text> rows;
    for (int i = 0; identifiers && i < identifiers->size(); ++i)
        rows.push_back(identifiers->at(i).text());
    setGrayedRows(rows);
}

Name VSLayoutTree::iconFunction(const Xml& row) const
{
    const Ref<AssetEntry> entry = getEntry(row);
    // refreshModel() made the path from kind, slash and name, so the parent path is the kind:
    // "VSTextObj/Text" gives "VSTextObj".
    return !entry || entry->isFolder() ? VSTree::iconFunction(row) : iconOfKind(entry->getParentPath());
}

// The base method isn't called, so its limit of multiple selection to columns isn't applied here.
void VSLayoutTree::itemClick(const Xml&)
{
    VSPane* pane = currentSheet(getContext());
    if (!pane)
        return;
    std::vector<Text> names;
    for (const Xml& row : selectedNodes()) {
        if (const Ref<AssetEntry> entry = getEntry(row))
            names.push_back(entry->getName());
    }
    pane->getLayoutPane()->setSelectedObjects(names);
}

}  // namespace fl
