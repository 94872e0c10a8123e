#include "platform/app/Announcer.h"

#include <QAccessible>
#include <QAccessibleObject>
#include <QWindow>

namespace platform {

namespace {

QString spokenName;
QString spokenDescription;

class SpokenWindow final : public QAccessibleObject
{
public:
    using QAccessibleObject::QAccessibleObject;

    QAccessibleInterface* parent() const override { return QAccessible::queryAccessibleInterface(qApp); }
    QAccessibleInterface* child(int) const override { return nullptr; }
    int childCount() const override { return 0; }
    int indexOfChild(const QAccessibleInterface*) const override { return -1; }
    QAccessible::Role role() const override
    {
        // A reader says a notification when it shows.
        return QT_VERSION < QT_VERSION_CHECK(6, 8, 0) ? QAccessible::Notification : QAccessible::Window;
    }
    QAccessible::State state() const override { return {}; }
    QString text(QAccessible::Text kind) const override
    {
        return kind == QAccessible::Name          ? spokenName
               : kind == QAccessible::Description ? spokenDescription
                                                  : QString();
    }
};

const QWindow* spokenWindow = nullptr;

QAccessibleInterface* makeInterface(const QString&, QObject* object)
{
    return object && object == spokenWindow ? new SpokenWindow(object) : nullptr;
}

}  // namespace

Announcer::Announcer(QWindow& window) : window_(window)
{
    spokenWindow = &window;
    QAccessible::installFactory(makeInterface);
    ScreenReader::set(this);
}

Announcer::~Announcer()
{
    ScreenReader::set(nullptr);
    QAccessible::removeFactory(makeInterface);
    spokenWindow = nullptr;
}

bool Announcer::isActive() const
{
    return QAccessible::isActive();
}

void Announcer::read(const Text& name, const Text& description)
{
#if QT_VERSION >= QT_VERSION_CHECK(6, 8, 0)
    QAccessibleAnnouncementEvent event(&window_, (name + u". " + description).string());
    QAccessible::updateAccessibility(&event);
#else
    spokenName = name.string();
    spokenDescription = description.string();
    for (const QAccessible::Event change :
         {QAccessible::NameChanged, QAccessible::DescriptionChanged, QAccessible::ObjectShow}) {
        QAccessibleEvent event(&window_, change);
        QAccessible::updateAccessibility(&event);
    }
#endif
}

}  // namespace platform
