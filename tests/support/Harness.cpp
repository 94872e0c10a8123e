#include "tests/support/Harness.h"

#include "platform/app/Window.h"
#include "platform/base/Guard.h"
#include "platform/base/StepClock.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Renderer.h"
#include "tests/support/ModifierPresses.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QInputMethodEvent>
#include <QTextStream>

namespace platform {

namespace {

constexpr double kFrame = 16;
constexpr int kMostFrames = 100;

std::vector<Text>& traceList()
{
    static auto& list = *new std::vector<Text>();
    return list;
}

void visit(DisplayObject& object, int depth, const std::function<void(DisplayObject&, int)>& visitor)
{
    visitor(object, depth);
    if (auto* component = dynamic_cast<Component*>(&object)) {
        for (const Ref<DisplayObject>& child : std::vector(component->children()))
            visit(*child, depth + 1, visitor);
    }
}

Point middle(const DisplayObject& object)
{
    return object.localToStage({object.width() / 2, object.height() / 2});
}

}  // namespace

Harness::Harness(double width, double height, int density)
{
    StepClock::begin();
    traceList().clear();
    setTraceHook([](const Text& message) { traceList().push_back(message); });
    stage_ = make<Stage>();
    stage_->setDensity(density);
    stage_->resize(width, height);
    settle();
}

Harness::~Harness()
{
    // The style sheet exists longer than the stage, and must get back the sizes for this density.
    stage_->setDensity(160);
    stage_.reset();
    setTraceHook(nullptr);
    StepClock::end();
}

void Harness::show(const Ref<Component>& component, double x, double y)
{
    component->move(x, y);
    stage_->application().addElement(component);
    settle();
}

void Harness::press(double x, double y)
{
    stage_->pointer().press({x, y}, Pointer::Source::touch);
}

void Harness::moveTo(double x, double y)
{
    stage_->pointer().moveTo({x, y}, Pointer::Source::touch);
    stage_->pointer().fingersMoved();
}

void Harness::release()
{
    const Point at = stage_->pointer().place();
    release(at.x, at.y);
}

void Harness::release(double x, double y)
{
    stage_->pointer().release({x, y}, Pointer::Source::touch);
}

void Harness::cancel()
{
    stage_->pointer().cancel();
}

void Harness::readMessage(Point at)
{
    for (const DisplayObject* around = stage_->pointer().target(at); around; around = around->parent()) {
        if (dynamic_cast<const Unasked*>(around))
            step(500);
    }
}

void Harness::tap(double x, double y)
{
    readMessage({x, y});
    press(x, y);
    step(50);
    release(x, y);
    settle();
}

void Harness::tap(const DisplayObject& object)
{
    const Point at = middle(object);
    tap(at.x, at.y);
}

void Harness::tapText(const QString& text)
{
    DisplayObject* object = find(text);
    ASSERT_TRUE(object) << "nothing shows " << text.toStdString() << "\n" << dump().toStdString();
    tap(*object);
}

void Harness::drag(Point from, Point to, int steps)
{
    press(from.x, from.y);
    for (int i = 1; i <= steps; ++i) {
        step(kFrame);
        moveTo(from.x + (to.x - from.x) * i / steps, from.y + (to.y - from.y) * i / steps);
    }
}

void Harness::secondFinger(double x, double y)
{
    if (secondFingerDown_)
        stage_->pointer().secondFingerMove({x, y});
    else
        stage_->pointer().secondFingerDown({x, y});
    stage_->pointer().fingersMoved();
    secondFingerDown_ = true;
    secondFingerPlace_ = {x, y};
}

void Harness::liftSecondFinger()
{
    stage_->pointer().secondFingerUp(secondFingerPlace_);
    secondFingerDown_ = false;
}

void Harness::hover(double x, double y)
{
    stage_->pointer().moveTo({x, y}, Pointer::Source::mouse);
}

void Harness::click(double x, double y)
{
    hover(x, y);
    stage_->pointer().press({x, y}, Pointer::Source::mouse);
    // No hand is still.
    stage_->pointer().release({x, y - 1}, Pointer::Source::mouse);
    settle();
}

void Harness::wheel(double x, double y, double lines, ModifierKeys keys)
{
    stage_->pointer().wheel({x, y}, lines, keys);
}

void Harness::key(int code, ModifierKeys keys)
{
    // Letters are lower-case, unless Shift is held.
    const bool isLetter = code >= 'A' && code <= 'Z';
    const bool isTyped = isLetter || (code >= '0' && code <= '9') || code == key::space;
    const char16_t character = isTyped ? char16_t(isLetter && !keys.shift ? code + 32 : code) : u'\0';
    holdModifiers(keys);
    Keyboard::press(code, character, keys);
    Keyboard::release(code, character, keys);
    releaseModifiers(keys);
    settle();
}

void Harness::type(const QString& text)
{
    // A word is composed before it is committed.
    Window::compose(QInputMethodEvent(text, {}));
    QInputMethodEvent committed;
    committed.setCommitString(text);
    Window::compose(committed);
    settle();
}

bool Harness::back()
{
    const bool taken = stage_->pressButton(Stage::Button::back);
    settle();
    return taken;
}

bool Harness::home()
{
    const bool taken = stage_->pressButton(Stage::Button::home);
    settle();
    return taken;
}

void Harness::rotate()
{
    stage_->resize(stage_->height(), stage_->width());
    settle();
}

void Harness::step(double milliseconds)
{
    StepClock::step(milliseconds);
}

void Harness::settle()
{
    int frames = 0;
    while (Frames::isWaiting() && !stage_->hasListener(on::frame)) {
        ASSERT_LT(++frames, kMostFrames) << "the stage never comes to rest";
        step(kFrame);
    }
}

DisplayObject* Harness::findWhere(const std::function<bool(DisplayObject&)>& test)
{
    DisplayObject* found = nullptr;
    visit(*stage_, 0, [&](DisplayObject& object, int) {
        if (object.isShown() && test(object))
            found = &object;
    });
    return found;
}

DisplayObject* Harness::find(const QString& nameOrText)
{
    return findWhere([&](DisplayObject& object) {
        return object.name() == nameOrText || object.id() == nameOrText || object.shownText() == nameOrText;
    });
}

QString Harness::dump()
{
    QString text;
    QTextStream out(&text);
    visit(*stage_, 0, [&](DisplayObject& object, int depth) {
        const Rect place = mapped(object.toStage(), {0, 0, object.width(), object.height()});
        const std::string_view type = object.classInfo().bareName();
        out << QString(depth * 2, u' ') << QLatin1StringView(type.data(), qsizetype(type.size()));
        if (object.name() != Text::fromUtf8(type))
            out << " " << object.name().string();
        if (const Text shown = object.shownText())
            out << " \"" << shown.string() << "\"";
        out << " " << place.x << "," << place.y << " " << place.width << "x" << place.height;
        const auto* component = dynamic_cast<const Component*>(&object);
        if (!object.isVisible())
            out << " hidden";
        if (component && !component->isEnabled())
            out << " disabled";
        if (object.opacity() != 1)
            out << " opacity " << object.opacity();
        if (component && component->hasFocus())
            out << " focused";
        out << "\n";
    });
    return text;
}

QImage Harness::picture()
{
    stage_->renderer().paint();
    return stage_->renderer().picture().copy();
}

QImage Harness::snapshotOf(DisplayObject& object)
{
    return snapshot(object);
}

void Harness::save(const QString& name)
{
    const QString folder = qEnvironmentVariable("PICTURES");
    if (folder.isEmpty())
        return;
    QDir().mkpath(folder);
    picture().save(folder + u'/' + name + QStringLiteral(".png"));
}

const std::vector<Text>& Harness::traces() const
{
    return traceList();
}

}  // namespace platform
