#pragma once

#include "sample/kit/wire/Format.h"

#include <optional>

namespace sample {

// The colours of the client, as 0xRRGGBB.
namespace colour {
constexpr int kInk = 0x25313C;
constexpr int kQuiet = 0x5E6E7E;
constexpr int kLine = 0xD3DBE2;
constexpr int kEdge = 0x7E8E9C;
constexpr int kHairline = 0xE9EDF1;
constexpr int kPaper = 0xFFFFFF;
constexpr int kGround = 0xF2F5F7;
constexpr int kAccent = 0x2A6CB0;
constexpr int kAccentSoft = 0xE2ECF7;
constexpr int kDanger = 0xB23B3B;
constexpr int kWarning = 0xA96F12;
constexpr int kSuccess = 0x35795A;
}  // namespace colour

constexpr int kThinLine = 4097;

// The look of an object, a title or a cell. Sizes are those at scale 1.
struct Look
{
    enum Align { Left = 1, Centre = 2, Right = 4, Top = 8, Middle = 16 };
    enum Lines { None, Below, Around };

    int size = 14;
    bool isBold = false;
    int ink = colour::kInk;
    std::optional<int> ground = {};
    int align = Left | Middle;
    Lines lines = None;
    int lineColour = colour::kLine;
    bool wraps = false;
    // On a designed sheet: what the part inherits from its object, and what the author has chosen for it.
    Format inherited = {};
    std::optional<Format> chosen = {};

    bool operator==(const Look&) const = default;

    // All of it in one layer.
    Format whole() const;
    Element toXml(double scale) const;
    void write(Bytes& bytes, double scale) const;
};

// The part of an object that has a look of its own, or to which a cell belongs.
struct Path
{
    enum Type {
        Header = 256,
        Detail = 512,
        Total = 1024,
        GroupHeader = 2048,
        Summary = 4096,
        Title = 16384,
        CalendarTitle = 16385,
        YearCalendar = 16386,
        MonthCalendar = 16388,
        Whole = 32768,
    };

    static Path read(const Element& path);

    Type type = Detail;
    // The name of the column; empty for a whole row.
    QString name = {};
    int level = -1;

    bool operator==(const Path&) const = default;

    Element toXml() const;
    void write(Bytes& bytes) const;
};

}  // namespace sample
