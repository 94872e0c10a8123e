/*
 * Binds a picture's share of the memory count to its pixels, so that it is given back when the
 * last copy goes.
 */
#include "platform/data/PictureMemory.h"

namespace platform {

namespace {

struct Counted
{
    // The parameter is already moved from, so the size is read from the member, which must be
    // declared first.
    explicit Counted(QImage picture) : picture(std::move(picture)), memory(this->picture.sizeInBytes()) {}

    QImage picture;
    PictureMemory memory;
};

}  // namespace

QImage PictureMemory::counted(QImage picture)
{
    if (picture.isNull())
        return picture;
    auto* held = new Counted(std::move(picture));
    QImage& own = held->picture;
    QImage shared(
        own.bits(), own.width(), own.height(), own.bytesPerLine(), own.format(),
        [](void* gone) { delete static_cast<Counted*>(gone); }, held);
    shared.setDevicePixelRatio(own.devicePixelRatio());
    return shared;
}

}  // namespace platform
