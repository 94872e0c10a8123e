#pragma once

#include <QString>

namespace test {

// By its path from the project's root, and from the build folder.
QString projectFile(QStringView path);
QString builtFile(QStringView path);

// What the sample server answers from.
inline QString sampleFolder()
{
    return projectFile(u"sample");
}

}  // namespace test
