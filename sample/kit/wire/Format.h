#pragma once

#include "sample/kit/wire/Bytes.h"

#include <array>
#include <optional>

namespace sample {

// One layer of what the client calls a format. Only the parts that it names count.
struct Format
{
    // Each has two bits: as it is, and as it was designed.
    enum Part {
        Align = 3,
        Ground = 3 << 2,
        Ink = 3 << 4,
        LineColours = 3 << 6,
        Lines = 3 << 8,
        Font = 3 << 10,
        Wraps = 3 << 12,
        Alpha = 3 << 14,
        Number = 3 << 16,
    };

    // As a designer sends it.
    static Format read(const Element& layer);

    int parts = 0;
    int align = 0;
    std::optional<int> ground = {};
    int ink = 0;
    // Top, bottom, left and right, parted by commas.
    QString lineColours = {};
    // Top, left, bottom and right.
    std::array<int, 4> lines = {};
    QString font = {};
    bool wraps = false;
    int alpha = 100;
    // Of numbers: "CurrencyFormat", "PercentFormat", or "DecimalFormat" with a pattern such as "#,##0.0".
    QString kind = {};
    QString pattern = {};

    bool operator==(const Format&) const = default;
    // Those of `wanted` that the other one has.
    Format& take(const Format& other, int wanted = ~0);
    // None without a format for numbers.
    std::optional<QString> show(double number) const;

    Element toXml() const;
    void write(Bytes& bytes) const;
};

}  // namespace sample
