#pragma once

#include <atomic>

#include <QImage>

namespace platform {

// Counts the memory that all pictures take together, and keeps it within a bound. Each new picture may take a
// part of what is left, so there is always room for one more, though it may have to be coarser.
// Threads may share it.
class PictureMemory
{
public:
    // The most bytes that one more picture may take.
    static qsizetype allowance() { return (kAll - taken_) / 8; }
    // The same picture, but its pixels count until its last copy is gone.
    static QImage counted(QImage picture);

    // Counts this many bytes as taken while the object lives.
    explicit PictureMemory(qsizetype bytes) : bytes_(bytes) { taken_ += bytes_; }
    ~PictureMemory() { taken_ -= bytes_; }
    PictureMemory(const PictureMemory&) = delete;

private:
    static constexpr qsizetype kAll = 192 << 20;
    inline static std::atomic<qsizetype> taken_ = 0;

    const qsizetype bytes_;
};

}  // namespace platform
