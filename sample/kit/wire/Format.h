#pragma once

#include "sample/kit/wire/Bytes.h"

#include <array>
#include <optional>

namespace sample {

// One layer of what the client calls a format. Only the fields of the named parts count.
struct Format
{
    // Each part has two bits, one for the present value and one for the designed value.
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

    // Reads a layer that was sent by a designer.
    static Format read(const Element& layer);

    int parts = 0;
    int align = 0;
    std::optional<int> ground = {};
    int ink = 0;
    // The colours at the top, bottom, left and right, separated by commas.
    QString lineColours = {};
    // The lines at the top, left, bottom and right.
    std::array<int, 4> lines = {};
    QString font = {};
    bool wraps = false;
    int alpha = 100;
    // The format of numbers: "CurrencyFormat", "PercentFormat", or "DecimalFormat" with a pattern such as
    // "#,##0.0".
    QString kind = {};
    QString pattern = {};

    bool operator==(const Format&) const = default;
    // Copies those of the wanted parts that the other format has.
    Format& take(const Format& other, int wanted = ~0);
    // None when there is no format for numbers.
    std::optional<QString> show(double number) const;

    Element toXml() const;
    void write(Bytes& bytes) const;
};

}  // namespace sample
