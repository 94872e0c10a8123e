#include "platform/app/Application.h"
#include "platform/display/Renderer.h"
#include "tests/gallery/Gallery.h"
#include "tests/gallery/Viewer.h"
#include "tests/support/Harness.h"

#include <iostream>

#include <QDir>
#include <QGuiApplication>

namespace {

using namespace gallery;

// Every sheet at two densities, each as large as it needs to be.
int writePictures(const QString& folder)
{
    if (!QDir().mkpath(folder)) {
        std::cerr << "There is no writing to " << folder.toStdString() << "\n";
        return 1;
    }
    for (const int density : {160, 320}) {
        for (const Sheet& sheet : sheets()) {
            Harness harness(1280, 800, density);
            const Ref<Page> page = sheet.make();
            harness.show(page);
            harness.stage().resize(page->width() * page->scaleX(), page->height() * page->scaleY());
            harness.settle();
            const QString name = QStringLiteral("%1-%2.png").arg(sheet.name.string()).arg(density);
            if (!harness.picture().save(QDir(folder).filePath(name)))
                return 1;
        }
    }
    return 0;
}

Ref<Component> makeRoot()
{
    return make<Viewer>();
}

}  // namespace

int main(int argc, char** argv)
{
    const bool isWriting = argc == 3 && QLatin1StringView(argv[1]) == QLatin1StringView("--pictures");
    qputenv("FONTCONFIG_FILE", TEST_FONTS);
    if (!isWriting)
        return Application::current().run(argc, argv, {.name = u"Gallery", .root = &makeRoot});
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    const QGuiApplication application(argc, argv);
    return writePictures(QString::fromLocal8Bit(argv[2]));
}
