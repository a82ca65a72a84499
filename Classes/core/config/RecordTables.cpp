// The rows that belong to the records of data/Records.h.
#include "core/config/MapModelLocator.h"
#include "core/data/Records.h"

namespace zav {

const ConfigNpcModelVO* RoleBaseVO::getModelVO() const { return MapModelLocator::getNpcModeConfigByID(modelId); }
const ConfigNpcVO* NpcVO::getConfigNPCVO() const { return MapModelLocator::GetNpcCfgByID(npcId); }
const ConfigCopyVO* MapCopyVO::getConfigCopyInfo() const { return MapModelLocator::getCopyInfoById(copyId); }
const TaskConfigVO* TaskVO::getTaskConfigVO() const { return MapModelLocator::getTaskConfigById(taskId); }
const TaskClientConfigVO* TaskVO::getTaskClientVO() const { return MapModelLocator::getTaskClientConfigById(taskId); }

}  // namespace zav
