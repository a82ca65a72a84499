#include "Components/questions/confirmations.h"

#include "Components/texts/TimeAndMoney.h"
#include "core/text/Language.h"

namespace zav {

std::string Piece::say(const AlertParameters& parameters) const
{
    if (condition && (parameters.number(condition->parameter) == condition->value) != condition->holds) return "";
    if (!parameter) return text ? zav::text(text) : isKey ? Language::layoutText(std::string(words)) : std::string(words);
    if (!parameters.has(*parameter)) return "";
    const std::string value = isShort ? getPriceShow(parameters.number(*parameter)) : parameters[*parameter];
    return text ? zav::text(text, value) : value;
}

namespace {

// Pieces in the colours of the label styles.
Piece yellow(Piece piece) { return piece.in(2); }
Piece red(Piece piece) { return piece.in(7); }
Piece purple(Piece piece) { return piece.in(8); }
Piece green(Piece piece) { return piece.in(9); }
Piece sky(Piece piece) { return piece.in(13); }

// A text with a parameter in it, a parameter alone, words that need no table, and a price.
Piece with(int text, int parameter) { return {text, parameter}; }
Piece param(int index) { return {0, index}; }
Piece plain(const char* words)
{
    Piece piece = words;
    piece.isKey = false;
    return piece;
}
Piece cost(int index) { return yellow(with(1038, index)); }

template <class... Pieces>
TextLine line(Pieces... pieces)
{
    return {{Piece(pieces)...}};
}
template <class... Pieces>
TextLine large(Pieces... pieces)
{
    return {{Piece(pieces)...}, 12};
}
TextLine small(int text) { return {{text}, 8, 170}; }
TextLine wrapped(Piece piece) { return {{piece}, 10, 200}; }
// "Spend 20 gold to ...?"
TextLine pay(int text, int price = 0) { return line(1037, cost(price), text); }

using enum Payment;
using enum Confirmation::Look;
constexpr int kName = -2, kKind = -1;  // of composeNow, whose parameters come in two lengths

// In the order of AlertGoldType, which lists the parameters. Title, where "don't ask again" is kept, lines; then, where it is
// not gold in parameter 0: payment, the parameter that holds the price, look.
// clang-format off
const Confirmation kConfirmations[] = {
    {"重置时间", 0, {pay(1040)}},
    {"购买体力", 5, {pay(1045), line(with(1046, 2))}},
    {"", 0, {}, nothing},
    {"购买血契", 2, {pay(1041), line(with(1042, 2))}},
    {"解锁印位", 9, {pay(1057)}},
    {"结印升级", 10, {pay(1069), line(sky(1070).when(2, 1), plain(" → ").when(2, 1), purple(1071).when(2, 1),
                                      purple(1071).when(2, 2), plain(" → ").when(2, 2), red(1072).when(2, 2))}},
    {"刷新结印", 11, {pay(1043)}},
    {"一键满级", 12, {pay(1058)}},
    {"", 0, {}, nothing},
    {"刷新进度", 32, {pay(1044)}},
    {"购买次数", 33, {pay(1067)}},  // 10
    {"删除角色", 0, {line(1114, red(1115)), small(1116)}, unchecked, 0, warning},
    {"金币祈福", 13, {pay(1039)}},
    {"购买次数", 14, {pay(1047), line(with(1048, 1))}},
    {"金币封印", 15, {line(1037, cost(0), 1049, param(1)), line(green(with(1050, 2)))}},
    {"购买次数", 16, {pay(1051)}},
    {"赠送鲜花", 17, {line(1037, cost(0), with(1052, 3)), line(green(with(1053, 4)), green(with(1054, 5)))}},
    {"召唤帮手", 18, {pay(1055), line(green(1056))}},
    {"增补签到", 0, {pay(1059)}, nothing},
    {"兑换印记", 0, {line(1060, red(with(1061, 2)).when(0, 1), red(with(1062, 2)).shortened().when(0, 2), 1063, yellow(param(3)))},
     marks, 2},
    {"退出副本", 0, {line(1064, red(with(1065, 0)), 1066)}, unchecked},  // 20
    {"秘药增强", 19, {pay(1068), line(green(param(5)), green(plain(" +")), green(param(6)), green(param(7)))}},
    {"轮回重生", 20, {pay(1073), line(green(1074))}},
    {"立即复活", 21, {pay(1075), line(green(1076))}},
    {"金币蓄气", 22, {pay(1077), line(green(1078))}},
    {"", 0, {}, nothing},
    {"立即合成", 0, {line(1037, cost(0), Piece(1079).when(kKind, 0), Piece(1080).unless(kKind, 0)),
                     line(1081, param(kName).inItsColor())}},
    {"刷新进度", 23, {pay(1082)}, goldOrFree},
    {"销毁物品", 0, {line(1117, param(1).inItsColor(), plain("?")), small(1118)}, unchecked, 0, warning},
    {"伙伴离队", 0, {line(1119, param(1), 1120), small(1121)}, unchecked, 0, warning},
    {"聚魂增强", 0, {line(1083, red(with(1084, 0)), with(1085, 1)), line(param(2), green(with(1086, 3)))}, unchecked},  // 30
    {"加速完成", 24, {line(1088), line(cost(0), 1089, green(with(1090, 1)))}},
    {"任务完成", 25, {pay(1092, 1)}, vipAndGold, 1},
    {"刷新任务", 26, {pay(1093)}},
    {"领取S级任务", 27, {pay(1091, 1)}, vipAndGold, 1},
    {"重置时间", 28, {pay(1087)}},
    {"踢出家族", 0, {line(1119, param(1), 1122)}, unchecked, 0, warning},
    {"召唤帮手", 29, {pay(1095)}, unchecked},
    {"金币蓄气", 0, {line(1037, cost(0), with(1085, 1)), line(green(1094))}},
    {"使用点金", 0, {line(1096, red(with(1097, 0)), 1098, cost(1), plain("?")), line(1099, green(with(1062, 2)))}, gold, 1},
    {"使用点金", 1, {line(1037, cost(0), with(1100, 1))}},  // 40
    {"", 30, {line(with(1101, 0)), line(with(1102, 1))}},
    {"金币铸造", 3, {line(1037, cost(0), with(1105, 2)), line(with(1106, 1))}},
    {"购买宝石", 4, {line(1037, cost(0), 1107, param(2))}},
    {"召唤帮手", 31, {pay(1108), line(green(1109), yellow(with(1110, 1)))}},
    {"VIP特权", 34, {pay(1111, 1), line(1081, green(with(1112, 0)))}, gold, 1},
    {"洗炼消耗", 35, {line(Piece(1037).when(0, 0), with(1103, 0).unless(0, 0), cost(1).unless(1, 0), with(1104, 3))},
     goldOrFree, 1},
    {"购买物品", 36, {line(1037, plain(" "), yellow(param(1)), yellow(param(2)), 1113), line(1081, green(param(0)))}, goods, 1},
    {"金币挑战", 0, {line("你是否花费", cost(0), " 继续发起攻击?")}, unchecked},
    {52001, 0, {large(1081, yellow(param(0)), green(plain(" x ")), green(param(1))), line(with(52002, 2).unless(2, 0))}, nothing},
    {52001, 0, {large(1081, yellow(param(0)), green(plain(" x ")), green(param(1))),  // 50
                large(52004, yellow(param(0)), green(plain(" x ")), green(param(2)))}, nothing},
    {12387, 0, {wrapped(with(52003, 0))}, unchecked},
};
// clang-format on
static_assert(std::size(kConfirmations) == size_t(AlertGoldType::count));

}  // namespace

const Confirmation& confirmationOf(AlertGoldType type)
{
    static const Confirmation unknown{"", 0, {}, nothing};
    return type < AlertGoldType::count ? kConfirmations[size_t(type)] : unknown;
}

PayType payTypeOf(AlertGoldType type, const AlertParameters& parameters)
{
    if (type != AlertGoldType::clearCooldown) return confirmationOf(type).payType;
    switch (parameters.number(1)) {
        case 1:
            return 8;
        case 2:
            return 6;
        case 4:
            return 7;
        default:
            return 0;  // and no such cooldown can be cleared
    }
}

}  // namespace zav
