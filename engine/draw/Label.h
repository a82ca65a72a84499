#pragma once
// Text. Measured at once: size() is right after making or changing a label. Anchor (0.5, 0.5).
#include "engine/draw/Text.h"
#include "engine/scene/Node.h"

namespace engine {

// In the installed font, which has Chinese characters too.
class Label : public Node {
public:
    Label(std::string text, float fontSize);

    void setText(std::string text);
    const std::string& text() const { return text_; }
    void setFontSize(float size);
    // Wraps at its width and is as large as it; 0 = natural. Lines that its height has no room for are set in smaller letters.
    void setBox(Size box);
    void setAlign(Align align, VAlign vertical = VAlign::top);
    // `blur` in points; opacity 0 = none
    void setShadow(Point offset, Color color = kBlack, int opacity = 255, float blur = 0);
    void setOutline(float width, Color color = kBlack);  // 0 = none

protected:
    void draw(Renderer&) override;

private:
    void measure();
    void drawShadow(Renderer& renderer) const;
    std::string text_;
    float fontSize_;
    Size box_;
    Align align_ = Align::left;
    VAlign vertical_ = VAlign::top;
    Point shadow_;
    Color shadowColor_, outlineColor_;
    int shadowOpacity_ = 0;
    float blur_ = 0, outline_ = 0;
    std::vector<CharacterPicture> characters_, outlines_;
};

struct BitmapFont;
void reloadBitmapFont(std::string_view file);  // if it is loaded: it or its picture has changed on the disk. All labels follow

// Text in a bitmap font (.fnt). Its letters appear when a worker has read their picture.
class BitmapLabel : public Node {
public:
    // Wraps at the width; 0 = natural.
    BitmapLabel(std::string text, std::string_view fontFile, float width = 0, Align align = Align::left);
    ~BitmapLabel() override;

    void setText(std::string text);
    const std::string& text() const { return text_; }
    void setFont(std::string_view fontFile);

protected:
    void draw(Renderer&) override;

private:
    void measure();
    std::string text_;
    Ref<BitmapFont> font_;
    const float width_;
    Align align_;
    std::vector<CharacterPicture> characters_;
};

}  // namespace engine
