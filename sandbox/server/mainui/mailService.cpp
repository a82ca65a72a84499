// The mailbox. Whoever takes goods for the first time is thanked by a new mail.
#include "sandbox/server/Service.h"
#include "sandbox/server/items/items.h"
#include "sandbox/server/mainui/mail.h"
#include "sandbox/server/mainui/mainui.h"

#include <algorithm>
#include <utility>

namespace zav::sandbox {

namespace {

// Keeps the hero's mailbox: lists the letters, opens and deletes them, and pays out the goods
// inside. Other services write through sendMail, which stores a letter and sends its header; the
// text and the goods follow when the client opens it. The handlers find a letter by its id in the
// saved Mailbox. Opening, deleting and sending end with tellUnread, so that the mark agrees with
// the letters.
enum Result : uint16_t { kDone, kNoSuchMail = 2090, kNotTaken, kBagFull, kTakenBefore };
constexpr size_t kMostLetters = 100;
constexpr uint8_t kMailTab = 1;  // of the system window

struct Letter {
    uint32_t id = 0;
    int64_t time = 0;
    std::string theme, content;
    // Empty both for a letter that came without goods and for one whose goods were taken; nothing
    // tells the two apart later.
    std::vector<RewardVO> goods;  // not taken yet
    bool isRead = false;
    SAVED(id, time, theme, content, goods, isRead)
};

struct Mailbox {
    static constexpr const char* key = "mail";
    std::vector<Letter> letters;  // the newest first
    uint32_t lastId = 0;
    bool wasThanked = false;
    SAVED(letters, lastId, wasThanked)

