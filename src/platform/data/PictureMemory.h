#pragma once

#include <QImage>

namespace platform {

// Memory of the pictures that live. Together they keep within a bound: each may take a part of what is left,
// so there is always room for one more, if for a coarser one.
class PictureMemory
{
public:
    // The most bytes that one more picture may take.
    static qsizetype share() { return (kAll - taken_) / 8; }
    // The same picture, whose pixels count until its last copy is gone.
    static QImage counted(QImage picture);

    // Counts so many bytes while it lives.
    explicit PictureMemory(qsizetype bytes) : bytes_(bytes) { taken_ += bytes_; }
    ~PictureMemory() { taken_ -= bytes_; }
    PictureMemory(const PictureMemory&) = delete;

private:
    static constexpr qsizetype kAll = 192 << 20;
    inline static qsizetype taken_ = 0;

    const qsizetype bytes_;
};

}  // namespace platform
