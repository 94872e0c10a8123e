#include "platform/store/ObjectForm.h"

#include "platform/base/Guard.h"

#include <algorithm>

#include <QDataStream>
#include <QIODevice>

namespace platform {

namespace {

enum class Kind : quint8 { none, no, yes, number, text, list, record };

// The first byte of every form, in case there is ever a second version.
constexpr quint8 kVersion = 1;
// How deep lists and records may be nested. Anything deeper is taken for damage, or for a list that contains
// itself.
constexpr int kMostLevels = 100;

std::vector<const ClassInfo*>& storables()
{
    static std::vector<const ClassInfo*> types;
    return types;
}

QString nameOf(const ClassInfo& type)
{
    return Text::fromUtf8(type.bareName()).string();
}

void writeText(QDataStream& out, const Text& text)
{
    // Qt keeps a null text apart from an empty one.
    out << text.string();
}

void write(QDataStream& out, const Value& value, int level);

void writeRecord(QDataStream& out, const QString& type, const Record& record, int level)
{
    out << Kind::record << type << quint32(record.size());
    for (const auto& [key, member] : record) {
        writeText(out, key);
        write(out, member, level + 1);
    }
}

void write(QDataStream& out, const Value& value, int level)
{
    const Ref<Object> object = level < kMostLevels ? value.object() : Ref<Object>();
    if (value.isFlag()) {
        out << (value.flag() ? Kind::yes : Kind::no);
    } else if (value.isNumber()) {
        out << Kind::number << value.number();
    } else if (value.isText()) {
        out << Kind::text;
        writeText(out, value.text());
    } else if (const auto* list = as<AnyList>(object)) {
        out << Kind::list << quint32(list->size());
        for (int i = 0; i < list->size(); ++i)
            write(out, list->valueAt(i), level + 1);
    } else if (const auto* record = as<Record>(object)) {
        writeRecord(out, {}, *record, level);
    } else if (const auto* storable = as<Storable>(object)) {
        writeRecord(out, nameOf(object->classInfo()), *storable->toRecord(), level);
    } else {
        if (!value.isNone())
            trace(u"can't be stored: " +
                  (value.isObject() ? Text(nameOf(value.object()->classInfo())) : textOf(value)));
        out << Kind::none;
    }
}

Value read(QDataStream& in, int level);

Value readList(QDataStream& in, int level)
{
    const auto list = make<ValueList>();
    quint32 count = 0;
    for (in >> count; count > 0 && in.status() == QDataStream::Ok; --count)
        list->add(read(in, level + 1));
    return list;
}

Value readRecord(QDataStream& in, int level)
{
    QString type;
    quint32 count = 0;
    const auto record = make<Record>();
    for (in >> type >> count; count > 0 && in.status() == QDataStream::Ok; --count) {
        QString key;
        in >> key;
        record->put(Text(key), read(in, level + 1));
    }
    for (const ClassInfo* known : storables()) {
        if (type != nameOf(*known))
            continue;
        const Ref<Object> object = known->make();
        if (auto* storable = as<Storable>(object)) {
            storable->readRecord(*record);
            return object;
        }
    }
    return record;
}

Value read(QDataStream& in, int level)
{
    Kind kind = Kind::none;
    double number = 0;
    QString text;
    in >> kind;
    if (level <= kMostLevels) {
        switch (kind) {
            case Kind::none:
                return {};
            case Kind::no:
            case Kind::yes:
                return kind == Kind::yes;
            case Kind::number:
                in >> number;
                return number;
            case Kind::text:
                in >> text;
                return Text(text);
            case Kind::list:
                return readList(in, level);
            case Kind::record:
                return readRecord(in, level);
        }
    }
    in.setStatus(QDataStream::ReadCorruptData);
    return {};
}

}  // namespace

void registerStorable(const ClassInfo& type)
{
    if (std::find(storables().begin(), storables().end(), &type) == storables().end())
        storables().push_back(&type);
}

QByteArray objectForm(const Value& value)
{
    QByteArray bytes;
    QDataStream out(&bytes, QIODevice::WriteOnly);
    out.setVersion(QDataStream::Qt_6_0);
    out << kVersion;
    write(out, value, 0);
    return bytes;
}

std::optional<Value> readObjectForm(const QByteArray& bytes)
{
    QDataStream in(bytes);
    in.setVersion(QDataStream::Qt_6_0);
    quint8 version = 0;
    in >> version;
    if (version != kVersion)
        return std::nullopt;
    const Value value = read(in, 0);
    if (in.status() != QDataStream::Ok || !in.atEnd())
        return std::nullopt;
    return value;
}

}  // namespace platform
