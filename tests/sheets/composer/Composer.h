/*
 * Supplies the tests with a small repository and with a host that shows it. The free functions
 * build nodes, wrap them in a model and put together the standard sample; Composer installs such a
 * model in the designer, opens its folders and offers the rows by label. The accessors look up the
 * current tree at every call, so labels(), row() and toggle() follow a switch between the
 * repository and a search result.
 */
#pragma once

#include "fl/ContextManager.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/gui/designer/tree/AssetPane.h"
#include "fl/gui/designer/tree/AssetTree.h"
#include "fl/gui/designer/tree/EATreePane.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/Studio.h"

namespace fl {

using Nodes = std::vector<Ref<AssetTreeNode>>;

// A folder with something in it counts as requested.
inline Ref<AssetTreeNode> node(int type, const Text& path, const Nodes& below = {},
                               int scope = AssetEntry::GLOBAL_SCOPE)
{
    // The scope is not passed down to the nodes below; each has to be built with its own.
    const auto made = make<AssetTreeNode>(make<AssetEntry>(scope, type, path, u"ann"));
    made->setRequested(!below.empty());
    for (const Ref<AssetTreeNode>& each : below)
        made->addNode(each);
    return made;
}

// The outer node only carries the roots and gets no row; the first labels are those of the roots
// themselves.
inline Ref<AssetTreeModel> modelOf(const Nodes& roots)
{
    return make<AssetTreeModel>(node(AssetEntry::UNKNOWN, u"/", roots));
}

// A repository that may have more in the folder "Sales".
inline Ref<AssetTreeModel> repository(Nodes sales = {})
{
    using E = AssetEntry;
    // Puts the whole branch of sources into query scope, which sets its root "/" apart from the
    // other roots with the same path.
    const auto source = [](int type, const Text& path, const Nodes& below = {}) {
        return node(type, path, below, E::QUERY_SCOPE);
    };
    // The two fixed sheets go in front of the added ones, so tests can count on them whatever they
    // add. "SalesOld" stays empty, and its name begins like "Sales" to expose comparisons by mere
    // prefix.
    sales.insert(sales.begin(), {node(E::WORKSHEET, u"Sales/Orders"), node(E::WORKSHEET, u"Sales/Returns")});
    // Shown as "Budget", but events carry its path "ws17".
    const Ref<AssetTreeNode> aliased = node(E::WORKSHEET, u"ws17");
    aliased->getEntry()->setAlias(u"Budget");
    return modelOf({
        source(E::FOLDER, u"/",
               {source(E::DATA_SOURCE, u"Shop",
                       {source(E::PHYSICAL_TABLE, u"Shop/customers"),
                        source(E::PHYSICAL_TABLE, u"Shop/items")})}),
        node(E::FOLDER, u"/",
             {node(E::FOLDER, u"Sales", sales), node(E::FOLDER, u"SalesOld"), node(E::WORKSHEET, u"IceCubes"),
              aliased}),
        node(E::REPOSITORY_FOLDER, u"/",
             {node(E::REPOSITORY_FOLDER, u"Boards"), node(E::VIEWSHEET, u"Overview")}),
        node(E::FOLDER, u"/", {}, E::USER_SCOPE),
    });
}

// The host with that repository; all is open that has something in it.
class Composer : public host::Studio
{
public:
    explicit Composer(host::Host::Options options = {}) : Studio(std::move(options)) { showRepository(); }

    // Opens two levels, which is as deep as the sample has folders: "Data Source" and "Shop", for
    // instance, bring out "items". It reaches just the roots on show, so a test that needs the
    // sources calls it again after opening a worksheet.
    void showRepository()
    {
        show(repository());
        for (const Xml& top : elements(rows().root())) {
            // Rows without children are closed on purpose, so that a later toggle opens them and
            // sends a request.
            rows().setOpen(top, bool(top.firstElement()));
            for (const Xml& folder : elements(top))
                rows().setOpen(folder, bool(folder.firstElement()));
        }
        rest();
    }
    void show(const Ref<AssetTreeModel>& model)
    {
        designer().setAssetTreeModel(model);
        // Lets the host settle, so that the rows belong to the new model when the caller reads
        // them.
        rest();
    }

    EATreePane& side() const { return *designer().getTreePane(); }
    AssetTree& tree() const { return as<AssetPane>(side().getPane(EATreePane::ASSET))->currentTree(); }
    AssetEntryTree& rows() const { return tree().tree(); }
    // Lists the rows from top to bottom without those in closed folders. The position in the list
    // is the row's index, which row() relies on.
    QStringList labels() const
    {
        QStringList all;
        for (int i = 0; i < rows().items()->size(); ++i)
            all << rows().itemAt(i).attribute("label").string();
        return all;
    }

    // A point on the text of a row, or on its sign.
    platform::Point row(const QString& label, bool onSign = false) const
    {
        // With equal labels the first row is meant. An unknown label has no row, and the exception
        // names it instead of letting the test click somewhere else.
        const auto* row = as<TreeRow>(rows().rowAt(int(labels().indexOf(label))));
        if (!row)
            throw std::runtime_error("no row " + label.toStdString());
        return row->localToStage({(onSign ? row->indent() : row->labelX()) + 8, row->height() / 2});
    }
    void toggle(const QString& label) { click(row(label, true)); }

    // The paths of the entries that an event lists.
    static QStringList paths(const sample::Element& event)
    {
        QStringList found;
        // A std::function, because the lambda has to call itself by name.
        const std::function<void(const sample::Element&)> collect = [&](const sample::Element& each) {
            if (each.name == u"assetEntry")
                found << each.child(u"path").text;
            std::ranges::for_each(each.children, collect);
        };
        collect(event);
        return found;
    }
};

}  // namespace fl
