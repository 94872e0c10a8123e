#pragma once

#include "fl/Platform.h"

#include <vector>

namespace platform {
class Surface;
}

namespace fl {

class DefaultArea;
using AreaList = std::vector<Ref<DefaultArea>>;

class SelectableArea
{
public:
    virtual void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const = 0;
    // A chart keeps areas in one selection only while their types are equal.
    virtual Text getSelectionType() const = 0;

protected:
    ~SelectableArea() = default;
};

// Offers a context menu.
class MenuArea : public SelectableArea
{
protected:
    ~MenuArea() = default;
};

class RollOverArea
{
public:
    virtual void paintRollOverArea(platform::Surface& surface, double colour, double alpha) const = 0;

protected:
    ~RollOverArea() = default;
};

class HyperlinkArea
{
public:
    virtual std::vector<Text> getHyperlinks() const = 0;
    // One label for each link; a label may be none.
    virtual std::vector<Text> getHyperlinkLabels() const = 0;

protected:
    ~HyperlinkArea() = default;
};

class ContainerArea
{
public:
    // What lies inside, without the containers on the way.
    virtual AreaList getAllAreas() const = 0;

protected:
    ~ContainerArea() = default;
};

class DropableArea
{
public:
    // One of ChartConstants::DROP_REGION_...
    virtual int getDropType() const = 0;

protected:
    ~DropableArea() = default;
};

}  // namespace fl
