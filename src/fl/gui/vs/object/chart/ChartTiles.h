#pragma once

#include "fl/Platform.h"
#include "platform/display/Component.h"

#include <QImage>

namespace platform {
class PictureLoad;
}

namespace fl {

// A picture that the server delivers in tiles. The old picture stays visible until all tiles of the new one
// have arrived or failed.
class ChartTiles : public platform::Component
{
    CLASS_NAME(ChartTiles, platform::Component, "quorvane.fl.gui.vs.object.ChartTiles")
public:
    struct Source
    {
        // The address without the index of the tile and the time.
        Text address;
        // Distinguishes this picture from older ones with the same address.
        Text timestamp;
        int rows;
        int cols;
        platform::Rect box;
    };

    ChartTiles();
    ~ChartTiles() override;

    Callback<> finished;
    Callback<Text> tileFailed;

    // Loads another picture, and cancels the one that is still being loaded.
    void load(const Source& source);
    void abandon();
    // Removes the picture, and cancels the one that is still being loaded.
    void discard();

    bool isPending() const { return waiting_ > 0; }
    // Whether a picture was requested, and no tile has failed.
    bool isLoaded() const { return isLoaded_; }

    // The length of a tile along one edge, by its index.
    static double calculateSize(double total, int index);

private:
    struct Tile
    {
        int row;
        int col;
        Ref<platform::PictureLoad> load;
        QImage image;
    };

    void ended(std::size_t index);
    void present();

    std::vector<Tile> shown_;
    std::vector<Tile> coming_;
    platform::Rect box_;
    std::size_t waiting_ = 0;
    bool isLoaded_ = false;
};

}  // namespace fl
