#include "platform/text/Markup.h"

#include "platform/data/Numbers.h"

namespace platform {

namespace {

// Deeper tags are skipped.
constexpr std::size_t kMaxDepth = 64;
constexpr qsizetype kMaxReference = 10;
constexpr QChar kBreak(u'\r');

bool isBlank(QChar c)
{
    return c == u' ' || c == u'\t' || c == u'\n' || c == u'\r';
}

struct Tag
{
    QString name;
    bool closes = false;
    std::vector<std::pair<QString, QString>> attributes;

    const QString* find(QStringView attribute) const
    {
        for (const auto& [key, value] : attributes) {
            if (key == attribute)
                return &value;
        }
        return nullptr;
    }
};

// The character that a reference such as "&lt;" or "&#233;" stands for; empty when it isn't a reference.
QString referred(QStringView reference)
{
    static const struct
    {
        QStringView name;
        char16_t character;
    } names[] = {{u"lt", u'<'},   {u"gt", u'>'},    {u"amp", u'&'},
                 {u"quot", u'"'}, {u"apos", u'\''}, {u"nbsp", u'\u00A0'}};
    for (const auto& known : names) {
        if (reference == known.name)
            return QString(QChar(known.character));
    }
    if (!reference.startsWith(u'#'))
        return {};
    const bool isHex = reference.mid(1, 1).compare(u"x", Qt::CaseInsensitive) == 0;
    bool isNumber = false;
    const uint code = reference.mid(isHex ? 2 : 1).toUInt(&isNumber, isHex ? 16 : 10);
    if (!isNumber)
        return {};
    if (QChar::isSurrogate(code))
        return QString(QChar(char16_t(code)));
    const bool isCharacter = code > 0 && code <= QChar::LastValidCodePoint;
    const char32_t character = isCharacter ? code : QChar::ReplacementCharacter;
    return QString::fromUcs4(&character, 1);
}

// Reads what stands between "<" and ">".
Tag readTag(QStringView text)
{
    Tag tag;
    qsizetype at = 0;
    const auto word = [&](auto ends) {
        const qsizetype begin = at;
        while (at < text.size() && !ends(text[at]))
            ++at;
        return text.mid(begin, at - begin);
    };
    const auto skipBlanks = [&] { word([](QChar c) { return !isBlank(c); }); };

    if (text.startsWith(u'/')) {
        tag.closes = true;
        ++at;
    }
    tag.name = word([](QChar c) { return isBlank(c) || c == u'/'; }).toString().toLower();
    while (at < text.size()) {
        skipBlanks();
        const QString key =
            word([](QChar c) { return isBlank(c) || c == u'=' || c == u'/'; }).toString().toLower();
        skipBlanks();
        if (at >= text.size() || text[at] != u'=') {
            at += at < text.size() && text[at] == u'/';
            continue;
        }
        ++at;
        skipBlanks();
        const QChar quote = at < text.size() ? text[at] : QChar();
        QStringView value;
        if (quote == u'"' || quote == u'\'') {
            ++at;
            value = word([&](QChar c) { return c == quote; });
            ++at;
        } else {
            value = word(isBlank);
        }
        tag.attributes.emplace_back(key, readReferences(value));
    }
    return tag;
}

std::optional<TextAlign> readAlign(const QString& name)
{
    for (const auto& [known, align] :
         {std::pair(u"left", TextAlign::left), std::pair(u"center", TextAlign::center),
          std::pair(u"right", TextAlign::right)}) {
        if (name.compare(QStringView(known), Qt::CaseInsensitive) == 0)
            return align;
    }
    return {};
}

TextFormat formatOf(const Tag& tag)
{
    TextFormat format;
    if (tag.name == u"b") {
        format.bold = true;
    } else if (tag.name == u"i") {
        format.italic = true;
    } else if (tag.name == u"u") {
        format.underline = true;
    } else if (tag.name == u"p") {
        if (const QString* align = tag.find(u"align"))
            format.align = readAlign(*align);
    } else if (tag.name == u"span") {
        if (const QString* decoration = tag.find(u"textdecoration"))
            format.underline = *decoration == u"underline";
    } else if (tag.name == u"font") {
        if (const QString* face = tag.find(u"face"))
            format.family = Text(*face);
        if (const QString* size = tag.find(u"size"))
            format.size = readReal(Text(*size));
        if (const QString* colour = tag.find(u"color"); colour && colour->startsWith(u'#'))
            format.colour = readInt(Text(u"0x") + Text(colour->mid(1)));
    } else if (tag.name == u"a") {
        if (const QString* address = tag.find(u"href")) {
            format.link = Text(*address);
            format.underline = true;
        }
    }
    return format;
}

class Reader
{
public:
    explicit Reader(const QString& markup) : markup_(markup) {}

