#pragma once

#include "fl/Platform.h"
#include "fl/util/Designed.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

class Fields;

// How an object's picture fits the object.
class ScaleInfo
{
public:
    // Whether the picture is scaled to the size of the object's content.
    bool isScaleImage() const { return scaleImage_.runtime; }
    void setScaleImage(bool flag) { scaleImage_.runtime = flag; }
    bool isScaleImageValue() const { return scaleImage_.design; }
    void setScaleImageValue(bool flag) { scaleImage_.design = flag; }
    bool isMaintainAspectRatio() const { return aspect_.runtime; }
    void setMaintainAspectRatio(bool flag) { aspect_.runtime = flag; }
    bool isMaintainAspectRatioValue() const { return aspect_.design; }
    void setMaintainAspectRatioValue(bool flag) { aspect_.design = flag; }
    // Whether the picture is repeated until the object is full.
    bool isTile() const { return tile_.runtime; }
    void setTile(bool flag) { tile_.runtime = flag; }
    bool isTileValue() const { return tile_.design; }
    void setTileValue(bool flag) { tile_.design = flag; }
    // The margins, in pixels of the picture, that a scaled picture keeps while the middle stretches.
    const Insets& getScale9() const { return scale9_; }
    void setScale9(const Insets& margins) { scale9_ = margins; }
    const std::optional<Insets>& getScale9Value() const { return scale9Value_; }
    void setScale9Value(const std::optional<Insets>& margins) { scale9Value_ = margins; }

protected:
    ~ScaleInfo() = default;
    void describeScale(Fields& f);
    Text scaleText() const;

private:
    Designed<bool> scaleImage_;
    Designed<bool> aspect_{false, true};
    Designed<bool> tile_;
    Insets scale9_;
    std::optional<Insets> scale9Value_;
};

}  // namespace fl
