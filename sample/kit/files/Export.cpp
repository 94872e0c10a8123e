#include "sample/kit/files/Export.h"

#include "sample/kit/objects/Forms.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/pictures/Painting.h"
#include "sample/kit/wire/Fault.h"
#include "sample/kit/wire/Look.h"

#include <clocale>
#include <xlsxwriter.h>

#include <QBuffer>
#include <QFile>
#include <QPdfWriter>
#include <QRegularExpression>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr qsizetype kWorkbookRows = 10'000;
// The height of a row on paper.
constexpr int kRow = 22;

struct Table
{
    QString title;
    Fields fields;
    Rows rows;
    // A remark about what is left out.
    QString remark = {};
    const Object* chart = nullptr;
};

Table tableOf(const QString& title, const Listing& listing, Database& data, qsizetype mostRows)
{
    const qsizetype count = listing.count(data);
    return {title, listing.fields, listing.rows(data, 0, mostRows),
            count > mostRows ? u"The first %1 of %2 rows."_s.arg(mostRows).arg(count) : QString()};
}

Table tableOf(const Sheet& sheet, const Object& object, qsizetype mostRows)
{
    Table table = tableOf(object.get("title", object.name), listingOf(sheet, object), sheet.data, mostRows);
    if (hasDraft(object))
        table.rows = draftRows(object);
    return table;
}

// The tables of an export. The first one has the headline numbers in a single row.
QList<Table> tablesOf(const Sheet& sheet, qsizetype mostRows)
{
    QList<Table> tables = {{u"Figures"_s, {}, {{}}}};
    for (const Object& object : sheet.objects) {
        if (sheet.isHidden(object))
            continue;
        if (object.has("value")) {
            tables.front().fields << object.field("value");
            tables.front().rows.front() << valueOf(sheet, object);
        } else if (object.isTable() || object.is(Kind::Chart)) {
            tables << tableOf(sheet, object, mostRows);
            tables.back().chart = object.is(Kind::Chart) ? &object : nullptr;
        }
    }
    if (tables.front().fields.isEmpty())
        tables.removeFirst();
    return tables;
}

void addWorksheet(lxw_workbook* book, const QString& name, const Table& table)
{
    static const QHash<QString, QByteArray> patterns = {{u"integer"_s, "#,##0"},
                                                        {u"decimal"_s, "#,##0.0"},
                                                        {u"percent"_s, "0.0%"},
                                                        {u"money"_s, "\"€\"#,##0"},
                                                        {u"short"_s, "\"€\"#,##0"}};
    lxw_worksheet* page = workbook_add_worksheet(book, name.toUtf8().constData());
    if (!page)
        throw Fault{u"A workbook can't have a page \"%1\"."_s.arg(name)};
    lxw_format* bold = workbook_add_format(book);
    format_set_bold(bold);
    for (lxw_col_t column = 0; column < table.fields.size(); ++column) {
        const Field& field = table.fields[column];
        lxw_format* format = workbook_add_format(book);
        format_set_num_format(format, patterns.value(field.format, "General").constData());
        worksheet_set_column(page, column, column, 18, nullptr);
        worksheet_write_string(page, 0, column, field.name.toUtf8().constData(), bold);
        for (lxw_row_t row = 0; row < table.rows.size(); ++row) {
            const QVariant& value = table.rows[row][column];
            // A text may stand among the numbers, even "NaN".
            bool isNumber = false;
            const double number = value.toDouble(&isNumber);
            // One decimal would leave little of a small one.
            const bool isSmall = field.format == u"decimal" && std::abs(number) < 0.95;
            if (field.isNumber() && isNumber && std::isfinite(number))
                worksheet_write_number(page, row + 1, column, number, isSmall ? nullptr : format);
            else if (!value.isNull())
                worksheet_write_string(page, row + 1, column, field.show(value).toUtf8().constData(),
                                       nullptr);
        }
    }
    worksheet_write_string(page, lxw_row_t(table.rows.size() + 2), 0, table.remark.toUtf8().constData(),
                           nullptr);
    worksheet_freeze_panes(page, 1, 0);
}

// Writes from top to bottom, and begins new pages as needed.
class Pages
{
public:
    explicit Pages(QIODevice& file) : writer_(&file)
    {
        writer_.setResolution(110);
        writer_.setPageSize(QPageSize(QPageSize::A4));
        writer_.setPageMargins({16, 16, 16, 16}, QPageLayout::Millimeter);
        painter_.begin(&writer_);
    }

