#pragma once
// What flowers cost and bring: "Config/flower.dat". Its levels count from 1.
#include "core/config/Table.h"

namespace zav {

struct SendFlowerTemplate {
    static constexpr int kNoQuestion = -1;  // as `usedgold`
    int level, needviplevel, flowernum, rewardfame;
    int rewardbuff;  // a row of "Config/scenebuf.dat"
    int usedcoin, usedgold;
    static SendFlowerTemplate read(const XmlRow& row);
};

struct ReceiveFlowerTemplate {
    int level, needviplevel;
    int flowernum;  // that he must have received; also what one gift of this level is shown as
    int rewardfame;
    static ReceiveFlowerTemplate read(const XmlRow& row);
};

class FlowerTemplateMgr {
public:
    bool LoadConfig(const std::string& file);

    int giftsPerDay() const { return giftsPerDay_; }
    const SendFlowerTemplate* GetSendFlowerTpl(int level) const { return gifts_.find(level, "找不到送花配置 level=%d"); }
    const ReceiveFlowerTemplate* GetReceiveFlowerTpl(int level) const { return tiers_.find(level, "找不到收花配置 level=%d"); }

private:
    int giftsPerDay_ = 0;
    Table<SendFlowerTemplate, int> gifts_;
    Table<ReceiveFlowerTemplate, int> tiers_;
};

extern FlowerTemplateMgr g_FlowerTemplateMgr;

}  // namespace zav
