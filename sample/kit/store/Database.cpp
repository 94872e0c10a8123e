#include "sample/kit/store/Database.h"

#include "sample/kit/wire/Fault.h"

#include <sqlite3.h>

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QRegularExpression>
#include <QScopeGuard>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// noise(n) looks random, between 0 and 1, but always gives the same value for the same number.
void noise(sqlite3_context* context, int, sqlite3_value** arguments)
{
    auto bits = quint64(sqlite3_value_int64(arguments[0])) * 0x9E3779B97F4A7C15;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    sqlite3_result_double(context, double((bits ^ (bits >> 31)) >> 11) / 0x1p53);
}

QVariant read(sqlite3_value* value)
{
    switch (sqlite3_value_type(value)) {
        case SQLITE_NULL:
            return {};
        case SQLITE_INTEGER:
            return qlonglong(sqlite3_value_int64(value));
        case SQLITE_FLOAT:
            return sqlite3_value_double(value);
        default:
            return QString::fromUtf8(reinterpret_cast<const char*>(sqlite3_value_text(value)));
    }
}

// text(x) is the text by which clients know a value: 29 for 29.0, and an empty one when it is missing.
void text(sqlite3_context* context, int, sqlite3_value** arguments)
{
    if (sqlite3_value_type(arguments[0]) == SQLITE_TEXT)
        return sqlite3_result_value(context, arguments[0]);
    const QByteArray written = read(arguments[0]).toString().toUtf8();
    sqlite3_result_text(context, written.constData(), int(written.size()), SQLITE_TRANSIENT);
}

// tenths(x) is a number as a cell shows it with one decimal. The database's own functions round 1.95 up.
void tenths(sqlite3_context* context, int, sqlite3_value** arguments)
{
    const QByteArray written = QByteArray::number(sqlite3_value_double(arguments[0]), 'f', 1);
    sqlite3_result_text(context, written.constData(), int(written.size()), SQLITE_TRANSIENT);
}

// decimal(x) is a number as a cell of that format shows it.
void decimal(sqlite3_context* context, int, sqlite3_value** arguments)
{
    const QByteArray written = decimalText(sqlite3_value_double(arguments[0])).toUtf8();
    sqlite3_result_text(context, written.constData(), int(written.size()), SQLITE_TRANSIENT);
}

void bindValue(sqlite3_stmt* statement, int index, const QVariant& value)
{
    if (value.isNull())
        sqlite3_bind_null(statement, index);
    else if (value.typeId() == QMetaType::QString)
        sqlite3_bind_text(statement, index, value.toString().toUtf8().constData(), -1, SQLITE_TRANSIENT);
    else if (value.typeId() == QMetaType::Double)
        sqlite3_bind_double(statement, index, value.toDouble());
    else
        sqlite3_bind_int64(statement, index, value.toLongLong());
}

void bindAll(sqlite3_stmt* statement, const Query& query)
{
    qsizetype next = 0;
    for (int index = 1; index <= sqlite3_bind_parameter_count(statement); ++index) {
        const QString name = QString::fromUtf8(sqlite3_bind_parameter_name(statement, index));
        const QStringList values = query.variables.value(name.mid(1));
        if (name.isEmpty())
            bindValue(statement, index, query.values.value(next++));
        else if (name.startsWith(u'@'))
            bindValue(statement, index,
                      QString::fromUtf8(QJsonDocument(QJsonArray::fromStringList(values)).toJson()));
        else if (!values.value(0).isEmpty())
            bindValue(statement, index, values.front());
    }
}

}  // namespace

QString Query::key() const
{
    QJsonArray parts{sql, QJsonArray::fromVariantList(values)};
    for (const auto& [name, texts] : variables.asKeyValueRange()) {
        if (sql.contains(u':' + name) || sql.contains(u'@' + name))
            parts.append(QJsonArray::fromStringList(texts));
    }
    return QString::fromUtf8(QJsonDocument(parts).toJson(QJsonDocument::Compact));
}

Database::Database(const QString& folder) : folder_(folder), connection_(nullptr, sqlite3_close)
{
    sqlite3* connection = nullptr;
    sqlite3_open(":memory:", &connection);
    connection_.reset(connection);
    // Makes a misspelt column in quotes an error. It would otherwise be read as a text.
    sqlite3_db_config(connection, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
    const auto add = [&](const char* name, auto* function) {
        sqlite3_create_function(connection, name, 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr, function,
                                nullptr, nullptr);
    };
    add("noise", noise);
    add("text", text);
    add("tenths", tenths);
    add("decimal", decimal);
    keepIn(u":memory:"_s, 0);
}

Rows Database::run(Query query)
{
    constexpr int kMostTyped = 10;
    // A transaction that fails would bring them back.
    if (typed_.size() > kMostTyped && sqlite3_get_autocommit(connection_.get())) {
        for (const TypedTable& table : std::exchange(typed_, {}))
            sqlite3_exec(connection_.get(), ("DROP TABLE IF EXISTS " + table.name.toUtf8()).constData(),
                         nullptr, nullptr, nullptr);
        recent_.clear();
    }
    query.values.removeIf([&](const QVariant& value) { return writeTyped(value); });
    const QString key = query.key();
    if (const Rows* known = recent_.object(key))
        return *known;
    const Statement statement = prepare(query.sql);
    bindAll(statement.get(), query);
    const int changes = sqlite3_total_changes(connection_.get());
    // Everybody else waits meanwhile. It is the number of steps that takes a few seconds.
    constexpr int kMostSteps = 300'000'000;
    sqlite3_progress_handler(
        connection_.get(), kMostSteps, [](void*) { return 1; }, nullptr);
    const auto done = qScopeGuard([&] { sqlite3_progress_handler(connection_.get(), 0, nullptr, nullptr); });
    Rows rows;
    int result = SQLITE_OK;
    while ((result = sqlite3_step(statement.get())) == SQLITE_ROW) {
        rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement.get()); ++column)
            rows.back() << read(sqlite3_column_value(statement.get(), column));
    }
    if (result == SQLITE_INTERRUPT)
        throw Fault{u"This takes too long for the sample server. Use fewer rows."_s};
    if (result != SQLITE_DONE)
        throw Fault{u"The data refuses this: %1."_s.arg(lastError())};
    version_ += changes != sqlite3_total_changes(connection_.get());
    if (!sqlite3_stmt_readonly(statement.get()))
        recent_.clear();
    else if (sqlite3_column_count(statement.get()) > 0)
        recent_.insert(key, std::make_unique<Rows>(rows).release(), key.size() + rows.size());
    return rows;
}

