#pragma once

#include <memory>

#include <QCache>
#include <QMap>
#include <QStringList>
#include <QVariant>

struct sqlite3;
struct sqlite3_stmt;

namespace sample {

using Rows = QList<QVariantList>;
using Variables = QMap<QString, QStringList>;

// SQL together with its values. `?` stands for the next value, `:Name` for the first value of a variable or
// NULL, and `@Name` for all of its values as a JSON array. Users choose values by their texts, so these are
// compared with `text(value)`.
struct Query
{
    QString sql;
    QVariantList values = {};
    Variables variables = {};

    // Equal for two queries with the same result.
    QString key() const;
};

// Typed texts that a query reads as a table of this name. It comes with the values of the query, and is
// written only once.
struct TypedTable
{
    QString name;
    // Selects a row from its texts, which are `?1`, `?2` and so on.
    QString row;
    QList<QStringList> texts;
};

// The data, which is kept in memory. When a query first needs a table, it is created by the file of that
// name.
class Database
{
public:
    explicit Database(const QString& folder);

    // Both throw a `Fault` when something is wrong.
    Rows run(Query query);
    QVariant valueOf(const Query& query) { return run(query).value(0).value(0); }
    // Runs either all queries or none.
    void runAll(const QList<Query>& queries);
    // Keeps these bytes, and all tables of the schema "saved", in the file that was named.
    void keep(const QByteArray& bytes);
    // Names it, and gives the bytes that it has. Only one program can use it at a time. Throws when it was
    // written in another form.
    QByteArray keepIn(const QString& file, int form);
    // Increases with each change of the data.
    int version() const { return version_; }

private:
    using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

    Statement prepare(const QString& sql);
    // Writes a typed table, unless it is there. False when the value is none.
    bool writeTyped(const QVariant& value);
    // Creates the table that an error complains about. False when the error is another one, or when there is
    // no file for the table.
    bool makeMissingTable(const QString& error);
    QString lastError() const;

    QString folder_;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection_;
    // Recent results, up to a sum of their sizes. A chart runs the same query for each of its tiles.
    QCache<QString, Rows> recent_{10'000'000};
    QStringList making_;
    QList<TypedTable> typed_;
    int version_ = 0;
};

// A number with one decimal, or with two digits when that would leave little of it.
QString decimalText(double number);

// Quotes a name for SQL.
QString quoted(const QString& name);

}  // namespace sample
