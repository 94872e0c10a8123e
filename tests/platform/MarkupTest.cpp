#include "platform/text/Markup.h"

#include <gtest/gtest.h>
#include <random>

using namespace platform;

namespace {

// The text with each run's look written around it: "a[b]bold[/]".
std::string described(const FormattedText& content)
{
    QString result;
    int at = 0;
    const auto upTo = [&](int index) {
        result += content.text.string().mid(at, index - at);
        at = index;
    };
    for (const TextRun& run : content.runs) {
        upTo(run.begin);
        result += u'[';
        if (run.format.bold)
            result += u'b';
        if (run.format.italic)
            result += u'i';
        if (run.format.underline)
            result += u'u';
        if (run.format.align)
            (result += u" align") += QString::number(int(*run.format.align));
        if (run.format.family)
            result += u' ' + run.format.family.string();
        if (!std::isnan(run.format.size))
            result += u' ' + QString::number(run.format.size);
        if (!std::isnan(run.format.colour))
            (result += u" #") += QString::number(int(run.format.colour), 16);
        if (run.format.link)
            (result += u" to ") += run.format.link.string();
        result += u']';
        upTo(run.end);
        result += u"[/]";
    }
    upTo(int(content.text.length()));
    return result.replace(u'\r', u'|').toStdString();
}

}  // namespace

TEST(MarkupTest, Table)
{
    const struct
    {
        const char* markup;
        const char* described;
    } cases[] = {
        {"plain", "plain"},
        {"", ""},
        {"a <b>bold <i>and</i></b> not", "a [b]bold [/][bi]and[/] not"},
        {"<B>x</B><u>y</u>", "[b]x[/][u]y[/]"},
        {"<span textDecoration='underline'>N</span>ame", "[u]N[/]ame"},
        {"<font face=\"Arial\" size='8.5' color=\"#FF8000\">x</font>", "[ Arial 8.5 #ff8000]x[/]"},
        {"<a href=\"http://x/?a=1&amp;b>2\" target=\"_self\">there</a>", "[u to http://x/?a=1&b>2]there[/]"},
        // Breaks.
        {"a<br>b<br/>c<BR />d", "a|b|c|d"},
        {"a\nb\r\nc\rd", "a|b|c|d"},
        {"<p>a</p><p>b</p>", "a|b"},
        {"<p>a<p>b", "a|b"},
        {"<p>a</p>\n<p>b</p>\n", "a|b|"},
        {"<p>a</p><p></p><p>b</p>", "a||b"},
        {"<p>a</p><p><br></p><p>b</p>", "a||b"},
        {"a<p align='right'>b</p>c", "a|[ align2]b[/]|c"},
        // References.
        {"1 &lt; 2 &amp;&amp; &#51;&#x34; &quot;&apos;", "1 < 2 && 34 \"'"},
        {"&unknown; & &; &#; &#x; &#xZZ; &lt", "&unknown; & &; &#; &#x; &#xZZ; &lt"},
        {"&#0;&#xD800;&#9999999;", "\uFFFD\uFFFD\uFFFD"},
        // Other tags go, their content stays.
        {"<html><body><h1>T</h1><img src='http://x'>ext</body></html>", "Text"},
        {"<TEXTFORMAT LEADING=\"2\"><P ALIGN=\"LEFT\"><FONT SIZE=\"10\">n</FONT></P></TEXTFORMAT>",
         "[ align0 10]n[/]"},
        {"a<!-- note -->b<!DOCTYPE x>c", "abc"},
        // Broken markup still shows.
        {"a < b > c", "a < b > c"},
        {"x <3 y", "x <3 y"},
        {"<b>bold", "[b]bold[/]"},
        {"</b>x</i>", "x"},
        {"<b>a<i>b</b>c</i>d", "[b]a[/][bi]b[/][i]c[/]d"},
        {"end <b", "end <b"},
        {"<", "<"},
        {"<>", "<>"},
        {"a <b <i>c</i>", "a <b [i]c[/]"},
        {"<font color=\"#00FF00>x</font> <b class=\"y\">z</b>", "[ #ff00]x[/] [b]z[/]"},
        {"<font size=big color=red>x</font>", "x"},
        {"<font size=>x</font><a>y</a><a href>z</a>", "xyz"},
    };
    for (const auto& example : cases)
        EXPECT_EQ(described(readMarkup(Text::fromUtf8(example.markup))), example.described) << example.markup;
}

TEST(MarkupTest, NothingMakesItFail)
{
    const char* pieces[] = {"<", ">", "/",   "b",    "p",   "br",   "a href=", "font size=", "\"",
                            "'", "=", "&",   "#",    ";",   "x",    " ",       "\n",         "\r",
                            "!", "-", "<b>", "</p>", "<p>", "</b>", "&lt;",    "9"};
    std::mt19937 random(7);
    for (int round = 0; round < 2000; ++round) {
        std::string markup;
        for (int i = 0; i < 30; ++i)
            markup += pieces[random() % std::size(pieces)];
        const FormattedText content = readMarkup(Text::fromUtf8(markup));
        int at = 0;
        for (const TextRun& run : content.runs) {
            ASSERT_GE(run.begin, at) << markup;
            ASSERT_LT(run.begin, run.end) << markup;
            at = run.end;
        }
        ASSERT_LE(at, content.text.length()) << markup;
    }
}
