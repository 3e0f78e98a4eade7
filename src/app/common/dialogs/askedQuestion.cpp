/*
 * Closes a panel and the message box directly above it in the list of open panels; a panel of
 * another kind there stays open.
 */
#include "app/common/dialogs/askedQuestion.h"

#include <algorithm>

#include "app/common/dialogs/commonPromptBox.h"
#include "app/common/panels/gamePanelManager.h"

void closeWithQuestion(basePanel& panel) {
  const Handle<basePanel> alive(&panel);
  const std::vector<basePanel*>& open = VornDPanelManager();
  const auto at = std::ranges::find(open, &panel);
  if (at != open.end() && at + 1 != open.end())
    if (auto* question = dynamic_cast<commonPromptBox*>(*(at + 1))) question->closePanel();
  panel.closePanel();
}
