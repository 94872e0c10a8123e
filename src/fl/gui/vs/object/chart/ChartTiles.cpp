#include "fl/gui/vs/object/chart/ChartTiles.h"

#include "fl/control/XMLWebHandler.h"
#include "fl/graph/ChartConstants.h"
#include "platform/display/Bitmap.h"
#include "platform/net/PictureLoad.h"

namespace fl {

using ChartConstants::MAX_IMAGE_SIZE;

ChartTiles::ChartTiles()
{
    setTakesPointer(false);
}

ChartTiles::~ChartTiles()
{
    abandon();
}

double ChartTiles::calculateSize(double total, int index)
{
    return std::clamp<double>(total - double(MAX_IMAGE_SIZE) * index, 0, MAX_IMAGE_SIZE);
}

void ChartTiles::load(const Source& source)
{
    abandon();
    box_ = source.box;
    isLoaded_ = true;
    for (int i = 0; i < source.rows * source.cols; ++i)
        coming_.push_back({i / source.cols, i % source.cols, make<platform::PictureLoad>(), {}});
    waiting_ = coming_.size();
    if (coming_.empty())
        return present();

    // Uses a copy, since a load may end, and change the list, inside the call that starts it.
    const std::vector<Tile> tiles = coming_;
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        platform::PictureLoad& load = *tiles[i].load;
        load.complete = {this, [this, i] { ended(i); }};
        load.failed = {this, [this, i](const Text& reason) {
                           isLoaded_ = false;
                           tileFailed(reason);
                           ended(i);
                       }};
        XMLWebHandler::registerLoader(tiles[i].load);
        load.load(source.address + u"&index=" + textOf(tiles[i].row) + u"x" + textOf(tiles[i].col) +
                  u"&timestamp=" + source.timestamp);
    }
}

void ChartTiles::abandon()
{
    for (const Tile& tile : std::exchange(coming_, {})) {
        if (tile.load) {
            tile.load->abort();
            XMLWebHandler::completeLoader(tile.load);
        }
    }
    waiting_ = 0;
}

void ChartTiles::discard()
{
    abandon();
    shown_.clear();
    removeAllChildren();
}

void ChartTiles::ended(std::size_t index)
{
    Tile& tile = coming_.at(index);
    tile.image = tile.load->picture();
    XMLWebHandler::completeLoader(std::exchange(tile.load, {}));
    if (--waiting_ > 0)
        return;
    present();
    finished();
}

void ChartTiles::present()
{
    removeAllChildren();
    for (Tile& tile : coming_) {
        // When a tile can't be loaded, the old picture stays in its place.
        const auto old = std::ranges::find_if(
            shown_, [&](const Tile& other) { return other.row == tile.row && other.col == tile.col; });
        if (tile.image.isNull() && old != shown_.end())
            tile.image = old->image;
        if (tile.image.isNull())
            continue;
        const auto bitmap = make<platform::Bitmap>(tile.image);
        bitmap->setSmooth(true);
        bitmap->setTakesPointer(false);
        bitmap->move(box_.x + tile.col * MAX_IMAGE_SIZE, box_.y + tile.row * MAX_IMAGE_SIZE);
        bitmap->setActualSize(calculateSize(box_.width, tile.col), calculateSize(box_.height, tile.row));
        addChild(bitmap);
    }
    shown_ = std::exchange(coming_, {});
}

}  // namespace fl
