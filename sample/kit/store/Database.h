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

// SQL with what is bound into it: `?` takes the next value, `:Name` the first value of that variable or NULL,
// `@Name` all its values as a JSON array.
struct Query
{
    QString sql;
    QVariantList values = {};
    Variables variables = {};

    // The same for two that give the same rows.
    QString key() const;
};

// The data, in memory. A table is made by the file of its name when a query first needs it.
class Database
{
public:
    explicit Database(const QString& folder);

    // Throw a `Fault` for what is wrong.
    Rows run(const Query& query);
    QVariant valueOf(const Query& query) { return run(query).value(0).value(0); }
    // All of them or none.
    void runAll(const QList<Query>& queries);
    // Grows with each change of the data.
    int version() const { return version_; }

private:
    using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

    Statement prepare(const QString& sql);
    // False when the error is another one, or no file makes that table.
    bool makeMissingTable(const QString& error);
    QString lastError() const;

    QString folder_;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection_;
    // A chart asks the same for each of its tiles.
    QCache<QString, Rows> recent_{200};
    QStringList making_;
    int version_ = 0;
};

// A name as it stands in SQL.
QString quoted(const QString& name);

}  // namespace sample
