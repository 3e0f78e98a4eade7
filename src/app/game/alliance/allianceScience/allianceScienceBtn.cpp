/*
 * Shows one size of donation for a technology and passes a tap on to the handler. The type and the
 * technology's id and level select the amounts; the member's data says which resource is asked
 * for, and without one the button is disabled. Changes in the player's resources only renew
 * whether the cost is covered, which the next tap relies on. Bonuses are computed from the honour,
 * so they come after it.
 */
#include "app/game/alliance/allianceScience/allianceScienceBtn.h"

#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/items/resDesRead.h"

VIEW_CLASS(allianceScienceBtn, .isPart = true);
VIEW_SAMPLE(allianceScienceBtn, [] { return Args{Table{{"id", 32006}, {"lv", 8}}}; });

namespace {

constexpr Color kWhite{255, 255, 255}, kTooDear{255, 0, 0};
constexpr std::string_view kEffects = "Effect/UI_effect/";

// The texts are names of columns in the table of levels, not amounts.
struct Tier {
  int type;
  std::string_view cost, honor, points;
};
constexpr Tier kTiers[] = {{gAScienceDonateType::Junior, gAScienceLv::JUNIOR_USE,
                            gAScienceLv::JUNIOR_HONOR, gAScienceLv::JUNIOR_SCI_POINT},
                           {gAScienceDonateType::Middle, gAScienceLv::MIDDLE_USE,
                            gAScienceLv::MIDDLE_HONOR, gAScienceLv::MIDDLE_SCI_POINT},
                           {gAScienceDonateType::Senior, gAScienceLv::SENIOR_USE,
                            gAScienceLv::SENIOR_HONOR, gAScienceLv::SENIOR_SCI_POINT}};

const Tier& tierOf(int type) {
  for (const Tier& tier : kTiers)
    if (tier.type == type) return tier;
  // An unknown type is treated as the junior one.
  return kTiers[0];
}

}  // namespace

void allianceScienceBtn::ctor(const Args&) {
  bindClick(*donate_, [this] { donate(); });
  for (const char* name : {"Text_honorAdd", "Text_scoreAdd"}) node().at(name).setVisible(false);
  // Nothing can be donated before initData has supplied a technology.
  btnStateChange(false);
}

void allianceScienceBtn::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) { resUpdate(); });
}

void allianceScienceBtn::initData(const Args& technology) {
  tableBtnData = technology[0].table();
  updateView();
}

void allianceScienceBtn::updateView() {
  const Value id = tableBtnData["id"];
  const int lv = tableBtnData["lv"].integer();
  const Tier& tier = tierOf(type);
  auto amount = [&](std::string_view column) {
    // Reads the column for the current technology and level; the amount is the entry at index 1.
    return allianceltCtrl::scienceLvInfo(id, lv, column)[1].num();
  };
  if (type == gAScienceDonateType::Junior)
    donate_->setImages("common_btn_green_small.png", "common_btn_green_small.png");
  rid = module<memberMgr>().getOwnMember().getDonateData(id, lv, type);
  cost_ = amount(tier.cost);
  honor_ = amount(tier.honor);
  // Clears what an earlier technology left behind, since resUpdate sets these again only if a
  // resource is needed.
  resEnough = false;
  need_->setTextColor(kWhite);
  if (rid) {
    // Replaces the cost from the table, because the price depends on the resource asked for. It
    // has to precede resUpdate, which compares this cost with what the player owns.
    cost_ = allianceltCtrl::getDonateCost(id, lv, type, rid);
    node().at("Sprite_res").showFrame(resDesRead::getSIcon(rid));
    resUpdate();
  }
  need_->setText(thousandsText(cost_));
  setChildText(node(), "Text_point", thousandsText(amount(tier.points)));
  setChildText(node(), "Text_honor", thousandsText(honor_));
  // A donation earns as much score as honour.
  setChildText(node(), "Text_score", thousandsText(honor_));
  // Has to follow the texts above: without a resource it replaces the cost with question marks.
  btnStateChange(rid != 0);
  updateAdd();
}

void allianceScienceBtn::btnStateChange(bool isEnabled) {
  donate_->setEnabled(isEnabled);
  if (!isEnabled) need_->setText("???");
}

void allianceScienceBtn::resUpdate() {
  // Without a resource there is no cost to compare, so the question marks keep their colour.
  if (!rid) return;
  resEnough = bool(VornDEnoughRes(rid, cost_));
  need_->setTextColor(resEnough ? kWhite : kTooDear);
}

// ---- bonuses from events

void allianceScienceBtn::updateAdd() {
  const allianceScience& science = module<allianceScience>();
  // The bonus is a share of the base amount: 200 honour with a factor of 0.5 adds 100. The score
  // also starts from the honour, as the two are equal.
  showAdd("Sprite_honor", "Text_honorAdd", honor_ * science.getDonateHonorAdd(), true);
  showAdd("Sprite_score", "Text_scoreAdd", honor_ * science.getDonateScoreAdd(), false);
}

void allianceScienceBtn::showAdd(const char* sprite, const char* label, double amount,
                                 bool isHonour) {
  // A bonus of zero or less removes the effect, and the next line hides its label.
  addEffect(node().at(sprite), isHonour, amount <= 0);
  node().at(label).setVisible(amount > 0);
  setChildText(node(), label, i18n("common_text_1952", {{"value", thousandsText(amount)}}));
}

void allianceScienceBtn::addEffect(Node& sprite, bool isHonour, bool remove) {
  constexpr const char* kName = "activityNode";
  Node* running = sprite.child(kName);
  if (remove && running) running->removeFromParent();
  // Goes on only if an effect is wanted and none is running. Updates can therefore repeat without
  // stacking effects on the sprite.
  if (remove || running) return;
  Ref<Node> effect =
      isHonour ? VornDCreateEffectNode({{.plist = "et_alliance_activities_01.plist"},
                                        {.plist = "et_alliance_activities_02.plist"}},
                                       kEffects)
               : VornDCreateEffectNode({{.plist = "et_alliance_activities_03.plist", .scale = 2},
                                        {.plist = "et_alliance_activities_04.plist", .scale = 2}},
                                       kEffects);
  // The name is how the next call finds the effect, to keep or remove it.
  effect->setName(kName);
  // Half the sprite's size puts the effect at its centre: 40 by 40 gives (20, 20).
  effect->setPosition(sprite.width() / 2, sprite.height() / 2);
  sprite.addChild(effect, 1);
}

// ---- the donation

void allianceScienceBtn::donate() {
  if (!donate_->isBright()) return;
  // A lack of any resource but gold leads to the view for buying it, and the donation ends here.
  // The player has to tap again afterwards.
  if (!resEnough && rid != gIDDef::GOLD) return void(openPanel("resourceBuyView", {rid}));
  // Gold is checked anew if the last update found too little. The handler is called without a
  // test, so setHandle has to come before a tap that can pay.
  if (resEnough || VornDEnoughGold(cost_)) handle_(tableBtnData["id"], type);
}
