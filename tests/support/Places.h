#pragma once

#include <QString>

namespace test {

// Full paths of files that are given by their paths from the project's root, and from the build folder.
QString projectFile(QStringView path);
QString builtFile(QStringView path);

// The folder with the data that the sample server answers from.
inline QString sampleFolder()
{
    return projectFile(u"sample");
}

}  // namespace test
