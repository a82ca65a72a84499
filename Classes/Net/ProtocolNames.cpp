#include "Net/ProtocolNames.h"

#include <map>

namespace zav {

std::string_view GetProtocolNameByCMD(uint16_t opcode)
{
    static const std::map<uint16_t, std::string_view> names{
        {1, "ProtocolNameOfLogin"},
        {2, "ProtocolNameOfCreatRole"},
        {3, "ProtocolNameOfSelectRole"},
        {10, "ProtocolNameOfSVRPropChange"},
        {11, "ProtocolNameOfSwitchMap"},
        {12, "ProtocolNameOfPlayerMove"},
        {13, "ProtocolNameOfSVRMove"},
        {14, "ProtocolNameOfSVRPlayerAppear"},
        {15, "ProtocolNameOfSVRPlayerDisappear"},
        {16, "ProtocolNameOfMonsterAppear"},
        {17, "ProtocolNameOfMonsterDisappear"},
        {18, "ProtocolNameOfMonsterMove"},
        {19, "ProtocolNameOfAttackNPC"},
        {21, "ProtocolNameOfQuitCopy"},
        {22, "ProtocolNameOfSVRCopeScore"},
        {23, "ProtocolNameOfPartnerList"},
        {24, "ProtocolNameOfPlayerSVRReborn"},
        {26, "ProtocolNameOfraidcopy"},
        {27, "ProtocolNameOfsvrradidcopy"},
        {28, "ProtocolNameOfstopraaidcopy"},
        {29, "ProtocolNameOfresetcopynum"},
        {55, "ProtocolNameOfSVRTaskList"},
        {56, "ProtocolNameOfTakeTask"},
        {57, "ProtocolNameOfRewardTask"},
        {58, "ProtocolNameOfCancelTask"},
        {59, "ProtocolNameOfSVRTaskUpdate"},
        {60, "ProtocolNameOfBoxAppear"},
        {61, "ProtocolNameOfBoxDisappear"},
        {62, "ProtocolNameOfPickBoxItem"},
        {64, "ProtocolNameOfInvitePartner"},
        {80, "ProtocolNameOfPhalanxList"},
        {160, "ProtocoNameOf160"},
        {161, "ProtocoNameOf161"},
        {162, "ProtocoNameOfSceneBufChange"},
    };
    const auto at = names.find(opcode);
    return at == names.end() ? std::string_view() : at->second;
}

}  // namespace zav
