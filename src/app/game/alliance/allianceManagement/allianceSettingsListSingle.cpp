/*
 * Shows one setting as a head that can be tapped and keeps the setting's editor below it while
 * open. initData stores the tag from which setState picks the editor panel, so it must run before
 * the entry is opened. A tap switches the state first and then calls the callback, so the owner
 * already reads the new state and height when it lays out its entries.
 */
#include "app/game/alliance/allianceManagement/allianceSettingsListSingle.h"

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/players/changeAllianceLanguageNode.h"
#include "app/game/alliance/allianceManagement/settingsEditor.h"
#include "app/state/alliance/allianceDesRead.h"

VIEW_CLASS(allianceSettingsListSingle);
VIEW_SAMPLE(allianceSettingsListSingle, [] { return Args{int(gaSettings::SLOGAN)}; });

namespace {

const char* editorOf(int tag) {
  switch (tag) {
    case gaSettings::SLOGAN:
      return "changeSloganNode";
    case gaSettings::RECRUITMENT:
      return "changeOpenRecruitmentNode";
    case gaSettings::NAME:
    case gaSettings::NICKNAME:
      return "changeAllianceNicknameNode";
    case gaSettings::LANGUAGE:
      return "changeAllianceLanguageNode";
    case gaSettings::RANK:
      return "changeAllianceRankTitleNode";
    case gaSettings::WELCOME_MSG:
      return "changeAllianceWelcomMsg";
    default:
      return nullptr;
  }
}

}  // namespace

void allianceSettingsListSingle::ctor(const Args&) {
  node().setTouchEnabled(false);
  bindCellTap(*head_, [this] {
    setState(!isLaunched);
    if (callback_) callback_(this);
  });
}

void allianceSettingsListSingle::initData(const Args& args) {
  singleTag = args[0].integer();
  node().setTag(singleTag);
  setChildText(node(), "Text_title", allianceDesRead::getSettingsName(singleTag));
}

// Doesn't call the callback, so the owner can close entries from inside its own callback without
// being called again.
void allianceSettingsListSingle::setState(bool isOpen) {
  if (isOpen == isLaunched) return;
  isLaunched = isOpen;
  const double quarter = VornDFIsRA() ? -90 : 90;
  node().at("FLIP_Sprite_arr").setRotation(isOpen ? quarter : 0);
  if (childNode) childNode->node().removeFromParent();
  childNode = {};
  editorHeight_ = 0;
  const char* editor = editorOf(singleTag);
  if (!isOpen || !editor) return;
  childNode = VornDCreatePanel(editor);
  if (singleTag == gaSettings::NAME || singleTag == gaSettings::NICKNAME)
    childNode->initData({singleTag});
  Node& child = childNode->node();
  // An editor that isn't a settingsEditor is taken for the language editor, so a new kind of
  // editor has to derive from settingsEditor or get its own case here.
  editorHeight_ = child.view<settingsEditor>()
                      ? child.as<settingsEditor>().getSingleH()
                      : child.as<changeAllianceLanguageNode>().getSingleH();
  // The editor hangs from the entry's lower edge, outside the node's own height; getSingleH adds
  // the two.
  child.setAnchor(0.5, 1);
  child.setPosition(head_->width() / 2, 0);
  node().addChild(childNode.node(), 1);
}

double allianceSettingsListSingle::getSingleH() const { return head_->height() + editorHeight_; }
