#include "app/facade/world/protectionWarning.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/timeText.h"
#include "app/state/world/peaceOfCity.h"
#include "app/state/world/worldMapDefine.h"

void warnOfLostProtection(Fn<void()> march) {
  const double pause = peaceOfCity::getPause();
  const std::string warning =
      worldMapDefine::isInPyramid() || pause <= 0
          ? i18n("notice_0160_new")
          : i18n_html("notice_0160", {{"time1", VornDConverSecondToDate(pause)}},
                      {{"time1", inColor("#ff1010")}});
  VornDShowMsgBox(warning, i18n("common_text_490"), i18n("common_text_185"),
                  onYes(std::move(march)), {.isRichText = true});
}