    void add(const QString& title, const Sheet& sheet)
    {
        if (top_ > 0)
            turn();
        write(painter_, take(48), Qt::AlignLeft, title, fontOf(22, true), colour::kInk);
        for (const Table& table : tablesOf(sheet, 1000)) {
            if (table.chart)
                addChart(sheet, *table.chart);
            else
                addTable(table);
        }
    }

private:
    void turn()
    {
        writer_.newPage();
        top_ = 0;
    }

    bool hasRoom(int height) const { return top_ + height <= writer_.height(); }

    // Reserves a strip of the page. It begins a new page when the strip, or what has to follow it, doesn't
    // fit.
    QRectF take(int height, int following = 0)
    {
        if (!hasRoom(height + following))
            turn();
        return QRect(0, std::exchange(top_, top_ + height), writer_.width(), height);
    }

    void addChart(const Sheet& sheet, const Object& chart)
    {
        const QRectF box = take(300);
        painter_.save();
        painter_.translate(box.topLeft());
        paint(painter_, Chart(sheet, chart, box.size().toSize(), 1));
        painter_.restore();
    }

    void addRow(const Fields& fields, const QVariantList* values)
    {
        const QRectF box = take(kRow);
        const double width = box.width() / double(fields.size());
        for (qsizetype column = 0; column < fields.size(); ++column) {
            const Field& field = fields[column];
            write(painter_, {column * width + 4, box.y(), width - 8, box.height()},
                  field.isNumber() ? Qt::AlignRight : Qt::AlignLeft,
                  values ? field.show((*values)[column]) : field.name, fontOf(12, !values),
                  values ? colour::kInk : colour::kQuiet);
        }
        painter_.fillRect(QRectF(0, box.bottom(), box.width(), 0.5), colourOf(colour::kLine));
    }

    void addTable(const Table& table)
    {
        write(painter_, take(40, 60).adjusted(4, 8, 0, 0), Qt::AlignLeft, table.title, fontOf(14, true),
              colour::kInk);
        addRow(table.fields, nullptr);
        for (const QVariantList& row : table.rows) {
            // The names stand on each page.
            if (!hasRoom(kRow))
                addRow(table.fields, nullptr);
            addRow(table.fields, &row);
        }
        write(painter_, take(20), Qt::AlignLeft, table.remark, fontOf(11), colour::kQuiet);
    }

    QPdfWriter writer_;
    QPainter painter_;
    int top_ = 0;
};

QByteArray workbookOf(const QList<Table>& tables)
{
    static const QRegularExpression forbidden(u"[^\\w ,-]"_s, QRegularExpression::UseUnicodePropertiesOption);
    // Qt has set this to the user's own way of writing numbers, and "0,5" would damage the workbook.
    std::setlocale(LC_NUMERIC, "C");
    const QTemporaryDir folder;
    QFile file(folder.filePath(u"export.xlsx"_s));
    std::unique_ptr<lxw_workbook, lxw_error (*)(lxw_workbook*)> book(
        workbook_new(QFile::encodeName(file.fileName()).constData()), workbook_close);
    for (int pages = 0; const Table& table : tables)
        addWorksheet(book.get(),
                     u"%1 %2"_s.arg(++pages).arg(table.title).remove(forbidden).left(LXW_SHEETNAME_MAX),
                     table);
    if (workbook_close(book.release()) != LXW_NO_ERROR || !file.open(QFile::ReadOnly))
        throw Fault{u"The workbook could not be written."_s};
    return file.readAll();
}

}  // namespace

QByteArray workbookOf(const Views& views)
{
    QList<Table> tables;
    for (const auto& [title, sheet] : views) {
        for (Table& table : tablesOf(sheet, kWorkbookRows)) {
            if (views.size() > 1)
                table.remark = (title + u". "_s + table.remark).trimmed();
            tables << table;
        }
    }
    return workbookOf(tables);
}

QByteArray workbookOf(const QString& title, const Listing& listing, Database& data)
{
    return workbookOf(QList{tableOf(title, listing, data, kWorkbookRows)});
}

QByteArray workbookOf(const Sheet& sheet, const Object& table)
{
    return workbookOf(QList{tableOf(sheet, table, kWorkbookRows)});
}

QByteArray pdfOf(const Views& views)
{
    QBuffer file;
    file.open(QBuffer::WriteOnly);
    {
        Pages pages(file);
        for (const auto& [title, sheet] : views)
            pages.add(title, sheet);
    }
    return file.data();
}

}  // namespace sample
