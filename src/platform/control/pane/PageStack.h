#pragma once

#include "platform/display/Container.h"

namespace platform {

// Another page shows, whoever chose it. The index -1 means no page.
class PageEvent : public Event
{
    CLASS_NAME(PageEvent, Event, "quorvane.PageEvent")
public:
    explicit PageEvent(int oldIndex = -1, int newIndex = -1)
        : Event(on::change), oldIndex(oldIndex), newIndex(newIndex)
    {}

    int oldIndex;
    int newIndex;
};

// Pages, of which one shows. They are the elements of the stack, which is as large as the largest of them.
class PageStack : public Container
{
    CLASS_NAME(PageStack, Container, "quorvane.PageStack")
public:
    // With `false`, a page gets its children only when it shows for the first time, and isn't measured before
    // that.
    void setCreatesAllPages(bool all);

    void addPage(const Ref<Component>& page, const Text& label, int index = -1);
    Text pageLabel(int index) const;
    virtual void setPageLabel(int index, const Text& label);

    // -1 without pages. Every change sends a `PageEvent`.
    int selectedIndex() const { return selected_; }
    virtual void setSelectedIndex(int index);

    int elementCount() const override { return int(pages_.size()); }
    DisplayObject* elementAt(int index) const override;
    int elementIndex(const DisplayObject* element) const override;
    void addElement(const Ref<DisplayObject>& element, int index = -1) override;
    void removeElement(DisplayObject* element) override;
    void removeAllElements() override;
    void setElementIndex(DisplayObject* element, int index) override;

protected:
    // Puts a page in the place of another, under the same label and without a `PageEvent`.
    void replacePage(int index, const Ref<Component>& page);
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void childRemoved(DisplayObject& child) override;
    // Called when pages came, went or got another name.
    virtual void pagesChanged() {}

private:
    struct Page
    {
        Ref<DisplayObject> content;
        Text label;
    };

    void select(int index);
    void attach(int index);
    void forget(const DisplayObject& page);

    std::vector<Page> pages_;
    int selected_ = -1;
    bool createsAll_ = true;
};

}  // namespace platform
