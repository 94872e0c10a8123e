/*
 * Measures the opening of a worksheet whose tables are linked to one another, with 200 boxes
 * against 20. Worksheet prepares an empty pane on a stage; open() then adds the tables with their
 * rows, links each to the two before it and finishes a frame. Tables are found again by the names
 * that nameOf gives them, so these names tie the three steps together. A new Worksheet is built
 * for each closure, because open() expects a pane without objects.
 */
#include "bench/Ratio.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/XEmbeddedTable.h"
#include "fl/gui/designer/worksheet/WorksheetModule.h"
#include "fl/gui/ws/DependencyConnector.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSObject.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/MobileInitalizer.h"
#include "platform/display/Frames.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"

using namespace fl;

namespace {

constexpr int kAcross = 4;
constexpr int kColumns = 3;
constexpr int kRows = 4;

Text nameOf(int box)
{
    return u"Table" + textOf(box);
}

// An empty worksheet in a window that twenty boxes fill.
class Worksheet
{
public:
    Worksheet()
    {
        // The general setup runs before that of the worksheet module, and both before the pane is
        // put to use.
        mobile::MobileInitalizer::init();
        WorksheetModule::init();
        stage_->resize(1200, 780);
        pane_->setAnalyzerContext(context_);
        pane_->setID(u"sheet");
        pane_->setEntry(make<AssetEntry>());
        // The last of 200 boxes begins at row 393 and is six high, so 420 rows hold it.
        pane_->setGrid(make<ListObject<double>>(std::vector<double>(420, 18)),
                       make<ListObject<double>>(std::vector<double>(30, 70)));
        pane_->setExplicitSize(stage_->width(), stage_->height());
        stage_->application().addElement(pane_);
        finishFrame();
    }
    ~Worksheet() { pane_->clear(); }

    // As the server's commands do it: the boxes with their rows, then from each a connector to the two
    // before.
    void open(int boxes)
    {
        for (int box = 0; box < boxes; ++box)
            addTable(box);
        // Begins at 2, the first box with two before it, and needs the boxes of the loop above to
        // be there. Box 2 is linked to Table1 and Table0.
        for (int box = 2; box < boxes; ++box)
            pane_->refreshObject({}, listOf<Value>({nameOf(box - 1), nameOf(box - 2)}), nameOf(box));
        // Only then are they drawn.
        for (const Ref<DependencyConnector>& connector : pane_->connectors())
            connector->setSelected(true);
        finishFrame();
        // The path is looked at after the frame, to prove that the connectors were really drawn.
        // back() needs at least one connector, so a worksheet must be opened with three boxes or
        // more.
        if (std::ssize(pane_->getObjects()) != boxes || !pane_->connectors().back()->path())
            std::abort();
    }

private:
    void addTable(int box)
    {
        const Text name = nameOf(box);
        const auto info = make<BoundTableAssemblyInfo>();
        info->setName(name);
        info->setClassName(u"quorvane.uql.asset.QueryBoundTableAssembly");
        // Leaves one free column and two free rows between boxes: box 5 sits at 5, 9. Twenty boxes
        // end at row 39, or 702 pixels, within the stage's 780.
        info->setPosition({1.0 + box % kAcross * (kColumns + 1), 1.0 + box / kAcross * (kRows + 4)});
        info->setSize({kColumns, kRows + 2});
        // The box has to be on the pane before loadTableData can reach it by its name.
        pane_->addObject(info, AssetConstants::DESIGN_MODE);

        const auto block = make<XEmbeddedTable>();
        // The size comes first, as the cells set below must lie within it.
        block->setDimension(kRows, kColumns);
        const auto columns = make<ColumnInfoItemList>();
        for (int col = 0; col < kColumns; ++col) {
            const Text header = u"Column" + textOf(col);
            columns->addItem(make<ColumnInfo>(make<ColumnRef>(make<AttributeRef>(name, header)), nullptr,
                                              nullptr, nullptr, name, header));
            for (int row = 0; row < kRows; ++row)
                block->setObject(row, col, textOf(box * 100 + row * 10 + col));
        }
        pane_->loadTableData(name, AssetConstants::DESIGN_MODE, 1, kRows, true, block, columns);
    }
    void finishFrame()
    {
        platform::Frames::run();
        stage_->renderer().paint();
    }

    const Ref<platform::Stage> stage_ = make<platform::Stage>();
    const Ref<mobile::MobileExploreViewContext> context_ = make<mobile::MobileExploreViewContext>();
    const Ref<WSPane> pane_ = make<WSPane>();
};

auto opensWith(int boxes)
{
    // The closure owns its worksheet through a shared pointer, so copies of the closure use the
    // same one, and clearing the pane waits until the last of them is gone.
    return [boxes] { return [boxes, sheet = std::make_shared<Worksheet>()] { sheet->open(boxes); }; };
}

}  // namespace

BENCH(opensWorksheet)
{
    bench::compare("opening a worksheet of 200 boxes, to 20", 12, opensWith(200), opensWith(20));
}
