#pragma once
// What the panels of the normal and the elite copies share: the list of one town, asked of the server and shown on pages, with
// a pointer at the copy that the player looks for.
#include "Components/windows/UIWindow2.h"
#include "Net/messages/CopyMessages.h"
#include "map/dungeons/dungeons.h"

#include <map>
#include <optional>

namespace zav {

class CopyItemRenderer;
class PagedStrip;

// The replies of the server, as they came.
inline constexpr std::string_view kCopiesListed = "copies listed";  // a PGetCopyInfo
inline constexpr std::string_view kCopiesReset = "copies reset";    // a PResetCopyNum

class CopyPanel : public UIWindow2 {
public:
    // Up to the page of the first locked copy; but open copies that fill their pages get no further one when all do.
    static int pagesFor(int open, int configured, int onAPage);

protected:
    struct Look {
        engine::Rect area;
        int columns;
        int refusal;  // a text
    };
    CopyPanel(CopyType type, const Look& look, uint32_t targetCopy);

    void askForList(uint32_t townMapId);
    bool awaitsList() const { return awaitedTown_.has_value(); }
    void setEntriesLeft(uint32_t copyId, uint8_t entries);
    virtual std::function<void()> sweepOf(const MapCopyVO&) { return {}; }  // the action of a copy's own button
    virtual bool teachesSweep() const { return false; }                     // of the target

    PGetCopyInfo list_;
    uint32_t targetCopy_;  // 0: none

private:
    void onList(const PGetCopyInfo& reply);
    void createCopyList(bool isNewTown);
    engine::Ref<engine::Node> makePage(int number);
    int slots() const { return 2 * look_.columns; }
    void enter(uint32_t copyId);

    const CopyType type_;
    const Look look_;
    std::optional<uint32_t> awaitedTown_;
    int configured_ = 0;  // copies of the town, the locked ones too
    PagedStrip* pages_;
    std::map<uint32_t, engine::Weak<CopyItemRenderer>> items_;  // by copy, of the pages that were seen
};

}  // namespace zav
