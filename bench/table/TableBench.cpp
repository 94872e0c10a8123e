/*
 * Measures how fast long tables are paged through and how fast a block of rows is read. Table and
 * Details each fill a stage of their own with 20 columns, load the first block and the last
 * thousand rows, and then move on by one page per step(), from layout to paint. Qt's own table
 * view shows the same texts for comparison. Pages are timed by secondsPerStep(), and the
 * benchmarks report medians of ratios taken over five runs. The reading benchmark sets the table's
 * lens against readBare(), which walks the same bytes and keeps nothing.
 */
#include "bench/Ratio.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/DataClasses.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/XEmbeddedTable.h"
#include "fl/gui/vs/object/table/TableViews.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/DataCells.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "fl/util/Elements.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/data/ByteReader.h"
#include "platform/display/Frames.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "sample/kit/objects/Block.h"
#include "sample/kit/objects/Infos.h"

#include <QAbstractTableModel>
#include <QCoreApplication>
#include <QHeaderView>
#include <QScrollBar>
#include <QTableView>

using namespace Qt::StringLiterals;
using namespace platform;

// Tables that fill a tablet, with 1,200 cells in sight.

namespace {

constexpr int kWidth = 2048;
constexpr int kHeight = 1536;
constexpr int kColumns = 20;
constexpr int kPage = 60;
constexpr double kColumnWidth = 102;
constexpr double kRowHeight = 24.5;
// The rows that are stepped through.
constexpr int kRun = 900;

// Names come again, as they do in data; no number does.
QString cellText(int row, int col)
{
    // Texts repeat every 1,000 rows, so QtRows needs no more than those. Row 1003 counts as row 3:
    // column 0 reads Meter 21 and column 1 reads 1021.01.
    row %= 1000;
    return col % 2 ? QString::asprintf("%d.%02d", 1000 + row * 7, col)
                   : QString::asprintf("Meter %d", (row * 7 + col) % 997);
}

// Writes 100 rows from start on in the form that VSTableLens::parseData() reads. Odd columns hold
// numbers with the decimal format, even ones plain names, as in cellText().
QByteArray blockAt(int start)
{
    sample::Block block{.start = start};
    for (int col = 0; col < kColumns; ++col)
        block.names << u"Column %1"_s.arg(col);
    for (int row = start; row < start + 100; ++row) {
        std::vector<sample::Cell>& cells = block.cells.emplace_back();
        for (int col = 0; col < kColumns; ++col) {
            const sample::Field field{.name = block.names[col], .format = col % 2 ? u"decimal"_s : QString()};
            cells.push_back({cellText(row, col), cellLookOf(field), {sample::Path::Detail, field.name}});
        }
    }
    sample::Bytes bytes;
    block.write(bytes, 1);
    return bytes.data;
}

Ref<fl::VSTableLens> lensOf(const QByteArray& block)
{
    const auto lens = make<fl::VSTableLens>();
    ByteReader bytes(block);
    lens->parseData(bytes);
    return lens;
}

Ref<fl::VSAssemblyInfo> tableInfo()
{
    // The description goes through XML text, from which createObject() makes the object. Its size
    // is counted in grid cells, 20 by 62, to match the grid that Table sets.
    sample::Element info =
        sample::element("assemblyInfo", {{"class", "quorvane.uql.viewsheet.internal.TableVSAssemblyInfo"},
                                         {"x", 0},
                                         {"y", 0},
                                         {"width", kColumns},
                                         {"height", kPage + 2}});
    sample::Element columns = sample::element("ColumnSelection");
    for (int col = 0; col < kColumns; ++col)
        columns.add(sample::columnRefOf({.name = u"Column %1"_s.arg(col)}));
    info.addTexts({{"name", "Table"}, {"absoluteName", "Table"}}).add(columns);
    return fl::Tool::createObject<fl::VSAssemblyInfo>(fl::Xml::parse(info.toXml().toUtf8()));
}

// It holds its last rows.
class Table
{
public:
    // The stepping starts at row 0 for 1,000 rows and at 999,000 for 1,000,000. Fewer than 1,000
    // rows would make first_ negative, and rows has to be a multiple of 100 for the blocks to end
    // with the table.
    explicit Table(int rows) : first_(rows - kRun - 100)
    {
        // Registration comes before tableInfo() is used, since its XML names the class by a
        // string.
        fl::registerDataClasses();
        fl::registerViewsheetClasses();
        fl::addTableViews();
        stage_->resize(kWidth, kHeight);
        pane_->setEntry(
            make<fl::AssetEntry>(fl::AssetEntry::GLOBAL_SCOPE, fl::AssetEntry::VIEWSHEET, u"Rows"));
        // 62 rows of 24.5 are 1519 high and 20 columns of 102 are 2040 wide, so the grid fits the
        // stage.
        pane_->setGrid(make<ListObject<double>>(std::vector<double>(kPage + 2, kRowHeight)),
                       make<ListObject<double>>(std::vector<double>(kColumns, kColumnWidth)));
        pane_->setMode(fl::ViewsheetConstants::VIEWSHEET_RUNTIME_MODE);
        pane_->setExplicitSize(kWidth, kHeight);
        stage_->application().addElement(pane_);
        pane_->addObject(tableInfo(), pane_->getMode());

        table_ = as<fl::VSTableObj>(pane_->getObject(u"Table"));
        // The first block is loaded at any size of table. The loop then starts at 100 for 1,000
        // rows, so as not to load that block twice, and at 999,000 for 1,000,000, which leaves the
        // rows between unloaded.
        table_->setData(lensOf(blockAt(0)), 0, 100, true, pane_->getMode());
        for (int start = std::max(first_, 100); start < rows; start += 100)
            table_->setData(lensOf(blockAt(start)), start, 100, true, pane_->getMode());
        Frames::run();
        step();
        // 20 cells for each of 61 rows, 1,220 in all. Stops the program instead of timing a table
        // that was laid out differently.
        if (std::ssize(table_->cells().inUse()) != (kPage + 1) * kColumns)
            std::abort();
    }
    ~Table() { pane_->clear(); }

