#include "tests/support/Pages.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace test {

QByteArrayList textsIn(const QByteArray& pdf)
{
    static const QRegularExpression shown(u"<([0-9a-fA-F]+)> *Tj"_s);
    QByteArrayList pages;
    const QByteArray begin = "\nstream\n";
    for (qsizetype at = pdf.indexOf(begin); at >= 0; at = pdf.indexOf(begin, at)) {
        at += begin.size();
        // Others, such as fonts, may not be compressed.
        if (pdf.at(at) != 0x78)
            continue;
        const QByteArray content =
            qUncompress(QByteArray(4, '\0') + pdf.mid(at, pdf.indexOf("endstream", at) - at));
        QByteArray text;
        for (auto found = shown.globalMatch(QString::fromLatin1(content)); found.hasNext();)
            text += found.next().captured(1).toLatin1();
        if (!text.isEmpty())
            pages << text;
    }
    return pages;
}

}  // namespace test
