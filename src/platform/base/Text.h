#pragma once

#include <cstddef>
#include <functional>

#include <QHashFunctions>
#include <QString>
#include <QStringView>

namespace platform {

// An optional UTF-16 text: none, "" and a filled text are three different values. It never turns into a
// QString by itself, since QString takes its null for "".
class Text
{
public:
    Text() = default;

    // From a literal, without an allocation: Text t = u"abc";
    template <std::size_t N>
    Text(const char16_t (&literal)[N])
        : string_(QStringPrivate(nullptr, const_cast<char16_t*>(literal), N - 1))
    {}

    // A null QString counts as "".
    explicit Text(const QString& string) : string_(string.isNull() ? Text(u"").string_ : string) {}
    explicit Text(QString&& string) : string_(string.isNull() ? Text(u"").string_ : std::move(string)) {}
    explicit Text(QStringView view) : Text(view.toString()) {}

    static Text fromUtf8(std::string_view bytes)
    {
        return Text(QString::fromUtf8(bytes.data(), qsizetype(bytes.size())));
    }

    bool isNone() const { return string_.isNull(); }
    bool isEmpty() const { return !isNone() && string_.isEmpty(); }
    bool isNoneOrEmpty() const { return string_.isEmpty(); }
    bool isFilled() const { return !string_.isEmpty(); }
    explicit operator bool() const { return !isNone(); }

    qsizetype length() const { return string_.size(); }
    char16_t at(qsizetype index) const { return string_.at(index).unicode(); }

    // The characters; none gives "".
    const QString& string() const { return string_; }
    QStringView view() const { return string_; }
    std::string utf8() const { return string_.toStdString(); }
    const QString& stringOr(const QString& fallback) const { return isNone() ? fallback : string_; }
    Text orElse(const Text& fallback) const { return isNone() ? fallback : *this; }

    friend bool operator==(const Text& a, const Text& b)
    {
        return a.isNone() == b.isNone() && a.string_ == b.string_;
    }
    friend bool operator==(const Text& a, QStringView b) { return !a.isNone() && a.string_ == b; }
    template <std::size_t N>
    friend bool operator==(const Text& a, const char16_t (&b)[N])
    {
        return !a.isNone() && QStringView(a.string_) == QStringView(b, N - 1);
    }
    // None before every text, then by code units.
    friend bool operator<(const Text& a, const Text& b)
    {
        return a.isNone() != b.isNone() ? a.isNone() : a.string_ < b.string_;
    }

    friend std::size_t qHash(const Text& text, std::size_t seed = 0) { return ::qHash(text.string_, seed); }

private:
    QString string_;
};

// Joins texts; none counts as "" here, since a joined text is never none.
inline Text operator+(const Text& a, const Text& b)
{
    return Text(QString(a.string() + b.string()));
}

}  // namespace platform

template <>
struct std::hash<platform::Text>
{
    std::size_t operator()(const platform::Text& text) const noexcept { return ::qHash(text.view()); }
};
