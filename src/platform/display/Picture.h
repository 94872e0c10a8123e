#pragma once

#include "platform/display/Component.h"

#include <QImage>

namespace platform {

class PictureLoad;

// Shows a picture: from an address, which it fetches at once, or one that is ready.
//
// One `complete` follows each load, maybe inside the call that started it, or `failed` with the address; what
// is ready sends neither. A new source abandons the load of the one before. Until the new picture is there,
// and when it fails, the old one stays.
class Picture : public Component
{
    CLASS_NAME(Picture, Component, "quorvane.Picture")
public:
    Picture();
    ~Picture() override;

    // An address (one of the product's own starts with ":/"), a display object, or none.
    const Value& source() const { return source_; }
    virtual void setSource(const Value& source);
    void setBitmap(const QImage& bitmap);

    DisplayObject* content() const { return content_.get(); }
    // Shows this in place of what the source brought, as a part of the same load.
    void setContent(const Ref<DisplayObject>& content);
    Size contentSize() const;
    // Grows with every load.
    int loadCycle() const { return loadCycle_; }
    bool isLoading() const { return bool(load_); }

    // The content takes the size of the picture; else it keeps its own.
    bool scalesContent() const { return scalesContent_; }
    void setScalesContent(bool scales);
    bool keepsRatio() const { return keepsRatio_; }
    void setKeepsRatio(bool keeps);
    // Off, scaled pixels stay sharp squares.
    bool isSmooth() const { return smooth_; }
    void setSmooth(bool smooth);
    // For bitmaps that stretch between their corners; see `Bitmap`.
    void setNineParts(const std::optional<Edges>& insets);

protected:
    // Starts to get what an address names. It ends with one `loaded` or `loadFailed`.
    virtual void fetch(const Text& address);
    void loaded(const Ref<DisplayObject>& content);
    void loadFailed(const Text& address);
    // The same source, set again, is fetched again.
    void forgetSource() { isForgotten_ = true; }

    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    Value source_;
    Ref<DisplayObject> content_;
    Ref<PictureLoad> load_;
    std::optional<Edges> nineParts_;
    int loadCycle_ = 0;
    bool isForgotten_ = false;
    bool scalesContent_ = true;
    bool keepsRatio_ = true;
    bool smooth_ = false;
};

}  // namespace platform
