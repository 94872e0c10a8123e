#include "platform/app/Announcer.h"

#include "platform/display/Keyboard.h"

#include <QAccessible>
#include <QAccessibleObject>
#include <QGuiApplication>
#include <QInputMethod>
#include <QWindow>

namespace platform {

namespace {

QString spokenName;
QString spokenDescription;

QWindow* spokenWindow = nullptr;
// A reader says each key that is pressed, unless a field for passwords has the focus. This one gets it then.
const QObject* password = nullptr;

class SpokenWindow final : public QAccessibleObject
{
public:
    using QAccessibleObject::QAccessibleObject;

    // A reader ignores a field that has no place in a window.
    QAccessibleInterface* parent() const override
    {
        return QAccessible::queryAccessibleInterface(object() == password ? spokenWindow
                                                                          : static_cast<QObject*>(qApp));
    }
    QAccessibleInterface* child(int) const override { return nullptr; }
    int childCount() const override { return 0; }
    int indexOfChild(const QAccessibleInterface*) const override { return 0; }
    QAccessible::Role role() const override
    {
        // A reader says a notification when it shows.
        return object() == password                     ? QAccessible::EditableText
               : QT_VERSION < QT_VERSION_CHECK(6, 8, 0) ? QAccessible::Notification
                                                        : QAccessible::Window;
    }
    QAccessible::State state() const override
    {
        QAccessible::State state;
        state.active = spokenWindow && object() == spokenWindow && spokenWindow->isActive();
        state.passwordEdit = object() == password;
        return state;
    }
    QString text(QAccessible::Text kind) const override
    {
        return object() == password               ? QString()
               : kind == QAccessible::Name        ? spokenName
               : kind == QAccessible::Description ? spokenDescription
                                                  : QString();
    }
};

QAccessibleInterface* makeInterface(const QString&, QObject* object)
{
    return object && (object == spokenWindow || object == password) ? new SpokenWindow(object) : nullptr;
}

}  // namespace

Announcer::Announcer(QWindow& window) : window_(window)
{
    spokenWindow = &window;
    QAccessible::installFactory(makeInterface);
    ScreenReader::set(this);
    password = &password_;
    QObject::connect(&window, &QWindow::windowTitleChanged, &password_,
                     [](const QString& title) { spokenName = title; });
    const auto tellFocus = [this] {
        const TextReceiver* field = Keyboard::receiver();
        const bool isPassword = field && field->inputAnswer(Qt::ImHints).toInt() & Qt::ImhHiddenText;
        QAccessibleEvent event(isPassword ? &password_ : static_cast<QObject*>(&window_), QAccessible::Focus);
        QAccessible::updateAccessibility(&event);
    };
    // This one comes when a field gets or loses the focus.
    QObject::connect(QGuiApplication::inputMethod(), &QInputMethod::inputItemClipRectangleChanged, &password_,
                     tellFocus);
    QObject::connect(qGuiApp, &QGuiApplication::focusWindowChanged, &password_, [tellFocus](QWindow* now) {
        if (now)
            tellFocus();
    });
}

Announcer::~Announcer()
{
    ScreenReader::set(nullptr);
    QAccessible::removeFactory(makeInterface);
    spokenWindow = nullptr;
    password = nullptr;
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
