#include "app/facade/players/rankingRow.h"

#include "app/common/nodes/labels/labelFit.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"

VIEW_CLASS(rankingRow);
VIEW_SAMPLE(rankingRow, [] {
  return Args{Table{{"rank", 2},
                    {"abbr", "HBL"},
                    {"nickName", "Ragnhild"},
                    {"uid", 1200142},
                    {"imageId", 12},
                    {"kid", 7},
                    {"score", 2378077}}};
});

namespace {

constexpr double kFlagScale = 0.34;
constexpr double kNameMiddle = 0.64;  // above the kingdom
constexpr double kNameWidth = 270, kValueWidth = 150;

}  // namespace

void rankingRow::ctor(const Args& params) {
  if (params[0].isTable()) showPlayer(params[0].table());
}

void rankingRow::showPlayer(const RankItemData& player, bool isMy) {
  VornDRefreshRankItem(node(), player, isMy);
  fit();
}

void rankingRow::showAlliance(const RankedAlliance& alliance) {
  VornDRefreshRankItem(node(), Table{{"rank", alliance.rank()},
                                     {"abbr", alliance.abbr()},
                                     {"nickName", alliance.name()},
                                     {"kid", alliance.kid()},
                                     {"score", alliance.score()}});
  head_->removeAllChildren();
  Ref<Node> flag = allianceDesRead::createFlagNode({alliance.flag(), alliance.allianceColour()});
  flag->setScale(kFlagScale);
  head_->addChild(flag);
  const double own = double(module<allianceMgr>().getOwnAid());
  mark_->setVisible(own != 0 && alliance.aid().num() == own);
  fit();
}

void rankingRow::fit() {
  // A name alone stands in the middle of the row.
  const bool hasKingdom = kingdom_->isVisible();
  name_->setY(node().height() * (hasKingdom ? kNameMiddle : 0.5));
  VornDAutoScaleLabel(name_.get(), kNameWidth);
  VornDAutoScaleLabel(value_.get(), kValueWidth);
}
