/*
 * Creates the drop panel by name, shows it and sets it at the start. The movement goes through the
 * generic `call`, so both points are turned into {x, y} tables first.
 */
#include "app/facade/rewards/dropItem.h"

#include "app/common/panels/panelFactory.h"

void VornDShowDropItem(const Table& itemInfo, Point startPos, Point targetPos, double upX,
                       double upY, double upTime, double downTime) {
  auto asValue = [](Point p) { return Table{{"x", p.x}, {"y", p.y}}; };
  Handle<basePanel> item = VornDCreatePanel("eventSurpriseDropItem");
  item->show();
  item->node().setAnchor(0.5, 0.5);
  item->node().setPosition(startPos);
  item->call("bindActionInfo",
             {itemInfo, asValue(startPos), asValue(targetPos), upX, upY, upTime, downTime});
}
