#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Component.h"

#include <QImage>

namespace fl {

// A picture that the server delivers in tiles. The old picture stays visible until `present` is called, after
// all tiles of the new one have arrived or failed.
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

    Callback<> ended;
    Callback<Text, bool> tileFailed;  // the reason, and whether the line broke

    // Loads another picture, and cancels the one that is still being loaded.
    void load(const Source& source);
    void abandon();
    // Shows what has been loaded since the last call. Tiles that failed stay empty.
    void present();
    // Removes the picture, and cancels the one that is still being loaded.
    void discard();

    bool isPending() const { return waiting_ > 0; }
    bool hasFailed() const { return hasFailed_; }
    // Whether a picture was requested, and no tile has failed.
    bool isLoaded() const { return wasAsked_ && !hasFailed_; }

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

    void tileEnded(std::size_t index);

    std::vector<Tile> coming_;
    platform::Rect box_;
    std::size_t waiting_ = 0;
    bool isNew_ = false;
    bool wasAsked_ = false;
    bool hasFailed_ = false;
};

}  // namespace fl
