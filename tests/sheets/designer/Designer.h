/*
 * Gives designer tests a running studio with one open viewsheet, sample tree data and ways to
 * address cells and tree rows by stage coordinates. The free functions build the data: nodes, a
 * small worksheet and container elements. The class opens the sheet in its constructor and then
 * turns columns, rows and labels into points for the mouse. `showShop` has to come before `row`,
 * `onRow` or `dragRow` is used on the shop's tables and columns.
 */
#pragma once

#include "fl/control/ws/AssetTreeModel.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/designer/tree/AssetEntryTree.h"
#include "fl/gui/designer/tree/VSTree.h"
#include "fl/gui/grid/SGrid.h"
#include "platform/control/list/Items.h"
#include "tests/sheets/pane/Sheets.h"
#include "tests/sheets/support/Studio.h"

namespace fl {

using namespace Qt::StringLiterals;
using namespace mobile::script;
using platform::Point;
using platform::Rect;
using testing::ElementsAre;
using testing::IsEmpty;

// Builds a node with its entry, labelled with the name that the entry gives for its path. Children
// are added in the given order, so a tree is written from the leaves up.
inline Ref<AssetTreeNode> treeNode(int type, const Text& path,
                                   std::initializer_list<std::pair<Text, Text>> properties = {},
                                   const std::vector<Ref<AssetTreeNode>>& children = {})
{
    const auto node = make<AssetTreeNode>(make<AssetEntry>(AssetEntry::QUERY_SCOPE, type, path));
    node->setLabel(node->getEntry()->getName());
    for (const auto& [key, value] : properties)
        node->getEntry()->setObjProperty(key, value);
    for (const Ref<AssetTreeNode>& child : children)
        node->addNode(child);
    return node;
}

// The worksheet "Shop" with the table "Orders".
inline Ref<AssetTreeModel> shopModel()
{
    // The column's table is named in its properties as well as in its path, so a dragged column
    // carries its origin with it.
    const auto column = [](const Text& name, const Text& type) {
        return treeNode(
            AssetEntry::COLUMN, u"/baseWorksheet/Orders/" + name,
            {{u"dtype", type}, {u"assembly", u"Orders"}, {u"attribute", name}, {u"table", u"Orders"}});
    };
    const auto orders = treeNode(AssetEntry::TABLE, u"/baseWorksheet/Orders", {},
                                 {column(u"Region", u"string"), column(u"Amount", u"integer")});
    return make<AssetTreeModel>(
        treeNode(AssetEntry::FOLDER, u"/", {}, {treeNode(AssetEntry::WORKSHEET, u"Shop", {}, {orders})}));
}

// An element for an object that contains others: `children` are names only, and the objects
// themselves must be listed as elements of their own.
inline Element holder(const Word& kind, const Word& name, const QStringList& children, const Rect& cells)
{
    return info(kind, name, cells).addList("assemblies", "assembly", children);
}

// A viewsheet in the designer.
class Designer : public host::Studio
{
public:
    // The handler must be registered before the sheet opens, because opening already triggers the
    // request. Its answer offers one text and one image format.
    explicit Designer(const std::vector<Element>& infos = {})
    {
        // The toolbar has the layout editor made as soon as the sheet is in front.
        on(u"LoadInfoDictionaryEvent"_s, [](const Sent&, sample::Answer& answer) {
            Element dictionary = command("LoadInfoDictionary");
            sample::put(dictionary, "Text", info("Text", "Text"));
            sample::put(dictionary, "Image", info("Image", "Image"));
            answer.add(dictionary);
        });
        openViewsheet(infos);
    }

    VSPane& sheet() const { return dynamic_cast<VSPane&>(pane()); }
    // A point of the sheet's cells, on the stage.
    Point at(Point pixels) const { return pane().getGrid()->componentsPane().localToStage(pixels); }
    // The offsets of 10 and 4 pixels put the point inside the cell and off its border, where it
    // could belong to a neighbour.
    Point inCell(int col, int row) const { return at({pane().getCellX(col) + 10, pane().getCellY(row) + 4}); }

    // The tree of components that shows.
    VSTree& components() { return *Ref(harness.find<VSTree>()); }
    QStringList rows()
    {
        QStringList labels;
        for (const Value& item : *components().tree().items())
            labels << platform::labelOf(item).string();
        return labels;
    }
    // Takes the last row with this label, the lower one if a name occurs twice. It scrolls there
    // and settles first, since a row out of sight may have no component; the label must be among
    // `rows()`.
    platform::ListRow& row(const QString& label)
    {
        const int index = int(rows().lastIndexOf(label));
        components().tree().scrollToRow(index);
        settle();
        return *Ref(components().tree().rowAt(index));
    }
    // Measured from the row's left edge at half its height. The row is looked up first, so calling
    // this may scroll the tree and outdate points taken earlier.
    Point onRow(const QString& label) { return row(label).localToStage({130, row(label).height() / 2}); }
    void dragRow(const QString& label, Point to) { drag(onRow(label), to); }
    // Opens all nodes after setting the model, so that tables and columns are among the rows and
    // can be found by label.
    void showShop()
    {
        components().setModel(shopModel());
        components().tree().setAllOpen(components().tree().root(), true);
        settle();
    }
};

}  // namespace fl
