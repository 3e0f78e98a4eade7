// Message boxes that differ from commonPromptBox by their name only, so that each may get a look of
// its own.
#include "app/common/widgets/commonPromptBox.h"

class commonPromptAllianceBox : public commonPromptBox {};
VIEW_CLASS(commonPromptAllianceBox, .layout = "commonPromptBox");

class commonPopNotification : public commonPromptBox {};
VIEW_CLASS(commonPopNotification, .layout = "commonPromptBox");
