/*
 * Turns the text of a style sheet into declarations in one pass from front to back. For each
 * declaration it reads the names, then the pairs of key and value, and sets each pair on all of
 * the names. One position moves through the text: readUpTo stops in front of the character that
 * ends a piece, and takes steps over it if it is the expected one. Something unreadable is traced,
 * and reading goes on.
 */
#include "platform/display/StyleReader.h"

#include "platform/base/Guard.h"
#include "platform/data/Numbers.h"

#include <cmath>

namespace platform {

namespace {

class StyleReader
{
public:
    StyleReader(QStringView sheet, double densityScale) : sheet_(sheet), densityScale_(densityScale) {}

    Declarations read()
    {
        for (skipBlanks(); !atEnd(); skipBlanks()) {
            const std::vector<Name> selectors = readSelectors();
            if (!atEnd())
                readValues(selectors);
        }
        // A member isn't moved out by a plain return. It leaves the reader without its
        // declarations, so a reader serves for one sheet.
        return std::move(declarations_);
    }

private:
    bool atEnd() const { return place_ >= sheet_.size(); }
    bool takes(char16_t character)
    {
        if (atEnd() || sheet_[place_] != character)
            return false;
        ++place_;
        return true;
    }

    void skipBlanks()
    {
        while (!atEnd()) {
            if (sheet_[place_].isSpace()) {
                ++place_;
            } else if (sheet_.mid(place_).startsWith(u"/*")) {
                // The search starts behind the opening pair, so its star can't also count as part
                // of the end. A comment without an end takes the rest of the text.
                const qsizetype end = sheet_.indexOf(u"*/", place_ + 2);
                place_ = end < 0 ? sheet_.size() : end + 2;
            } else {
                return;
            }
        }
    }

    // Reads up to one of these characters, which isn't consumed. Quoted text may contain them.
    QStringView readUpTo(QStringView ends)
    {
        const qsizetype start = place_;
        bool isQuoted = false;
        for (; !atEnd() && (isQuoted || !ends.contains(sheet_[place_])); ++place_) {
            if (sheet_[place_] == u'"')
                isQuoted = !isQuoted;
        }
        return sheet_.mid(start, place_ - start).trimmed();
    }

    std::vector<Name> readSelectors()
    {
        std::vector<Name> selectors;
        do {
            skipBlanks();
            QStringView selector = unquoted(readUpTo(u",{"));
            if (selector.startsWith(u'.'))
                selector = selector.mid(1);
            // The list goes on after an empty name, so the values that follow are still read, for
            // the names that are left.
            if (selector.isEmpty())
                complain(u"a declaration without a name");
            else
                selectors.emplace_back(selector);
        } while (takes(u','));
        takes(u'{');
        return selectors;
    }

    void readValues(const std::vector<Name>& selectors)
    {
        // Every round passes a separator or reaches the end, so a broken entry can't hold up the
        // loop. If a closing brace ended the entry, it is left for this condition to take.
        for (skipBlanks(); !takes(u'}'); skipBlanks()) {
            if (atEnd())
                return complain(u"a declaration without an end");
            const QStringView key = readUpTo(u":;}");
            if (!takes(u':')) {
                complain(u"a style without a value");
                takes(u';');
                continue;
            }
            skipBlanks();
            const Value value = readValue(readUpTo(u";}"));
            takes(u';');
            for (const Name selector : selectors)
                declarations_[selector].set(Name(key), value);
        }
    }

    Value readValue(QStringView text)
    {
        if (text.startsWith(u'#'))
            return readColour(text.mid(1));
        if (text.startsWith(u'$'))
            return readPalette(Name(text.mid(1)));
        // Quotes are settled before words and numbers, so "40" in quotes stays a text.
        if (text.startsWith(u'"'))
            return Text(unquoted(text));
        if (text == u"true" || text == u"false")
            return text == u"true";
        // For url(icons/bold.svg), mid(4) drops the opening and chopped(1) the bracket. The result
        // is :/icons/bold.svg, a path in the program's resources.
        if (text.endsWith(u')') && text.startsWith(u"url("))
            return u":/" + Text(unquoted(text.mid(4).chopped(1)));
        if (text.isEmpty()) {
            complain(u"an empty value");
            return {};
        }
        // 40dp at a density scale of 1.5 gives 60. A word that merely ends in dp is no number
        // without it either, and is kept whole as a text.
        const bool isScaled = text.endsWith(u"dp");
        const double number = readWhole(Text(isScaled ? text.chopped(2) : text));
        if (std::isnan(number))
            return Text(text);
        return isScaled ? number * densityScale_ : number;
    }

    Value readColour(QStringView digits)
    {
        bool isNumber = false;
        const uint colour = digits.toUInt(&isNumber, 16);
        // The length is tested as well, since a short form such as FFF is a valid hexadecimal
        // number too.
        if (isNumber && digits.size() == 6)
            return colour;
        complain(u"a colour that is not #rrggbb");
        return {};
    }

    Value readPalette(Name name)
    {
        // Holds only what has been read so far, so the palette must stand above its first use. The
        // colour itself is stored, and a later palette value doesn't change it.
        const Value colour = declarations_[u"palette"].get(name);
        if (colour.isNone())
            complain(u"a colour that is not in the palette");
        return colour;
    }

    static QStringView unquoted(QStringView text)
    {
        const bool isQuoted = text.size() >= 2 && text.startsWith(u'"') && text.endsWith(u'"');
        return isQuoted ? text.mid(1).chopped(1) : text;
    }

    void complain(const Text& what)
    {
        // Counts up to where reading stands now, which can be lines below the start of the entry.
        const auto line = 1 + sheet_.left(place_).count(u'\n');
        trace(u"style sheet, line " + numberText(double(line)) + u": " + what);
    }

    QStringView sheet_;
    double densityScale_;
    qsizetype place_ = 0;
    Declarations declarations_;
};

}  // namespace

Declarations readStyleSheet(const Text& sheet, double densityScale)
{
    return StyleReader(sheet.view(), densityScale).read();
}

}  // namespace platform
