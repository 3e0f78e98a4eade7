#include "app/common/panels/backKey.h"

#include "app/common/device/coreHooks.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/tabMachine/context.h"
#include "engine/widgets/keyboard.h"

void pressBackKey() {
  if (Keyboard::get().isOpen()) return Keyboard::get().close();
  basePanel* top = VornDCurrentTopPanelFromManager();
  if (!top) return;
  Handle<basePanel> alive(top);
  if (!top->isCantCloseByReturn) {
    top->onCloseByReturnBtn();
  } else if (Ref<Context> flow = top->c()) {
    flow->notify(Table{{"name", "system_key_back"}});
  }
  // A panel that has closed no longer needs its loading mark, which would block the rest of the
  // game.
  if (!VornDSearchPanelFromManager(top)) coreHooks().closeLoading();
}
