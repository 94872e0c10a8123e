#include "tests/support/Places.h"

namespace test {

QString projectFile(QStringView path)
{
    return QStringLiteral(PROJECT_FOLDER "/") + path.toString();
}

QString builtFile(QStringView path)
{
    return QStringLiteral(BUILD_FOLDER "/") + path.toString();
}

}  // namespace test