    void step()
    {
        // Goes 0, 60, 120 and up to 840 rows past first_, then back to 0, so 15 pages repeat and
        // the last one still ends within the loaded rows.
        table_->scroller().vertical.setValue(first_ + (steps_++ * kPage) % kRun);
        table_->requestLayout();
        Frames::run();
        stage_->renderer().paint();
    }

private:
    const Ref<Stage> stage_ = make<Stage>();
    const Ref<fl::EVPane> pane_ = make<fl::EVPane>();
    Ref<fl::VSTableObj> table_;
    int first_;
    int steps_ = 0;
};

// The same rows on the detail screen.
class Details
{
public:
    explicit Details(int rows) : first_(rows - kRun - 100)
    {
        constexpr int kMode = fl::AssetConstants::RUNTIME_MODE;
        // The table leaves that much of its pane free, for the bar of the screen.
        constexpr double kBelow = 64;
        fl::WSPane::addClasses();
        stage_->resize(kWidth, kHeight);
        pane_->setType(fl::WSPane::DETAIL_MODE);
        pane_->setShowStatus(false);
        pane_->setGrid(make<ListObject<double>>(std::vector<double>(kPage + 2, kRowHeight)),
                       make<ListObject<double>>(std::vector<double>(kColumns, kColumnWidth)));
        pane_->setExplicitSize(kWidth, (kPage + 2) * kRowHeight + kBelow);
        stage_->application().addElement(pane_);

        const auto info = make<fl::TableAssemblyInfo>();
        info->setName(u"Table");
        info->setSize({kColumns, kPage + 2});
        pane_->addObject(info, kMode);
        table_ = as<fl::WSPreviewTable>(pane_->getObject(u"Table"));
        table_->setViewsheetID(u"sheet");
        // Rows are counted from 1 here, unlike in Table, so the block from row 100 goes in as 101.
        // The columns come with the first block only; later ones pass an empty reference.
        pane_->loadTableData(u"Table", kMode, 1, 100, true, rowsAt(0), columns());
        for (int start = std::max(first_, 100); start < rows; start += 100)
            pane_->loadTableData(u"Table", kMode, start + 1, 100, true, rowsAt(start), {});
        Frames::run();
        const fl::DataCells& cells = *as<fl::DataCells>(*std::ranges::find_if(
            table_->children(), [](const auto& part) { return bool(as<fl::DataCells>(part)); }));
        // With letters as large as those on the sheet.
        for (const Ref<DisplayObject>& cell : cells.children())
            as<Component>(cell)->setStyle(u"fontSize", sample::cellLookOf({}).size);
        step();
        // The first step puts first_ at the top, so cell (1, 1) must show row first_ + 1: with
        // 1,000,000 rows that is 999,001, which reads 1007.01.
        if (cells.rowCount() != kPage || cells.renderedColumns() != kColumns ||
            as<TextField>(cells.at(1, 1))->text().string() != cellText(first_ + 1, 1))
            std::abort();
    }
    ~Details() { pane_->clear(); }

    void step()
    {
        // Moves the bar as a user would; unlike in Table::step(), no layout is requested by hand.
        table_->scrollBar().userMove(first_ + (steps_++ * kPage) % kRun);
        Frames::run();
        stage_->renderer().paint();
    }

private:
    static Ref<fl::ColumnInfoItemList> columns()
    {
        const auto list = make<fl::ColumnInfoItemList>();
        for (int col = 0; col < kColumns; ++col) {
            const Text name = u"Column " + textOf(col);
            const auto ref = make<fl::ColumnRef>(make<fl::AttributeRef>(Text(), name));
            ref->setDataType(col % 2 ? Text(u"double") : Text(u"string"));
            list->addItem(make<fl::ColumnInfo>(ref, nullptr, nullptr, nullptr, u"Table", name));
        }
        return list;
    }

    static Ref<fl::XEmbeddedTable> rowsAt(int start)
    {
        const auto block = make<fl::XEmbeddedTable>();
        block->setDimension(100, kColumns);
        // One index runs through the block row by row: 45 is column 5 of row 2.
        for (int cell = 0; cell < 100 * kColumns; ++cell)
            block->setObject(cell / kColumns, cell % kColumns,
                             Text(cellText(start + cell / kColumns, cell % kColumns)));
        return block;
    }

