/*
 * Looks up each setting in the installer's file when it is asked for, and falls back on a built-in
 * value when the file or the key is missing.
 */
#include "mobile/util/Setup.h"

#include <QSettings>
#include <QStandardPaths>

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

QString read(const QString& key, const QString& otherwise)
{
    const QString file = QStandardPaths::locate(QStandardPaths::AppConfigLocation, u"settings.ini"_s);
    return file.isEmpty() ? otherwise
                          : QSettings(file, QSettings::IniFormat).value(key, otherwise).toString();
}

}  // namespace

QByteArray Setup::passwordTable()
{
    static const QByteArray kDefault("\x5d\x1b\xa7\x38\xc4\x6e\x92\x0f\xe1\x73");
    // Two hex digits make one byte. `fromHex` skips other characters, so a value without hex
    // digits leaves the default in force.
    const QByteArray table = QByteArray::fromHex(read(u"passwordTable"_s, {}).toLatin1());
    return table.isEmpty() ? kDefault : table;
}

Text Setup::helpPage()
{
    return Text(read(u"helpPage"_s, u"https://www.example.com/help"_s));
}

Text Setup::homePage()
{
    return Text(read(u"homePage"_s, u"https://www.example.com/"_s));
}

}  // namespace mobile
