#pragma once
// The quiz: its questions and what its pauses cost. Callers reach all of it through ConfigData.
#include "core/config/Table.h"

namespace zav {

struct ConfigAnswer {
    uint32_t id;
    std::string question, answer1, answer2;
    uint32_t answer1reward, answer2reward;
    static ConfigAnswer read(const XmlRow& row);
};

struct QuizTables {
    static bool loadAnswerConfig();

    static const ConfigAnswer* findQuestion(uint32_t id);  // null, with a log line, when there is none
    static std::string getQuestion(uint32_t id);
    static std::string getAnswer1(uint32_t id);
    static std::string getAnswer2(uint32_t id);
    static uint32_t getAnswerID(const std::string& answer);  // the reward number of the first answer with that text
    static uint32_t getAnswerClearCDPrice(uint16_t seconds);

    static inline Table<uint32_t> answerCountConfig;  // minutes of pause by number of answers

private:
    static inline Table<ConfigAnswer> questions;
    static inline Table<uint32_t> clearCDs;  // gold by seconds
};

}  // namespace zav
