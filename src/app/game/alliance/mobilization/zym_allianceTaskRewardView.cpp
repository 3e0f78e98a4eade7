// The second edition's overview of rewards, which are `rewardEventItem`s and so show their
// descriptions themselves.
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/game/alliance/mobilization/allianceTaskRewardView.h"

// Both kinds of row are copies of a panel of the base class, filled from one record. They share
// addRewards, which creates the items but leaves their placement to the caller.
class zym_allianceTaskRewardView : public allianceTaskRewardView {
 protected:
  Ref<Node> createNode(const Table& record, int position) override {
    constexpr double kScale = 0.9, kPitch = 80;
    Ref<Node> row = copyOf(*itemPanel);
    row->at("Panel_3").setVisible(position % 2 == 0);
    // A record covers a range of ranks, with both ends included. Below the medals, {4, 10} is
    // shown as "4~10" and {4, 4} as just "4".
    const int first = record["rank"][1].integer(), last = record["rank"][2].integer();
    std::string name = std::to_string(first);
    // Only the first rank decides on a medal. The medal replaces the text, so the caption is
    // emptied.
    if (first <= RANK_TOP_SPECIAL) {
      row->at("Sprite_rank").showFrame(rankMedal(first));
      name.clear();
    } else if (first != last) {
      name += "~" + std::to_string(last);
    }
    setChildText(*row, "Text_name", name);
    int i = 0;
    for (const Ref<Node>& item : addRewards(row->at("Node_reward"), record)) {
      item->setScale(kScale);
      // Items sit 80 apart from the origin of Node_reward: 0, 80, 160, or 0, -80, -160 when
      // VornDFIsRA() holds.
      item->setX(kPitch * i++ * (VornDFIsRA() ? -1 : 1));
    }
    return row;
  }

  Ref<Node> createStageItem(const Table& record, int position) override {
    constexpr double kGap = 100;
    Ref<Node> row = copyOf(*stageRank);
    setChildText(*row, "Text_name", i18n("common_text_622", {{"section", position}}));
    setChildText(*row, "Text_78",
                 i18n_html("common_text_1492", {{"num", record["needscore"]}},
                           {{"num", Table{{"color", "#000000"}}},
                            {"__default", Table{{"color", "#2d190f"}}}}));
    addRewards(row->at("Node_reward"), record);
    // Centring works on the items inside Node_reward, so it has to come after addRewards.
    VornDToCenter(&row->at("Node_reward"), kGap, VornDFIsRA());
    return row;
  }

  void buttonSwitch(const Button& chosen) override {
    showTabs(chosen, {248, 243, 183}, {225, 211, 190});
  }

 private:
  // Adds an item to the place for each reward of the record and returns the nodes in the same
  // order. A record without rewards gives an empty list.
  static std::vector<Ref<Node>> addRewards(Node& place, const Table& record) {
    std::vector<Ref<Node>> items;
    for (const Value& reward : VornDIntArr2FormatTable(record["reward"].table()).values()) {
      auto item = createView<rewardEventItem>();
      item->initData({{"itemID", reward["id"]}, {"num", reward["num"]}});
      place.addChild(item.node());
      items.push_back(item.node());
    }
    return items;
  }
};

VIEW_OVERLAY(allianceTaskRewardView);
