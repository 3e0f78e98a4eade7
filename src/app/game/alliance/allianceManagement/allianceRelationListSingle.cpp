/*
 * Draws the head of one group: its title, its count, and an arrow for open or closed. The group's
 * key picks the title and the form of the count. A tap flips the state here first and then passes
 * the new state to the callback; showing or hiding the group's rows is left to the owner.
 */
#include "app/game/alliance/allianceManagement/allianceRelationListSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceRelationCtrl.h"

VIEW_CLASS(allianceRelationListSingle);
VIEW_SAMPLE(allianceRelationListSingle, [] { return Args{1, 2, true}; });

namespace {

constexpr double kCountGap = 20;  // the gap after the title
// Indexed by groupKey - 1, so keys must run from 1 to 4.
constexpr const char* kTitles[] = {"common_text_3076", "common_text_3077", "common_text_3078",
                                   "alliance_relation_invitations"};

std::string countText(int groupKey, int count) {
  if (groupKey == gAllianceRelationType::ALLY)
    return thousandsText(count) + "/" + std::to_string(ALLIANCE_RELATION_ALLY_MAX);
  if (groupKey <= gAllianceRelationType::ENEMY) return thousandsText(count);
  // The count passed in isn't used for invitations: 2 sent and 5 received are shown as "2/5".
  const AllianceRelations relations = module<allianceRelationCtrl>().getAR();
  return thousandsText(relations.getSendInviteNum()) + "/" +
         thousandsText(relations.getRecvInviteNum());
}

}  // namespace

void allianceRelationListSingle::ctor(const Args&) {
  if (gzym()) arrow_->setFrame("alliance_group_arrow.png", true);
  node().setTouchEnabled(false);
  bindCellTap(node().at("Panel_touch"), [this] {
    setState(!isExpanded_);
    if (callback_) callback_(groupKey, isExpanded_);
  });
}

void allianceRelationListSingle::initData(const Args& args) {
  groupKey = args[0].integer();
  title_->setText(i18n(kTitles[groupKey - 1]));
  count_->setText(countText(groupKey, args[1].integer()));
  const Rect title = title_->box();
  // The title's text must be set by now, since its box is measured. A title from 100 to 180 puts
  // the count at 200, or at 80 in right-to-left layouts.
  count_->setX(VornDFIsRA() ? title.x - kCountGap : title.right() + kCountGap);
  setState(args[2].isTrue());
}

// The arrow points in the reading direction while the group is closed, and down while it is open.
// The first edition's picture points in the reading direction, the second edition's points up.
void allianceRelationListSingle::setState(bool isExpanded) {
  isExpanded_ = isExpanded;
  const double quarter = VornDFIsRA() ? -90 : 90;
  arrow_->setRotation(gzym() ? (isExpanded ? 180 : quarter) : (isExpanded ? quarter : 0));
}
