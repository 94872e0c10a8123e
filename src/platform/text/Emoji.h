#pragma once

#include <vector>

#include <QStringView>

namespace platform {

// The emoji of a text, each whole: many are joined of several characters. A sign that is also a letter or a
// symbol counts only where the text asks for its emoji.
class Emoji
{
public:
    struct Part
    {
        int begin;
        int end;

        friend bool operator==(const Part&, const Part&) = default;
    };

    Emoji() = default;
    explicit Emoji(QStringView text);

    const std::vector<Part>& parts() const { return parts_; }
    // The nearest place that isn't inside an emoji. Qt's own places between characters may be, where the
    // letters before it are Indic or Thai.
    int before(int place) const;
    int after(int place) const;

private:
    const Part* around(int place) const;

    std::vector<Part> parts_;
};

}  // namespace platform
