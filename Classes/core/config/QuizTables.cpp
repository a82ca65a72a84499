#include "core/config/QuizTables.h"

namespace zav {

ConfigAnswer ConfigAnswer::read(const XmlRow& row)
{
    return {.id = row["id"],
            .question = row["question"],
            .answer1 = row["answer1"],
            .answer2 = row["answer2"],
            .answer1reward = row["answer1reward"],
            .answer2reward = row["answer2reward"]};
}

bool QuizTables::loadAnswerConfig()
{
    return readTable("Config/answer_config.dat", [](XmlRow root) {
        XmlRow groups = root.child(1);
        questions.read(groups.child(1), Repeated::keepsFirst, &ConfigAnswer::id);
        answerCountConfig.readPairs(groups.child(3), Repeated::keepsFirst, "number", "cdtime");
        std::map<uint32_t, uint32_t> prices;
        for (XmlRow row : groups.child(4)) prices.try_emplace(uint32_t(row["cdtime"]) * 60, row["needgold"]);
        clearCDs.replace(std::move(prices));
    });
}

const ConfigAnswer* QuizTables::findQuestion(uint32_t id) { return questions.find(id, "答题配置文件 问题错误"); }

std::string QuizTables::getQuestion(uint32_t id)
{
    auto* row = findQuestion(id);
    return row ? row->question : "";
}

std::string QuizTables::getAnswer1(uint32_t id)
{
    auto* row = questions.find(id, "答题配置文件 答案1错误");
    return row ? row->answer1 : "";
}

std::string QuizTables::getAnswer2(uint32_t id)
{
    auto* row = questions.find(id, "答题配置文件 答案2错误");
    return row ? row->answer2 : "";
}

uint32_t QuizTables::getAnswerID(const std::string& answer)
{
    for (auto& [id, row] : questions) {
        if (row.answer1 == answer) return row.answer1reward;
        if (row.answer2 == answer) return row.answer2reward;
    }
    logMissing("答题配置文件 答案1错误");
    return 0;
}

uint32_t QuizTables::getAnswerClearCDPrice(uint16_t seconds)
{
    for (auto& [covered, gold] : clearCDs)
        if (covered >= seconds) return gold;
    logMissing("答题配置文件 清除冷却时间价格错误");
    return 0;
}

}  // namespace zav