void Database::runAll(const QList<Query>& queries)
{
    run({u"BEGIN"_s});
    try {
        for (const Query& query : queries)
            run(query);
    } catch (const Fault&) {
        // What took too long has already been rolled back.
        sqlite3_exec(connection_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        recent_.clear();
        throw;
    }
    run({u"COMMIT"_s});
}

void Database::keep(const QByteArray& bytes)
{
    // The data stays the same, and so does its version.
    const Statement statement = prepare(u"REPLACE INTO saved.sheets VALUES (1, ?)"_s);
    bindValue(statement.get(), 1, QString::fromLatin1(bytes.toBase64()));
    if (sqlite3_step(statement.get()) != SQLITE_DONE)
        throw Fault{u"Nothing can be saved: %1."_s.arg(lastError())};
}

QByteArray Database::keepIn(const QString& file, int form)
{
    recent_.clear();
    sqlite3_exec(connection_.get(), "DETACH saved", nullptr, nullptr, nullptr);
    run({u"ATTACH ? AS saved"_s, {file}});
    run({u"PRAGMA saved.locking_mode = EXCLUSIVE"_s});
    const int found = valueOf({u"PRAGMA saved.user_version"_s}).toInt();
    if (found != 0 && found != form)
        throw Fault{u"%1 was written by another version of this server."_s.arg(file)};
    // Writing takes the lock.
    run({u"PRAGMA saved.user_version = %1"_s.arg(form)});
    run({u"CREATE TABLE IF NOT EXISTS saved.sheets (id INTEGER PRIMARY KEY, bytes TEXT)"_s});
    return QByteArray::fromBase64(valueOf({u"SELECT bytes FROM saved.sheets"_s}).toString().toLatin1());
}

Database::Statement Database::prepare(const QString& sql)
{
    sqlite3_stmt* statement = nullptr;
    while (sqlite3_prepare_v2(connection_.get(), sql.toUtf8().constData(), -1, &statement, nullptr) !=
           SQLITE_OK) {
        const QString error = lastError();
        if (!makeMissingTable(error))
            throw Fault{u"A query is wrong: %1."_s.arg(error)};
    }
    return {statement, sqlite3_finalize};
}

bool Database::writeTyped(const QVariant& value)
{
    if (value.typeId() != qMetaTypeId<TypedTable>())
        return false;
    const auto table = value.value<TypedTable>();
    const QString create = u"CREATE TABLE %1 AS %2 WHERE 0"_s.arg(table.name, table.row);
    if (sqlite3_exec(connection_.get(), create.toUtf8().constData(), nullptr, nullptr, nullptr) != SQLITE_OK)
        return true;
    typed_ << table;
    const Statement insert = prepare(u"INSERT INTO %1 %2"_s.arg(table.name, table.row));
    for (const QStringList& texts : table.texts) {
        for (int index = 1; index <= sqlite3_bind_parameter_count(insert.get()); ++index)
            bindValue(insert.get(), index, texts.value(index - 1));
        sqlite3_step(insert.get());
        sqlite3_reset(insert.get());
    }
    return true;
}

bool Database::makeMissingTable(const QString& error)
{
    static const QRegularExpression missing(u"^no such table: (?:main\\.)?(\\w+)$"_s);
    const QString name = missing.match(error).captured(1);
    QFile file(u"%1/%2.sql"_s.arg(folder_, name));
    if (making_.contains(name) || !file.open(QFile::ReadOnly))
        return false;
    making_ << name;
    const auto done = qScopeGuard([&] { making_.removeLast(); });
    const auto execute = [&](const QByteArray& sql) {
        return sqlite3_exec(connection_.get(), sql.constData(), nullptr, nullptr, nullptr) == SQLITE_OK;
    };
    // The file may need a table that is created by another file. After that one has run, this one starts
    // again. Clients know no other line break.
    const QByteArray script = "SAVEPOINT making;\n" + file.readAll().replace("\r\n", "\n") +
                              "\n;SELECT 1 FROM " + name.toUtf8() + " LIMIT 0; RELEASE making";
    while (!execute(script)) {
        const QString reason = lastError();
        execute("ROLLBACK TO making; RELEASE making");
        if (!makeMissingTable(reason))
            throw Fault{u"The file %1.sql is wrong: %2."_s.arg(name, reason)};
    }
    return true;
}

QString Database::lastError() const
{
    return QString::fromUtf8(sqlite3_errmsg(connection_.get()));
}

QString decimalText(double number)
{
    const bool isSmall = number != 0 && std::abs(number) < 0.95;
    return isSmall ? QString::number(number, 'g', 2) : QString::number(number, 'f', 1);
}

QString quoted(const QString& name)
{
    return u'"' + QString(name).replace(u'"', u"\"\""_s) + u'"';
}

}  // namespace sample
