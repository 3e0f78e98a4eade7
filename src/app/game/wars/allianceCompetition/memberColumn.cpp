/*
 * Keeps a column of member rows in step with the list it is given. show() reuses the rows of
 * members who remain, loads rows for new ones and drops the others, while tabFall() wraps such a
 * rebuild in an animation. Both work on rows_, whose first entry is the member at the front.
 */
#include "app/game/wars/allianceCompetition/memberColumn.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/layout/layout.h"
#include "engine/layout/timeline.h"

VIEW_CLASS(memberColumn);

namespace {

constexpr const char* kRow = "acMemberEf";
constexpr double kPitch = 42;
constexpr int kRoom = 10;  // rows at full size; longer columns are scaled down
constexpr double kFadeDelay = 0.1, kFade = 0.2;

}  // namespace

void memberColumn::clear() {
  for (const Row& row : rows_) row.node->removeFromParent();
  rows_.clear();
}

void memberColumn::show(const std::vector<LaneMember>& standing, int all) {
  // Up to 10 members give scale 1, and 20 give 0.5. Using `all` instead of the standing members
  // keeps the size steady as members fall.
  node().setScale(double(kRoom) / std::max(all, kRoom));
  std::vector<Row> rows;
  for (const LaneMember& member : standing) {
    const auto known =
        std::ranges::find_if(rows_, [&](const Row& row) { return row.uid == member.uid; });
    const bool isNew = known == rows_.end();
    rows.push_back({member.uid, isNew ? loadLayout(kRow) : known->node});
    Node& node = *rows.back().node;
    if (isNew) this->node().addChild(rows.back().node);
    node.setPosition(0, -kPitch * double(rows.size() - 1));
    // A reused row may have been hidden by tabFall().
    node.setOpacity(255);
    fill(node, member, rows.size() == 1, all);
  }
  for (const Row& row : rows_)
    if (std::ranges::none_of(rows, [&](const Row& kept) { return kept.node == row.node; }))
      row.node->removeFromParent();
  // Replaced only now, because the loops above look up the old rows in it.
  rows_ = std::move(rows);
}

void memberColumn::fill(Node& row, const LaneMember& member, bool isFront, int all) const {
  row.at("Node_left").setVisible(isLeft_);
  row.at("Node_right").setVisible(!isLeft_);
  const Node& half = row.at(isLeft_ ? "Node_left" : "Node_right");
  half.at("Image_front").setVisible(isFront);
  const std::string index = std::to_string(member.index), total = std::to_string(all);
  setChildText(half, "Text_index",
               !isFront       ? index
               : VornDFIsRA() ? total + "/" + index
                              : index + "/" + total);
  setChildText(half, "Text_name", member.name);
}

Tab memberColumn::tabFall(Fn<void()> rebuild) {
  return {{"s1",
           [this](Context& c) {
             if (rows_.empty()) return;
             // The other rows are hidden while the top one plays its timeline, so their move to
             // new places isn't seen.
             for (std::size_t i = 1; i < rows_.size(); ++i) rows_[i].node->setOpacity(0);
             c.call(g_t::waitForLastFrame(playTimeline(*rows_[0].node, kRow, {.isLooped = false})),
                    "s2");
           }},
          {"s3", [this, rebuild](Context& c) {
             // Must come before the fades, which are built from the rows it leaves. They start
             // after 0.1, 0.2, 0.3 seconds and so on, from the top down.
             rebuild();
             g_t::Entries fades;
             for (std::size_t i = 0; i < rows_.size(); ++i) {
               // The tween holds its own reference, so the node stays valid even if the row is
               // removed during the fade.
               Ref<Node> row = rows_[i].node;
               row->setOpacity(0);
               const Tab fade = g_t::tween([row](double opacity) { row->setOpacity(opacity); }, 0,
                                           255, kFade, g_t::curve::expoEaseOut);
               fades.push_back(g_t::seq(kFadeDelay * double(i + 1), fade));
             }
             if (!fades.empty()) c.call(g_t::joinWithArray(fades), "fades");
           }}};
}
