#pragma once

#include <vector>

#include <QString>

namespace platform {

// Whether the paragraph around a place runs from right to left. One without letters runs as the whole text
// does.
bool runsFromRight(QStringView text, qsizetype place);

// Lets each paragraph of a text run in its own direction. Qt lays a whole text out in one, so the others are
// put between marks, which show nothing.
class Paragraphs
{
public:
    Paragraphs() = default;
    // The paragraphs are separated by QChar::LineSeparator.
    explicit Paragraphs(QStringView text);

    bool haveOneDirection() const { return marks_.empty(); }
    // Whether the paragraph there runs against the direction of the whole text.
    bool isTurned(int index) const;
    QString marked(const QString& text) const;
    // From an index of the text to that of the marked text, and back.
    int toMarked(int index) const;
    int fromMarked(int index) const;

private:
    struct Mark
    {
        int place;
        int markedPlace;
        QChar mark;
    };

    void add(qsizetype place, QChar mark);

    std::vector<Mark> marks_;
};

}  // namespace platform
