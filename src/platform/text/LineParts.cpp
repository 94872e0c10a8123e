#include "platform/text/LineParts.h"

#include <QPaintEngine>
#include <QPainter>
#include <QPainterPath>
#include <QTextLayout>

namespace platform {

namespace {

// Paints nothing, but notes the texts and the backgrounds of selections.
class Notes : public QPaintEngine
{
public:
    Notes() : QPaintEngine(AllFeatures) {}

    std::vector<LinePart> parts;
    std::vector<QRectF> grounds;

    bool begin(QPaintDevice*) override { return true; }
    bool end() override { return true; }
    void updateState(const QPaintEngineState& state) override
    {
        if (state.state() & DirtyPen)
            colour_ = state.pen().color();
    }
    void drawTextItem(const QPointF& at, const QTextItem& item) override
    {
        parts.push_back({at.x(), at.x() + item.width(), colour_, item.font()});
    }
    void drawPath(const QPainterPath& path) override
    {
        for (const QPolygonF& ground : path.toSubpathPolygons())
            grounds.push_back(ground.boundingRect());
    }
    void drawPolygon(const QPointF*, int, PolygonDrawMode) override {}
    void drawPixmap(const QRectF&, const QPixmap&, const QRectF&) override {}
    Type type() const override { return User; }

private:
    QColor colour_;
};

class NotePad : public QPaintDevice
{
public:
    explicit NotePad(Notes& notes) : notes_(notes) {}

    QPaintEngine* paintEngine() const override { return &notes_; }

protected:
    // The device has no particular size or density.
    int metric(PaintDeviceMetric) const override { return 1; }

private:
    Notes& notes_;
};

}  // namespace

std::vector<LinePart> partsOf(const QTextLine& line, const QColor& colour)
{
    Notes notes;
    NotePad pad(notes);
    QPainter painter(&pad);
    painter.setPen(colour);
    line.draw(&painter, {});
    painter.end();
    return std::move(notes.parts);
}

std::vector<QRectF> boxesOf(const QTextLayout& layout, int begin, int end, double top, double bottom)
{
    QTextLayout::FormatRange selection{begin, end - begin, {}};
    selection.format.setBackground(Qt::black);
    Notes notes;
    NotePad pad(notes);
    QPainter painter(&pad);
    constexpr double kFar = 1e7;
    layout.draw(&painter, {}, {selection}, QRectF(-kFar, top, 2 * kFar, bottom - top));
    painter.end();
    return std::move(notes.grounds);
}

}  // namespace platform
