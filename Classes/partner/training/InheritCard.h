#pragma once
// A partner in the inheritance window: his head and name, and a table of where his three attributes come from. With an outcome
// he is the target, and the card shows what he gains. Its place is the middle of the head.
#include "Components/windows/Form.h"

namespace zav {

class HeadWithLevel;
struct ConfigPartnerVO;
struct InheritOutcome;
struct PlayerPartner;

class InheritHead : public Form {  // alone, it is a candidate
public:
    InheritHead(const PlayerPartner& partner, const ConfigPartnerVO& config);

    HeadWithLevel* const head;
};

class InheritCard : public InheritHead {
public:
    InheritCard(const PlayerPartner& partner, const ConfigPartnerVO& config, const InheritOutcome* outcome = nullptr);

private:
    ShaderLabelFX* cell(int column, int row, const std::string& words, ColorStyle color = 0);
    void addGain(const ShaderLabelFX& value, uint32_t gain);
};

}  // namespace zav
