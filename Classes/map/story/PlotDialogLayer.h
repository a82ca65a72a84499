#pragma once
// The box at the lower edge in which a story's lines are typed out beside their speaker. A tap on it completes the line, or
// brings the next; after the last it hides.
#include "Components/windows/Form.h"
#include "core/config/PlotTables.h"

#include <deque>

namespace zav {

inline constexpr std::string_view kDialogueOver = "NOTE_MOVIE_DIALOG_OVER";

class PlotDialogLayer : public Form {
public:
    using Chat = ConfigScenePlayMovie::Chat;

    PlotDialogLayer();
    void setContent(const std::vector<Chat>& lines);  // at least one

private:
    void setDialog(const Chat& line);
    void typeNextLetter();
    bool isLineComplete() const { return words_->text().size() == lines_.front().content.size(); }
    void clickHandler();

    std::deque<Chat> lines_;  // the first is shown
    engine::Node* headFrame_;
    ShaderLabelFX *name_, *words_;
};

}  // namespace zav
