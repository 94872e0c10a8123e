/*
 * Runs the gallery as an application, or with "--pictures" and a folder writes each sheet and
 * scene as a PNG file without a screen. The writing goes through Harness: each picture gets a new
 * one, or a scene and its turned form share one, and save waits for it to settle. The first
 * picture that cannot be saved ends the run with exit code 1.
 */
#include "platform/app/Application.h"
#include "platform/display/Renderer.h"
#include "platform/navigation/Transition.h"
#include "tests/gallery/Gallery.h"
#include "tests/gallery/Viewer.h"
#include "tests/support/Harness.h"

#include <iostream>

#include <QDir>
#include <QGuiApplication>

namespace {

using namespace gallery;

bool save(Harness& harness, const QString& folder, const Text& name, const QString& device)
{
    // Updates that are still waiting have to be done before the picture is taken.
    harness.settle();
    // A sheet named Forms at density 160 becomes Forms-160.png.
    const QString file = QStringLiteral("%1-%2.png").arg(name.string(), device);
    return harness.picture().save(QDir(folder).filePath(file));
}

// Every scene on a phone, a dense phone and a tablet, upright and turned.
bool writeScenes(const QString& folder)
{
    const struct
    {
        const char16_t* name;
        double width, height;
        int density;
    } devices[] = {{u"phone", 360, 640, 160}, {u"dense", 1080, 1920, 480}, {u"tablet", 1536, 2048, 320}};
    // Without this a picture could catch a scene in the middle of a transition.
    TransitionCover::duration = 0;
    for (const auto& device : devices) {
        for (const Scene& scene : scenes()) {
            const QString name = QString::fromUtf16(device.name);
            Harness harness(device.width, device.height, device.density);
            scene.show();
            if (!save(harness, folder, scene.name, name))
                return false;
            harness.rotate();
            if (!save(harness, folder, scene.name, name + QStringLiteral("-turned")))
                return false;
        }
    }
    return true;
}

// Every sheet at two densities, each as large as it needs to be.
int writePictures(const QString& folder)
{
    if (!QDir().mkpath(folder)) {
        std::cerr << "There is no writing to " << folder.toStdString() << "\n";
        return 1;
    }
    for (const int density : {160, 320}) {
        for (const Sheet& sheet : sheets()) {
            // Has to exist before the page is made, because pages read the density while they are
            // built.
            Harness harness(1280, 800, density);
            const Ref<Page> page = sheet.make();
            harness.show(page);
            // The page's own size does not include its scale: one that is 400 wide with a scale of
            // 2 needs a stage of 800.
            harness.stage().resize(page->width() * page->scaleX(), page->height() * page->scaleY());
            if (!save(harness, folder, sheet.name, QString::number(density)))
                return 1;
        }
    }
    return writeScenes(folder) ? 0 : 1;
}

Ref<Component> makeRoot()
{
    return make<Viewer>();
}

}  // namespace

int main(int argc, char** argv)
{
    const bool isWriting = argc == 3 && QLatin1StringView(argv[1]) == QLatin1StringView("--pictures");
    // Environment variables must be set before the application object exists, since Qt and
    // fontconfig read them as they start.
    qputenv("FONTCONFIG_FILE", TEST_FONTS);
    if (!isWriting)
        return Application::current().run(argc, argv, {.name = u"Gallery", .root = &makeRoot});
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    const QGuiApplication application(argc, argv);
    return writePictures(QString::fromLocal8Bit(argv[2]));
}
