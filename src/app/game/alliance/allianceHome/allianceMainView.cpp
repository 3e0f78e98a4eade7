/*
 * Builds the alliance home around its scroll part and keeps the head up to date. ctor takes the
 * scroll part, lets it control the foot, binds the buttons and then fills the head through
 * refreshAllianceData, which draws the flag and the badge too. Later messages repeat that whole
 * refresh, or only the flag or the badge. If the player has no alliance, the panel closes itself.
 */
#include "app/game/alliance/allianceHome/allianceMainView.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/chatScreens.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/redPoints.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"

VIEW_CLASS(allianceMainView);
VIEW_SAMPLE(allianceMainView, [] { return Args{}; });

void allianceMainView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  scroll_ = extendedChild<allianceMainScroll>(*this, "CCS_allianceMainScroll_scroll");
  Node* foot = &node().at("Bottom_Node");
  // The foot belongs to the menu: the scroll part reports false when the log takes its place, and
  // the foot is hidden until the menu returns.
  scroll_->setHandle([foot](bool isMenu) { foot->setVisible(isMenu); });
  setTitle();
  bindButtons("allianceMemberList");
  refreshAllianceData();
}

void allianceMainView::setTitle() {
  auto title = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title");
  title->setTitle(i18n("common_text_069"));
}

// The click handler keeps memberList as a view, not as a copy, so the caller's text must live as
// long as this panel. The literal passed by ctor does.
void allianceMainView::bindButtons(std::string_view memberList) {
  auto bind = [this](const char* name, Fn<void()> act, bool isReported = true) {
    bindClick(node().at(name), [act, isReported] {
      act();
      // Reported after the action has run, and only if gzym() is false. The mail button passes
      // false for isReported and is left out.
      if (!gzym() && isReported) userSDKManager::report2firebase("reportAlliance");
    });
  };
  // The alliance's id is read at the click, not when the button is bound, so it is the current
  // one.
  bind("Button_member",
       [memberList] { openPanel(memberList, {module<allianceMgr>().getOwnAid()}); });
  bind("Button_manage", [] { openPanel("allianceManageView"); });
  bind("Button_help",
       [] { userSDKManager::showFAQSection(userSDKManager::FAQSectionType::ALLIANCE_TREASURE); });
  bind(
      "Button_mail",
      [] {
        VornDCreateChatView(Table{{"targetType", gMailType::ALLIANCE_GROUP_MAIL},
                                  {"target", module<allianceMgr>().getOwnAid()}});
      },
      false);
}

void allianceMainView::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_SETTINGS_SUCCESS", "MESSAGE_ALLIACNE_MEMBER_UPDATE",
                    "MESSAGE_ALLIANCE_BUILDING_CHANGE"},
                   [this](const Table&) { refreshAllianceData(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_CHANGE_FLAG_SUCCESS",
                  [this](const Table&) { refreshFlag(); });
  VornDAddMessage(this, "MESSAGE_GREEN_POINT_UPDATE", [this](const Table&) { refreshBadge(); });
  // Being kicked clears the panels from the manager rather than closing just this one.
  VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED",
                  [](const Table&) { VornDRemoveAllPanelFromManager(); });
}

void allianceMainView::endShow() {
  // Checks again at the end of showing, in addition to the check in refreshAllianceData, which
  // runs from ctor and on messages.
  if (!module<allianceMgr>().hasJoinAlliance()) closePanel();
}

Node* allianceMainView::gameGuide_getTarget(std::string_view itemName, const Table& parameters) {
  // The guide passes the menu type as `index`. It gets null while the log is showing or if the
  // menu lacks that entry.
  if (itemName == "allianceMenuSingle")
    return scroll_->getSingleByTag(parameters["index"].integer());
  return basePanel::gameGuide_getTarget(itemName, parameters);
}

// ---- the head

void allianceMainView::refreshAllianceData() {
  std::optional<Alliance> alliance = module<allianceMgr>().getAlliance();
  // Everything below needs an alliance, so the panel closes before the head, flag or badge is
  // touched.
  if (!alliance) return closePanel();
  head_.show(*alliance);
  refreshFlag();
  refreshBadge();
}

void allianceMainView::refreshFlag() {
  allianceMgr& mgr = module<allianceMgr>();
  // This runs on each refresh with the same parent node, so the previous flag is removed first;
  // otherwise flags could pile up.
  head_.flag->removeAllChildren();
  allianceDesRead::getFlagWithParticle(mgr.getAllianceProperty("flag").integer(),
                                       Ref<Node>(head_.flag.get()));
  allianceDesRead::showPyramidPlayoffsTop3(mgr.getOwnAid(), Ref<Node>(&node()));
}

// The main screen's alliance button adds the same count to its sum.
void allianceMainView::refreshBadge() { VornDShowRedPoint(*badge_, allyInviteCount()); }
