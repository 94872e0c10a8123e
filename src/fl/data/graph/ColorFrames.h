#pragma once

#include "fl/data/graph/CategoricalFrame.h"

#include <array>
#include <map>

namespace fl {

// A colour of a frame. What the user chose wins over the style sheet, and that over the frame's own colour.
// Colours are numbers whose low 24 bits are the RGB value, NaN for none.
struct LayeredColor
{
    double own = kNaN;
    double css = kNaN;
    double user = kNaN;

    double shown() const;
};

class ColorFrame : public VisualFrame
{
    CLASS_NAME(ColorFrame, VisualFrame, "quorvane.fl.data.graph.ColorFrame")
};

// A colour scaled by a measure.
class LinearColorFrame : public ColorFrame
{
    CLASS_NAME(LinearColorFrame, ColorFrame, "quorvane.fl.data.graph.LinearColorFrame")
};

// A frame of a kind that is made from one colour.
template <class Kind>
class OneColorFrame : public Kind
{
public:
    double getColor() const { return color_.shown(); }
    void setColor(double color) { this->change(color_.own, color); }
    void setUserColor(double color) { this->change(color_.user, color); }

protected:
    void describe(Fields& f) override;

    LayeredColor color_;
};

// The same for every mark.
class StaticColorFrame : public OneColorFrame<ColorFrame>
{
    CLASS_NAME(StaticColorFrame, OneColorFrame, "quorvane.fl.data.graph.StaticColorFrame",
               "quorvane.graph.aesthetic.StaticColorFrame")
public:
    double getUserColor() const { return color_.user; }
    double getCSSColor() const { return color_.css; }

    void clear() override;
    // Compares only the frames' own colours.
    bool mixedEquals(const Value& other) const;
};

class CategoricalColorFrame : public CategoricalFrame<ColorFrame, double>
{
    CLASS_NAME(CategoricalColorFrame, CategoricalFrame, "quorvane.fl.data.graph.CategoricalColorFrame",
               "quorvane.graph.aesthetic.CategoricalColorFrame")
public:
    // Colours by category. A category may lie one beyond the palette.
    using Colors = std::map<int, double>;

    static const std::vector<double> COLOR_PALETTE;

    // 0 for a category that has none.
    double getColor(int index) const;
    int getColorCount() const { return int(values_.size()); }
    // An index just beyond the palette counts only when the colour may be appended.
    void setDefaultColor(int index, double color, bool append = false);
    bool isDefaultColor() const { return hasDefaults(); }

    // The user's colours win over those of the style sheet, and these over the palette.
    const Colors& getUserColors() const { return user_; }
    void setUserColors(const Colors& colors) { user_ = colors; }
    void setUserColor(int index, double color);
    void clearUserColors();
    const Colors& getCSSColors() const { return css_; }
    void setCSSColors(const Colors& colors) { css_ = colors; }

protected:
    void describe(Fields& f) override;
    const std::vector<double>& defaults() const override { return COLOR_PALETTE; }

private:
    void describeColors(Fields& f, const char* name, Colors& colors);

    Colors css_;
    Colors user_;
};

// A scale over one colour.
class HSLColorFrame : public OneColorFrame<LinearColorFrame>
{
    CLASS_NAME(HSLColorFrame, OneColorFrame, "quorvane.fl.data.graph.HSLColorFrame",
               "quorvane.graph.aesthetic.HSLColorFrame")
public:
    void clear() override;
};

class BrightnessColorFrame : public HSLColorFrame
{
    CLASS_NAME(BrightnessColorFrame, HSLColorFrame, "quorvane.fl.data.graph.BrightnessColorFrame",
               "quorvane.graph.aesthetic.BrightnessColorFrame")
};

class SaturationColorFrame : public HSLColorFrame
{
    CLASS_NAME(SaturationColorFrame, HSLColorFrame, "quorvane.fl.data.graph.SaturationColorFrame",
               "quorvane.graph.aesthetic.SaturationColorFrame")
};

// A scale in RGB space.
class RGBCubeColorFrame : public LinearColorFrame
{
    CLASS_NAME(RGBCubeColorFrame, LinearColorFrame, "quorvane.fl.data.graph.RGBCubeColorFrame")
};

class GradientColorFrame : public RGBCubeColorFrame
{
    CLASS_NAME(GradientColorFrame, RGBCubeColorFrame, "quorvane.fl.data.graph.GradientColorFrame",
               "quorvane.graph.aesthetic.GradientColorFrame")
public:
    double getFromColor() const { return from_.shown(); }
    void setFromColor(double color) { change(from_.own, color); }
    void setUserFromColor(double color);
    double getToColor() const { return to_.shown(); }
    void setToColor(double color) { change(to_.own, color); }
    void setUserToColor(double color);

    void clear() override;

protected:
    void describe(Fields& f) override;

private:
    LayeredColor from_;
    LayeredColor to_;
};

// The server alone knows the scales of these.
class BipolarColorFrame : public RGBCubeColorFrame
{
    CLASS_NAME(BipolarColorFrame, RGBCubeColorFrame, "quorvane.fl.data.graph.BipolarColorFrame",
               "quorvane.graph.aesthetic.BipolarColorFrame")
};

class CircularColorFrame : public RGBCubeColorFrame
{
    CLASS_NAME(CircularColorFrame, RGBCubeColorFrame, "quorvane.fl.data.graph.CircularColorFrame",
               "quorvane.graph.aesthetic.CircularColorFrame")
};

class HeatColorFrame : public RGBCubeColorFrame
{
    CLASS_NAME(HeatColorFrame, RGBCubeColorFrame, "quorvane.fl.data.graph.HeatColorFrame",
               "quorvane.graph.aesthetic.HeatColorFrame")
};

class RainbowColorFrame : public RGBCubeColorFrame
{
    CLASS_NAME(RainbowColorFrame, RGBCubeColorFrame, "quorvane.fl.data.graph.RainbowColorFrame",
               "quorvane.graph.aesthetic.RainbowColorFrame")
};

}  // namespace fl
