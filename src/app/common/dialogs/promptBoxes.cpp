// Message boxes that differ from commonPromptBox only by name, so that each can have its own look.
#include "app/common/dialogs/commonPromptBox.h"
#include "app/common/language/i18n.h"

static Args notice() {
  return {Table{{"msg", i18n("common_text_sample")}, {"yes", i18n("common_text_204")}}};
}

class commonPromptAllianceBox : public commonPromptBox {};
VIEW_CLASS(commonPromptAllianceBox, .layout = "commonPromptBox");
VIEW_SAMPLE(commonPromptAllianceBox, notice);

class commonPopNotification : public commonPromptBox {};
VIEW_CLASS(commonPopNotification, .layout = "commonPromptBox");
VIEW_SAMPLE(commonPopNotification, notice);
