#pragma once

#include "sample/kit/wire/Coding.h"
#include "sample/kit/wire/Element.h"

#include <bit>

#include <QtEndian>

namespace sample {

// Writes binary data. Numbers begin with their highest byte.
struct Bytes
{
    Bytes& flag(bool value) { return byte(value); }
    Bytes& byte(int value) { return number(qint8(value)); }
    Bytes& int16(qsizetype value) { return number(qint16(value)); }
    Bytes& int32(qsizetype value) { return number(qint32(value)); }
    Bytes& float32(double value) { return number(std::bit_cast<qint32>(float(value))); }
    Bytes& float64(double value) { return number(std::bit_cast<qint64>(value)); }
    Bytes& text(const Word& value) { return raw(piece(value.left(kLongest))); }
    Bytes& longText(const QString& value) { return int32(std::min(value.size(), kLongest)).text(value); }
    // Most optional parts follow a flag that means "absent".
    Bytes& absent(int parts = 1) { return raw(QByteArray(parts, '\1')); }
    Bytes& present() { return flag(false); }
    Bytes& raw(const QByteArray& more)
    {
        data += more;
        return *this;
    }

    QByteArray data;

private:
    // With three bytes for each character, this is still short enough for the length of a text.
    static constexpr qsizetype kLongest = 20'000;

    template <class Number>
    Bytes& number(Number value)
    {
        char bytes[sizeof(value)];
        qToBigEndian(value, bytes);
        data.append(bytes, sizeof(value));
        return *this;
    }
};

}  // namespace sample
