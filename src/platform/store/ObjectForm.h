#pragma once

#include "platform/base/Value.h"

#include <optional>

#include <QByteArray>

namespace platform {

// An object that can be stored. It is kept as a record, under the bare name of its class.
class Storable
{
public:
    virtual Ref<Record> toRecord() const = 0;
    virtual void readRecord(const Record& record) = 0;

protected:
    ~Storable() = default;
};

// Lets reading make objects of this class again. Without that, they come back as plain records.
void registerStorable(const ClassInfo& type);

// The binary form in which values are kept on the device: texts, flags, numbers, lists, records and storable
// objects. Anything else is stored as none. Even none gives some bytes.
QByteArray objectForm(const Value& value);
// Nothing when the bytes aren't such a form.
std::optional<Value> readObjectForm(const QByteArray& bytes);

}  // namespace platform
