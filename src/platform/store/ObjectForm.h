#pragma once

#include "platform/base/Value.h"

#include <optional>

#include <QByteArray>

namespace platform {

// An object that is stored as a record, under the bare name of its class.
class Storable
{
public:
    virtual Ref<Record> toRecord() const = 0;
    virtual void readRecord(const Record& record) = 0;

protected:
    ~Storable() = default;
};

// Lets reading make objects of a class again, which else come back as plain records.
void registerStorable(const ClassInfo& type);

// The binary form in which values are kept on the device: texts, flags, numbers, lists, records and storable
// objects. Anything else is kept as none. The form of none is not empty.
QByteArray objectForm(const Value& value);
// Nothing for bytes that are no such form.
std::optional<Value> readObjectForm(const QByteArray& bytes);

}  // namespace platform
