#include <QGuiApplication>
#include <QPainter>
#include <QRasterWindow>

// A bare window: ends as soon as it has shown something.
class Window : public QRasterWindow
{
protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter(this).fillRect(0, 0, width(), height(), QColor(0x2A, 0x5D, 0xB0));
        QMetaObject::invokeMethod(qApp, &QCoreApplication::quit, Qt::QueuedConnection);
    }
};

int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    Window window;
    window.resize(1024, 768);
    window.show();
    return QCoreApplication::exec();
}
