#include "platform/text/Fonts.h"

#include <QDir>
#include <QFontDatabase>

using namespace Qt::StringLiterals;

namespace platform {

namespace {

// Loads the fonts whose file names begin like this, and gives their family.
QString load(const QString& start)
{
    QString family;
    for (const QFileInfo& file : QDir(u":/fonts"_s).entryInfoList({start + u"-*.ttf"_s}))
        family = QFontDatabase::applicationFontFamilies(QFontDatabase::addApplicationFont(file.filePath()))
                     .value(0);
    return family;
}

}  // namespace

QStringList facesOf(const Text& family)
{
    static const QString sansSerif = load(u"Roboto"_s);
    const QString& name = family.string();
    if (name.isEmpty() || name == u"SansSerif")
        return {sansSerif};
    if (QStringList{u"Arial"_s, u"Helvetica"_s}.contains(name, Qt::CaseInsensitive)) {
        static const QString arial = load(u"LiberationSans"_s);
        return {arial, sansSerif};
    }
    return {name, sansSerif};
}

const QString& emojiFamily()
{
    static const QString family = [] {
        const QStringList all = QFontDatabase::families().filter(u"Emoji"_s);
        return all.filter(u"Color"_s).value(0, all.value(0));
    }();
    return family;
}

}  // namespace platform
