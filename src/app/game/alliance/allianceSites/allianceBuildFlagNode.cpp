/*
 * Shows the alliance's flag count and a ranking of members by flags, and starts the placing of a
 * new flag. The constructor takes the row out of the scene as a template and remembers the list's
 * full height. Each initData then sizes the list to the ranking and hands the row places to a
 * WindowedList, which asks for clones and has them filled. Building goes through the checks in
 * flagRules before the map takes over.
 */
#include "app/game/alliance/allianceSites/allianceBuildFlagNode.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/game/alliance/allianceSites/flagRules.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(allianceBuildFlagNode, .isPart = true);
VIEW_SAMPLE(allianceBuildFlagNode,
            [] { return Args{module<allianceTerritoryAPI>().getAllianceFlagInfo()}; });

namespace {

constexpr double kPitch = 100;

}  // namespace

void allianceBuildFlagNode::ctor(const Args&) {
  node().setAnchor(0.5, 1);
  // Must be read before initData shrinks the list. Read later, it would keep a long ranking from
  // getting its full height back.
  fullHeight_ = list_->height();
  // The reference is taken before the node leaves its parent, so that the template stays alive for
  // cloning.
  template_ = Ref<Node>(&node().at("Image_member"));
  template_->removeFromParent();
  rows_ = make<WindowedList>(
      *list_, [this](int) { return template_->clone(); },
      [this](int index, Node& row) { fill(index, row); });
  rows_->setWindow({.below = 0.5, .above = 0.5});
  bindClick(*build_, own([this] { build(); }));
}

void allianceBuildFlagNode::initData(const Args& data) {
  ranking_ = data[0].table();
  setChildText(node(), "Text_des", flagRules::description());
  setChildText(node(), "Text_count",
               i18n("common_text_2989", {{"count", thousandsText(flagRules::count())}}));
  const double height = kPitch * ranking_.size();
  const bool isLong = height > fullHeight_;
  // The list's upper edge, worked out so that it stays put when the height changes. With y 200,
  // height 400 and anchor 0.5 it is 400. A list cut to 300 then gets y 250.
  const double top = list_->y() + list_->height() * (1 - list_->anchor().y);
  list_->setSize({list_->width(), std::min(fullHeight_, height)});
  list_->setY(top - list_->height() * (1 - list_->anchor().y));
  list_->setInnerSize({list_->width(), height});
  // A ranking that fits needs no scrolling, so its list neither bounces nor swallows touches.
  list_->setBounces(isLong);
  list_->setSwallowsTouches(isLong);
  std::vector<RowSlot> slots;
  // The first row starts at the full height and each next one 100 lower.
  for (int i = 0; i < ranking_.size(); ++i) slots.push_back({rowPlace(height - i * kPitch)});
  rows_->setSlots(std::move(slots));
  list_->jumpToTop();
}

// Centres the row and leaves 10 between its slot's upper edge and the row.
Point allianceBuildFlagNode::rowPlace(double top) const { return {list_->width() / 2, top - 10}; }

// File names count from 0, so rank 1 gets "alliance_qizhi_bg00.png".
std::string allianceBuildFlagNode::badge(int rank) const {
  return "alliance_qizhi_bg0" + std::to_string(rank - 1) + ".png";
}

// index counts from 0 but the table from 1, so rank serves as both position and place. Both
// visibilities are set on each call, which lets a row be filled again for another rank.
void allianceBuildFlagNode::fill(int index, Node& row) {
  const Table member = ranking_[index + 1].table();
  const int rank = index + 1;
  VornDGetHeadFromManager(&row.at("Image_head"), member["iconID"], member["avatar"], false,
                          member["uid"]);
  setChildText(row, "Text_rank", std::to_string(rank));
  setChildText(row, "Text_name", member["nickname"].text());
  setChildText(row, "Text_count", member["count"].text());
  Image& sign = row.at<Image>("Image_rank");
  // The badges of the first three ranks already contain the number.
  sign.setVisible(rank <= RANK_TOP_SPECIAL);
  row.at("Text_rank").setVisible(rank > RANK_TOP_SPECIAL);
  if (rank <= RANK_TOP_SPECIAL) sign.setFrame(badge(rank));
}

// ---- building a new flag

void allianceBuildFlagNode::build() {
  const auto from = alliancePlacing::getParam().buildMovePos;
  // Logged before the checks, so taps that are refused count too. Without a known position, an
  // empty table is sent.
  userSDKManager::logEvent(TDonEvent::click_alliance_build_pos,
                           Table{{"bid", gAllianceBuilding::FLAG},
                                 {"pos", from ? Table{{"x", from->x}, {"y", from->y}} : Table()}});
  const bool isAtLimit = module<allianceTerritoryAPI>().getFlagLimit() <= flagRules::count();
  // The limit is reported ahead of anything that flagRules finds.
  const std::string obstacle = isAtLimit ? i18n("common_text_3003") : flagRules::unlockedObstacle();
  if (!obstacle.empty()) return void(VornDShowMsgTip(obstacle));
  if (!flagRules::hasTerritory()) return void(VornDShowMsgTip(i18n("common_text_3065")));
  const auto tile = alliancePlacing::startTile();
  // Territory exists but offers no tile to start from. The player gets the same text as without
  // territory, this time at the button.
  if (!tile) return void(VornDShowMsgTip(i18n("common_text_3065"), {}, build_.get()));
  alliancePlacing::place(*tile, worldMapLayInstanceTypeDef::layInstanceAllianceManor,
                         {{"buildClassID", gAllianceBuilding::FLAG},
                          {"leagueFlag", module<allianceMgr>().getAllianceProperty("flag")}},
                         0.6);
}
