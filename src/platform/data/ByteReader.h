#pragma once

#include "platform/base/Text.h"

#include <cstdint>
#include <stdexcept>

#include <QByteArray>

namespace platform {

// Thrown by a reader at data that ends early or lies about its length.
class ReadError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Reads big-endian data. Once it has failed it stays failed: every further read throws.
class ByteReader
{
public:
    explicit ByteReader(QByteArray bytes);

    std::int8_t readInt8();
    std::int16_t readInt16();
    std::uint16_t readUInt16();
    std::int32_t readInt32();
    float readFloat32();
    double readFloat64();
    bool readFlag();

    // A 16-bit byte length, then UTF-8. Takes surrogates coded in three bytes each, and C0 80 for U+0000.
    Text readText();
    // A 32-bit count of UTF-16 units (-1: none), then short texts until it is reached, at least one.
    Text readLongText();
    QByteArray readBytes(int count);
    // A count of items of at least `leastSize` bytes each; throws when the bytes left can't hold them.
    int readCount(int leastSize = 1);

    int position() const { return position_; }
    void setPosition(int position);
    int left() const { return limit_ - position_; }
    int limit() const { return limit_; }
    // Makes the data end here. A later limit gives back what an earlier one cut off.
    void setLimit(int limit);
    bool hasFailed() const { return failed_; }
    [[noreturn]] void fail(const char* what);

private:
    const char* take(int count);

    QByteArray bytes_;
    int position_ = 0;
    int limit_;
    bool failed_ = false;
};

QByteArray deflate(const QByteArray& plain);
// Throws ReadError for data that is damaged, cut, or larger than `most` bytes when inflated.
QByteArray inflate(const QByteArray& packed, qsizetype most = 64 << 20);

}  // namespace platform
