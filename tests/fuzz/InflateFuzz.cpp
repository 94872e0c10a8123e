/*
 * Checks that deflated bytes inflate to themselves, and that inflating random bytes with a limit
 * either throws ReadError or keeps within it.
 */
#include "platform/data/ByteReader.h"

#include <cstdlib>

using namespace platform;

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    constexpr qsizetype kMost = 1 << 20;
    const QByteArray bytes(data, qsizetype(size));
    if (inflate(deflate(bytes)) != bytes)
        std::abort();
    try {
        if (inflate(bytes, kMost).size() > kMost)
            std::abort();
    } catch (const ReadError&) {
    }
    return 0;
}
