#pragma once

#include "platform/display/Component.h"

#include <QImage>

namespace platform {

class PictureLoad;

// Shows a picture, either from an address, which it fetches at once, or one that is ready.
//
// Each load ends with one `complete`, or with one `failed` that holds the address; either may come before the
// call that started the load returns. A picture that is ready sends neither. Setting a new source abandons
// the load before. The old picture stays until the new one is there, and also when the new one fails.
class Picture : public Component
{
    CLASS_NAME(Picture, Component, "quorvane.Picture")
public:
    Picture();
    ~Picture() override;

    // An address (those that begin with ":/" come with the program), a display object, or none.
    const Value& source() const { return source_; }
    virtual void setSource(const Value& source);
    void setBitmap(const QImage& bitmap);

    DisplayObject* content() const { return content_.get(); }
    // Shows this instead of what the source brought, as part of the same load.
    void setContent(const Ref<DisplayObject>& content);
    Size contentSize() const;
    bool isLoading() const { return bool(load_); }
    // Whether the last load has failed without a whole answer.
    bool isLost() const { return isLost_; }

    // Whether the content is scaled to the size of the picture or keeps its own.
    bool scalesContent() const { return scalesContent_; }
    void setScalesContent(bool scales);
    bool keepsRatio() const { return keepsRatio_; }
    void setKeepsRatio(bool keeps);
    // Without smoothing, scaled pixels stay sharp squares.
    bool isSmooth() const { return smooth_; }
    void setSmooth(bool smooth);
    // Insets for bitmaps whose corners keep their size; see `Bitmap`.
    void setNineParts(const std::optional<Edges>& insets);

protected:
    // Starts loading what an address names. It must end with one call of `loaded` or `loadFailed`.
    virtual void fetch(const Text& address);
    void loaded(const Ref<DisplayObject>& content);
    void loadFailed(const Text& address);
    // Makes the next `setSource` fetch the picture again, even if it is the same source.
    void forgetSource() { isForgotten_ = true; }

    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    Value source_;
    Ref<DisplayObject> content_;
    Ref<PictureLoad> load_;
    std::optional<Edges> nineParts_;
    bool isForgotten_ = false;
    bool isLost_ = false;
    bool scalesContent_ = true;
    bool keepsRatio_ = true;
    bool smooth_ = false;
};

}  // namespace platform