    FormattedText read()
    {
        qsizetype at = 0;
        while (at < markup_.size()) {
            const qsizetype end = markup_[at] == u'<' ? tagEnd(at) : -1;
            if (end >= 0) {
                take(readTag(QStringView(markup_).mid(at + 1, end - at - 1)));
                at = end + 1;
                continue;
            }
            qsizetype next = markup_.indexOf(u'<', at + 1);
            next = next < 0 ? markup_.size() : next;
            addText(readReferences(QStringView(markup_).mid(at, next - at)));
            at = next;
        }
        return {Text(text_), std::move(runs_)};
    }

private:
    struct Open
    {
        QString name;
        TextFormat own;
        TextFormat format;  // with all around it
    };

    // The end of a tag that begins here; -1 when it isn't a tag. An attribute's value may contain ">" but not
    // "<", so that an unclosed quote hides no text.
    qsizetype tagEnd(qsizetype begin) const
    {
        const QChar first = begin + 1 < markup_.size() ? markup_[begin + 1] : QChar();
        if (!first.isLetter() && first != u'/' && first != u'!')
            return -1;
        QChar quote;
        qsizetype inQuotes = -1;
        for (qsizetype i = begin + 1; i < markup_.size() && markup_[i] != u'<'; ++i) {
            const QChar c = markup_[i];
            if (c == u'>' && quote.isNull())
                return i;
            if (c == u'>' && inQuotes < 0)
                inQuotes = i;
            if (c == quote)
                quote = QChar();
            else if (quote.isNull() && (c == u'"' || c == u'\''))
                quote = c;
        }
        return inQuotes;
    }

    void take(const Tag& tag)
    {
        if (tag.name == u"br") {
            flushBreak();
            text_ += kBreak;
        } else if (tag.name == u"p") {
            close(tag.name);
            tag.closes ? endParagraph() : beginParagraph();
        }
        if (tag.closes)
            close(tag.name);
        else if (const TextFormat format = formatOf(tag); format != TextFormat() && open_.size() < kMaxDepth)
            open_.push_back({tag.name, format, format.over(formatNow())});
    }

    // Tags may close in any order.
    void close(const QString& name)
    {
        const auto last =
            std::find_if(open_.rbegin(), open_.rend(), [&](const Open& o) { return o.name == name; });
        if (last == open_.rend())
            return;
        const auto next = open_.erase(std::next(last).base());
        for (auto inner = next; inner != open_.end(); ++inner)
            inner->format = inner->own.over(inner == open_.begin() ? TextFormat() : std::prev(inner)->format);
    }

    TextFormat formatNow() const { return open_.empty() ? TextFormat() : open_.back().format; }

    void beginParagraph()
    {
        if (breakIsDue_ || (!text_.isEmpty() && !text_.endsWith(kBreak)))
            text_ += kBreak;
        breakIsDue_ = false;
        paragraph_ = text_.size();
    }

    // The line break is only written with the text that follows, so that none stands at the end. A br right
    // before counts as this break.
    void endParagraph() { breakIsDue_ = text_.size() == paragraph_ || !text_.endsWith(kBreak); }

    void flushBreak()
    {
        if (breakIsDue_)
            beginParagraph();
    }

    void addText(const QString& text)
    {
        const int begin = int(text_.size());
        for (qsizetype i = 0; i < text.size(); ++i) {
            const bool isBreak = text[i] == u'\r' || text[i] == u'\n';
            // A line feed after a paragraph only formats the source.
            const bool isSaid = isBreak && breakIsDue_;
            flushBreak();
            if (!isSaid)
                text_ += isBreak ? kBreak : text[i];
            if (text[i] == u'\r' && i + 1 < text.size() && text[i + 1] == u'\n')
                ++i;
        }
        const TextFormat format = formatNow();
        if (format == TextFormat())
            return;
        if (!runs_.empty() && runs_.back().end == begin && runs_.back().format == format)
            runs_.back().end = int(text_.size());
        else
            runs_.push_back({begin, int(text_.size()), format});
    }

    const QString& markup_;
    QString text_;
    std::vector<TextRun> runs_;
    std::vector<Open> open_;
    qsizetype paragraph_ = 0;
    bool breakIsDue_ = false;
};

}  // namespace

QString readReferences(QStringView text, References known)
{
    QString result;
    bool hasHalves = false;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const bool mayBegin = known == References::all || (i + 2 < text.size() && text[i + 1] == u'#' &&
                                                           text[i + 2] >= u'0' && text[i + 2] <= u'9');
        if (text[i] == u'&' && mayBegin) {
            const qsizetype end = text.mid(i, kMaxReference).indexOf(u';');
            const QString character = end > 0 ? referred(text.mid(i + 1, end - 1)) : QString();
            if (!character.isEmpty()) {
                result += character;
                hasHalves = hasHalves || character.front().isSurrogate();
                i += end;
                continue;
            }
        }
        result += text[i];
    }
    if (!hasHalves)
        return result;
    // Some servers write a character as the two halves of its UTF-16 form. A half on its own is none.
    const QList<uint> characters = result.toUcs4();
    return QString::fromUcs4(reinterpret_cast<const char32_t*>(characters.data()), characters.size());
}

FormattedText readMarkup(const Text& markup)
{
    return Reader(markup.string()).read();
}

}  // namespace platform
