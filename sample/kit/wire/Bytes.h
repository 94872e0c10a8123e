#pragma once

#include "sample/kit/wire/Coding.h"
#include "sample/kit/wire/Element.h"

#include <bit>

#include <QtEndian>

namespace sample {

// Writes a binary form, the highest byte first.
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
    // Most parts that may be missing follow a flag that says "absent".
    Bytes& absent(int parts = 1) { return raw(QByteArray(parts, '\1')); }
    Bytes& present() { return flag(false); }
    Bytes& raw(const QByteArray& more)
    {
        data += more;
        return *this;
    }

    QByteArray data;

private:
    // Even where each character takes three bytes, it stays below what the length of a text can say.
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
