/*
 * Gives tests of single screens a phone to show them on and a recording pane in the place of the
 * server. show hands the pane to a screen as its context, the pane keeps what the screen sends,
 * and lastSent, lastXml and answerBookmarks work on the latest of it. Screens can open one
 * another, because a NAVIGATE event of the pane becomes a push on the navigator.
 */
#pragma once

#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/util/ItemList.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/views/View2.h"
#include "tests/mobile/Device.h"
#include "tests/mobile/Phone.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/RecordingPane.h"

#include <gtest/gtest.h>

namespace mobile {

// The screens above a viewsheet of the user "ann", whose server is the test.
class SharingScreens : public testing::Test
{
protected:
    SharingScreens()
    {
        fl::ContextManager::setUri({});
        fl::ContextManager::put(u"principal", u"ann");
        pane->setVSExportTypes(u"PDF,Excel");
        // The record serves twice: its cls picks the screen, and the whole of it becomes the data
        // of that screen.
        pane->listen(MobileEvent::NAVIGATE, Handler(phone.navigator.get(), u"navigate", [this](Event& event) {
                         phone.navigator->push(event.data.record()->get(u"cls").token(), event.data.record());
                     }));
        phone.show<View2>();
    }

    // Writes the pane into the caller's own record. The default is made anew for each call, so
    // screens don't share it.
    template <class Screen>
    Screen& show(const Ref<Record>& data = make<Record>())
    {
        data->put(u"context", pane);
        return phone.show<Screen>(data);
    }

    // Settles first, since a screen may still be on its way in or out.
    template <class Screen>
    bool isOnTop()
    {
        harness.settle();
        return as<Screen>(phone.navigator->active());
    }

    platform::DisplayObject* find(const char* text) { return harness.find(QString::fromUtf8(text)); }

    // A missing text ends only this function, with a dump of the screen in the message; the test
    // itself goes on.
    void tap(const char* text)
    {
        ASSERT_TRUE(find(text)) << text << "\n" << qPrintable(harness.dump());
        harness.tapText(QString::fromUtf8(text));
        harness.settle();
    }

    // Throws for a missing row, as a reference can't be null; the exception fails the test that
    // asked.
    StyleLabel& row(const char* label)
    {
        auto* found = platform::findAncestor<StyleLabel>(find(label));
        if (!found)
            throw std::runtime_error(std::string("no row ") + label);
        return *found;
    }

    void flip(const char* label)
    {
        harness.tap(*row(label).component());
        harness.settle();
    }

    // The home bookmark, one of a colleague's and one of Ann's of the same name; the last is the default.
    void answerBookmarks() { answerBookmarks(pane->last().observer); }
    void answerBookmarks(const fl::Observer& observer)
    {
        const auto bookmarks = make<fl::ItemList>();
        bookmarks->addItem(make<fl::VSBookmarkInfo>(u"(Home)", 0, true, u"admin"));
        bookmarks->addItem(make<fl::VSBookmarkInfo>(u"Q1", 1, true, u"bob"));
        bookmarks->addItem(make<fl::VSBookmarkInfo>(u"Q1", 0, true, u"ann"));
        // Q1 is in the list twice, so the default is told by name and owner together.
        const auto standard = make<fl::ItemList>();
        standard->addAllItems(listOf<Value>({u"Q1", u"ann"}));
        observer->notify(fl::ZandleConstants::DATA_MESSAGE,
                         listOf<Value>({bookmarks, standard, u"getBookmarks", u"Task 1"}));
        harness.settle();
    }

    fl::AssetEvent& lastSent() const { return *pane->last().event; }
    std::string lastXml() const { return lastSent().writeXML(platform::Xml("body")).write().toStdString(); }

    Device device;
    Phone phone;
    // Refers into phone, which therefore has to be declared before it.
    platform::Harness& harness = phone.harness;
    fl::DialogRecorder dialogs;
    const Ref<fl::RecordingPane> pane = make<fl::RecordingPane>();
};

}  // namespace mobile
