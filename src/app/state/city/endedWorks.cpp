#include "app/state/city/endedWorks.h"

#include "app/constdef/city/operateDef.h"
#include "app/state/city/queueCtrl.h"

int endedWorks(int kind, int operateMode) {
  return operateMode == OPERATE_MODE::IMMEDIATELY ? 0 : int(module<queueCtrl>().countEnded(kind));
}
