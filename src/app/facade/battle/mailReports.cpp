/*
 * Looks up a stored mail by its id and hands it to a newly opened mail panel; a missing mail ends
 * in a tip and false.
 */
#include "app/facade/battle/mailReports.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/battles/mailMgr.h"

READER_OPERATION(mailFunctions, doRequestMailReport);

bool mailFunctions::doRequestMailReport(MailId mailId, const Value&, PlayerId) {
  auto mail = module<mailMgr>().query(mailId);
  if (!mail) {
    VornDShowMsgTip(i18n("Alliance_gift_010"));
    return false;
  }
  openPanel("mailView")->call("initWithReport", {*mail});
  return true;
}
