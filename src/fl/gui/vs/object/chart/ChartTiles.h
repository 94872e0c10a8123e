#pragma once

#include "fl/Platform.h"
#include "platform/display/Component.h"

#include <QImage>

namespace platform {
class PictureLoad;
}

namespace fl {

// One picture that the server cuts into tiles. The old one stays until every tile of the new one has come or
// failed.
class ChartTiles : public platform::Component
{
    CLASS_NAME(ChartTiles, platform::Component, "quorvane.fl.gui.vs.object.ChartTiles")
public:
    struct Source
    {
        // The address without the tile and the time.
        Text address;
        // Tells this picture from every other of that address.
        Text timestamp;
        int rows;
        int cols;
        platform::Rect box;
    };

    ChartTiles();
    ~ChartTiles() override;

    Callback<> finished;
    Callback<Text> tileFailed;

    // Asks for another picture, and abandons what is still under way.
    void load(const Source& source);
    void abandon();
    // Takes the picture away, and abandons what is still under way.
    void discard();

    bool isPending() const { return waiting_ > 0; }
    // Whether a picture was asked for, and none of its tiles failed.
    bool isLoaded() const { return isLoaded_; }

    // How long tile `index` is along an edge.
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