    const Ref<Stage> stage_ = make<Stage>();
    const Ref<fl::WSPane> pane_ = make<fl::WSPane>();
    Ref<fl::WSPreviewTable> table_;
    int first_;
    int steps_ = 0;
};

// Makes all 20,000 texts beforehand, so that data() only has to look one up.
class QtRows : public QAbstractTableModel
{
public:
    QtRows()
    {
        for (int cell = 0; cell < 1000 * kColumns; ++cell)
            texts_ << cellText(cell / kColumns, cell % kColumns);
    }

    int rowCount(const QModelIndex&) const override { return 1000; }
    int columnCount(const QModelIndex&) const override { return kColumns; }
    QVariant data(const QModelIndex& index, int role) const override
    {
        // The view also asks for fonts, colours and alignment; an empty value leaves those to its
        // defaults.
        return role == Qt::DisplayRole ? texts_[index.row() * kColumns + index.column()] : QVariant();
    }

private:
    QStringList texts_;
};

// The median of steps, since one stage stands at a time.
template <class Step>
double secondsPerStep(Step step)
{
    std::vector<double> times;
    // 61 steps go about four times through the 15 pages of kRun, and the median keeps a few slow
    // ones out of the result.
    for (int i = 0; i < 61; ++i)
        times.push_back(bench::secondsOf(step));
    return bench::medianOf(times);
}

template <class Rows = Table>
double secondsPerPage(int rows)
{
    // Built anew for each call and gone on return, with only step() inside the timing.
    Rows table(rows);
    return secondsPerStep([&] { table.step(); });
}

double secondsPerQtPage()
{
    QtRows rows;
    QTableView view;
    QFont font = view.font();
    font.setPixelSize(13);
    view.setFont(font);
    view.setModel(&rows);
    view.verticalHeader()->hide();
    view.verticalHeader()->setDefaultSectionSize(25);
    view.horizontalHeader()->setDefaultSectionSize(int(kColumnWidth) - 1);
    view.resize(kWidth, kHeight);
    view.show();
    QCoreApplication::processEvents();
    int steps = 0;
    return secondsPerStep([&] {
        // Counts before setting: the view starts at 0, and setting 0 again would move nothing. The
        // bar counts rows, as QTableView scrolls by item by default.
        view.verticalScrollBar()->setValue((++steps * kPage) % kRun);
        // Paints at once, where update() would leave it to the event loop.
        view.viewport()->repaint();
    });
}

// The same numbers and texts, kept nowhere.
void readBare(ByteReader& bytes)
{
    // Follows the order within the block: columns, rows, two more numbers than there are rows,
    // then the cells. A change of that format has to be made here too.
    const int columns = bytes.readInt32(), rows = bytes.readInt32();
    for (int i = 0; i < rows + 2; ++i)
        bytes.readInt32();
    for (int cell = 0; cell < rows * columns; ++cell) {
        benchmark::DoNotOptimize(bytes.readInt32() + bytes.readInt16() + bytes.readFlag() +
                                 bytes.readInt16() + bytes.readInt16());
        for (int flag = 0; flag < 5; ++flag)
            bytes.readFlag();
        benchmark::DoNotOptimize(bytes.readLongText());
        benchmark::DoNotOptimize(bytes.readInt8() + bytes.readFlag());
        benchmark::DoNotOptimize(bytes.readText());
    }
}

}  // namespace

BENCH(stepsThroughTable)
{
    std::vector<double> toSmall, toQt;
    for (int run = 0; run < 5; ++run) {
        // The large table is timed once per run and serves both ratios, so each ratio compares
        // times taken close together.
        const double large = secondsPerPage(1'000'000);
        toSmall.push_back(large / secondsPerPage(1000));
        toQt.push_back(large / secondsPerQtPage());
    }
    bench::report("a page of a table of 1,000,000 rows, to one of 1,000", bench::medianOf(toSmall), 1.1);
    bench::report("a page of a table, to Qt's own table", bench::medianOf(toQt), 0.5);
}

BENCH(stepsThroughDetails)
{
    std::vector<double> ratios;
    for (int run = 0; run < 5; ++run)
        ratios.push_back(secondsPerPage<Details>(1'000'000) / secondsPerPage(1'000'000));
    bench::report("a page of the detail table, to one of a table on a sheet", bench::medianOf(ratios), 1.2);
}

BENCH(readsBlock)
{
    // Both sides read the same rows, 100 to 199. The reader is made in the outer lambda, since it
    // moves on as it reads and has to start at the beginning each time.
    const QByteArray block = blockAt(100);
    bench::compare(
        "reading a block of rows, to the byte reader alone", 3,
        [&] { return [&, lens = Ref<fl::VSTableLens>()]() mutable { lens = lensOf(block); }; },
        [&] { return [bytes = ByteReader(block)]() mutable { readBare(bytes); }; }, 101);
}
