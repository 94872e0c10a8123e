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
    isNew_ = wasAsked_ = true;
    hasFailed_ = false;
    for (int i = 0; i < source.rows * source.cols; ++i)
        coming_.push_back({i / source.cols, i % source.cols, make<platform::PictureLoad>(), {}});
    waiting_ = coming_.size();

    // Uses a copy, since a load may end, and change the list, inside the call that starts it.
    const std::vector<Tile> tiles = coming_;
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        platform::PictureLoad& load = *tiles[i].load;
        load.complete = {this, [this, i] { tileEnded(i); }};
        load.failed = {this, [this, i](const Text& reason) {
                           hasFailed_ = true;
                           tileFailed(reason, coming_.at(i).load->isLost());
                           tileEnded(i);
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
    isNew_ = hasFailed_ = false;
    removeAllChildren();
}

void ChartTiles::tileEnded(std::size_t index)
{
    Tile& tile = coming_.at(index);
    tile.image = tile.load->picture();
    XMLWebHandler::completeLoader(std::exchange(tile.load, {}));
    if (--waiting_ == 0)
        ended();
}

void ChartTiles::present()
{
    if (!std::exchange(isNew_, false))
        return;
    removeAllChildren();
    for (const Tile& tile : std::exchange(coming_, {})) {
        if (tile.image.isNull())
            continue;
        const auto bitmap = make<platform::Bitmap>(tile.image);
        bitmap->setSmooth(true);
        bitmap->setTakesPointer(false);
        bitmap->move(box_.x + tile.col * MAX_IMAGE_SIZE, box_.y + tile.row * MAX_IMAGE_SIZE);
        bitmap->setActualSize(calculateSize(box_.width, tile.col), calculateSize(box_.height, tile.row));
        addChild(bitmap);
    }
}

}  // namespace fl
