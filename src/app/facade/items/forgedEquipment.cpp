#include "app/facade/items/forgedEquipment.h"

#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/screenTimers.h"
#include "app/state/base/moduleOperations.h"

void VornDGetEquip(std::optional<double> delay, const View* target) {
  if (!askModule("equipmentCtrl", "canGetEquipment").isTrue()) return;
  const Value equipment = askModule("equipmentCtrl", "getEquipment");
  if (equipment.isNothing()) return;
  auto show = [equipment] {
    Handle<basePanel> panel = VornDCreatePanel("equipForgeSuccessView");
    panel->initData({equipment, true});
    panel->show();
  };
  if (delay && target) {
    VornDCreateDelayTimer(target, show, *delay);
  } else {
    show();
  }
}
