#pragma once

#include "fl/widget/keys/MnemonicManagerImpl.h"
#include "platform/display/Container.h"
#include "platform/store/StoreFile.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

namespace fl {

// Keeps the letters of the controls in it, as windows do.
class LetterHost : public platform::Container, public IMnemonicManager
{
    CLASS_NAME(LetterHost, platform::Container, "quorvane.test.LetterHost")
public:
    LetterHost() { setCanFocus(true); }
    MnemonicManagerImpl& mnemonics() override { return mnemonics_; }

private:
    MnemonicManagerImpl mnemonics_{*this};
};

// Controls in a window of 400 by 300, and a log of what they send.
class ControlTest : public testing::Test
{
protected:
    ControlTest()
    {
        platform::StoreFile::setFolder(Text(stores_.path()));
        window->setExplicitSize(400, 300);
        harness.show(window);
    }
    ~ControlTest() override { platform::StoreFile::setFolder({}); }

    template <class T>
    Ref<T> place(const Ref<T>& control, double x, double y)
    {
        control->move(x, y);
        window->addElement(control);
        harness.settle();
        return control;
    }

    // Puts a letter into the log with each event.
    void note(Object& object, Name type, QChar letter)
    {
        object.listen(type, Handler(&object, Name(Text(QString(letter))), [this, letter] { log += letter; }));
    }
    QString logged() { return std::exchange(log, {}); }

    platform::Harness harness;
    const Ref<LetterHost> window = make<LetterHost>();
    QString log;

private:
    QTemporaryDir stores_;
};

}  // namespace fl