    Letter& add(int64_t time, const std::string& theme, const std::string& content, const std::vector<RewardVO>& goods = {})
    {
        // The last letter is the oldest, and it goes whether or not its goods were taken. The
        // limit of 100 also keeps the length within the 8 bits that list writes.
        if (letters.size() >= kMostLetters) letters.pop_back();
        // lastId is saved and just counts up, so a deleted letter's id is not given out again. The
        // reference returned holds until the letters next change.
        return *letters.insert(letters.begin(), {++lastId, time, theme, content, goods});
    }
    unsigned unread() const { return unsigned(std::ranges::count(letters, false, &Letter::isRead)); }
    Letter* find(uint32_t id)
    {
        const auto found = std::ranges::find(letters, id, &Letter::id);
        return found == letters.end() ? nullptr : &*found;
    }
};

RewardVO goodsOf(RewardType type, uint32_t count, uint32_t id = 0)
{
    // The count comes before the id in the parameters: goodsOf(RewardType::item, 5, 1002) is five
    // of item 1002.
    return {.type = uint8_t(type), .value = id, .count = count};
}

void writeHeader(Request& out, const Letter& letter)
{
    // The second flag is 1 when there is nothing left to take, not when there are goods.
    out.u32(letter.id).u32(uint32_t(letter.time)).u8(letter.isRead).u8(letter.goods.empty()).text(letter.theme);
}

void list(PacketReader&, Visit& visit)
{
    const auto& letters = visit.kept<Mailbox>().letters;
    visit.send(1042).u8(visit.kept<Mailbox>().unread()).u8(letters.size()).list(letters, writeHeader);
}

// The "!" that leads to the letters.
void tellUnread(Visit& visit) { setMark(visit, MarkGroup::system, kMailTab, visit.kept<Mailbox>().unread() > 0); }

void read(PacketReader& in, Visit& visit)
{
    Letter* letter = visit.kept<Mailbox>().find(in.u32());
    if (!letter) return visit.refuse(1043, kNoSuchMail);
    // Set before the header is written, so the reply already shows the letter as read.
    letter->isRead = true;
    Request& reply = visit.send(1043);
    reply.u16(kDone);
    writeHeader(reply, *letter);
    reply.text(letter->content).u8(letter->goods.size()).list(letter->goods, [](Request& out, const RewardVO& goods) {
        out.u32(goods.value).u32(goods.count).u8(goods.type);
    });
    tellUnread(visit);
}

void remove(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    Mailbox& box = visit.kept<Mailbox>();
    const Letter* letter = box.find(id);
    // A letter that still holds goods is not deleted. The result is settled before the erase,
    // after which the pointer would no longer be valid.
    const Result result = !letter ? kNoSuchMail : letter->goods.empty() ? kDone : kNotTaken;
    if (result == kDone) std::erase_if(box.letters, [id](const Letter& one) { return one.id == id; });
    visit.send(1044).u16(result).u32(id);
    tellUnread(visit);
}

Result canTake(Role& role, const Letter* letter)
{
    if (!letter) return kNoSuchMail;
    if (letter->goods.empty()) return kTakenBefore;
    // Asks about the goods together, so a letter is taken whole or not at all.
    return hasRoomFor(role, letter->goods) ? kDone : kBagFull;
}

void take(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    Mailbox& box = visit.kept<Mailbox>();
    const Result result = canTake(visit.role(), box.find(id));
    // Sent before the goods are given, so the client hears of the success ahead of whatever the
    // giving sends.
    visit.send(1045).u16(result).u32(id);
    if (result != kDone) return;
    // The letter is emptied first and the loop runs over goods of its own. A mail that arrived
    // meanwhile could move the letters without disturbing it, and a second request finds nothing
    // to take.
    for (const RewardVO& goods : std::exchange(box.find(id)->goods, {})) visit.give(goods);
    // Marks the thanks as given and tells whether they were before, so one mailbox gets this mail
    // once.
    if (!std::exchange(box.wasThanked, true)) sendMail(visit, "驿站回执", "包裹已由本人签收。信鸽很高兴，又多吃了一把小米。");
}

void setUpVeteran(Role& role, Realm& realm)
{
    Mailbox& box = role.part<Mailbox>();
    // add puts each letter in front, so they are written from the oldest to the newest: 75, 27 and
    // 2 hours back, and some seconds. There is no visit yet to send through, hence add and not
    // sendMail.
    box.add(realm.now() - 75 * kHour - 754, "镇长写给每一位远行忍者的长信：天冷了，记得加衣，忙完这一阵，就早些回青溪镇看看吧",
            "见字如面。\n"
            "你离开青溪镇已有些日子，镇口的老槐树又落了一回叶子。"
            "铁匠老陈总念叨你的兵器该保养了，药师婆婆也攒下一篮新采的草药，说要等你回来再晒。\n"
            "出门在外，有三件事要记得：其一，进副本前先看看体力；其二，伙伴的装备莫要落下太多；"
            "其三，遇到难处就给好友捎个信，别一个人硬扛。\n"
            "前几日有商队从黄沙古道回来，说起你的名字，大家都很高兴。镇上一切都好，不必挂念。\n"
            "天冷加衣，早些回家。");
    box.add(realm.now() - 27 * kHour - 1311, "维护补偿", "昨夜驿道检修，耽误了各位赶路。一点心意，请收下。",
            {goodsOf(RewardType::gold, 60), goodsOf(RewardType::energy, 20)});
    box.add(realm.now() - 2 * kHour - 428, "铁匠铺的包裹", "你要的材料备齐了，顺手还塞了几颗丹药。路上小心！",
            {goodsOf(RewardType::item, 5, 1002), goodsOf(RewardType::item, 2, 1003), goodsOf(RewardType::item, 3, 1001),
             goodsOf(RewardType::silver, 8000)});
}

}  // namespace

void sendMail(Visit& visit, const std::string& theme, const std::string& content, const std::vector<RewardVO>& goods)
{
    // add returns the stored letter, so the header carries the id that the client needs to open
    // it.
    writeHeader(visit.send(1040), visit.kept<Mailbox>().add(visit.now(), theme, content, goods));
    tellUnread(visit);
}

const Service& mailService()
{
    // The mark is sent on entering as well, which covers letters that were put in the box without
    // a visit.
    static const Service service{
        .handlers = {{1042, list}, {1043, read}, {1044, remove}, {1045, take}},
        .veteran = setUpVeteran,
        .entering = tellUnread,
        .commands = {{"mail",
                      [](Visit& visit, int64_t silver) {
                          sendMail(visit, "钱庄汇款", "你的汇款到了，请查收。",
                                   {goodsOf(RewardType::silver, uint32_t(silver))});
                      }}},
    };
    return service;
}

}  // namespace zav::sandbox
