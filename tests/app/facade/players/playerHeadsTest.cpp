/*
 * Checks the heads of players and the helpers that place them: portrait, frame, badge and worn
 * items, the taps on a head, rows of a ranking, and the layout of cells and grids. Heads are made
 * from plain records and put on a shown screen, and most checks look for picture frames among the
 * visible children. One test draws the heads instead and compares pixels. Several tests fill the
 * same node twice, because lists reuse their nodes and nothing of the former record may remain.
 */
#include <cstdint>
#include <set>
#include <vector>

#include "app/common/nodes/layoutCells.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/players/playerHeads.h"
#include "app/facade/players/rankItem.h"
#include "app/state/player/ownUid.h"
#include "clientTest.h"
#include "engine/render/renderer.h"

class PlayerHeadsTest : public ClientTest {
 protected:
  // Puts the head on a screen that is shown, so that taps and drags can reach it. The record is
  // applied before the head is placed, since its size depends on what it wears.
  Handle<chatHeadNode> head(const Table& record) {
    Handle<basePanel> screen = VornDCreateBasePanel("commonTouchView");
    screen->show();
    Handle<chatHeadNode> made = createView<chatHeadNode>();
    made->init(record);
    made->setCenterPosAndScale({320, 500}, 1);
    screen->node().addChild(made.node());
    return made;
  }
  // Looks at direct children only. Images and sprites are tried separately, as each type has a
  // frame name of its own. Hidden parts are passed over, so a part left from an earlier record
  // doesn't count.
  static bool shows(const Handle<chatHeadNode>& head, const std::string& frame) {
    for (const Ref<Node>& part : head.node()->children()) {
      auto* image = dynamic_cast<Image*>(part.get());
      auto* sprite = dynamic_cast<Sprite*>(part.get());
      if (!part->isVisible()) continue;
      if ((image && image->frameName() == frame) || (sprite && sprite->frameName() == frame))
        return true;
    }
    return false;
  }
};

TEST_F(PlayerHeadsTest, ShowsPortraitFrameAndRank) {
  struct Case {
    const char* edition;
    int alv;
    const char* badge;
  };
  // The number in the badge's name doesn't follow alv: 3 gives r03, but 5 gives r00 and 6 gives
  // r05. The edition "zym" has frames of its own.
  for (const Case& c : {Case{"kest", 3, "common_alliance_r03.png"},
                        {"kest", 5, "common_alliance_r00.png"},
                        {"kest", 6, "common_alliance_r05.png"},
                        {"zym", 5, "zym_common_r0.png"}}) {
    begin({.edition = c.edition});
    auto one = head({{"playerId", 7}, {"imageId", 5}, {"avatarFrameId", 1}, {"alv", c.alv}});
    EXPECT_TRUE(shows(one, "head_m_005.png"));
    EXPECT_TRUE(shows(one, c.badge)) << c.badge;
    // Filled again on the same node: image 0 gives the common picture, and alv 0 has to take the
    // old badge away.
    one->init({{"playerId", 7}, {"imageId", 0}, {"alv", 0}});
    EXPECT_TRUE(shows(one, "common_npc.png"));
    EXPECT_FALSE(shows(one, c.badge));
    // An alliance flag replaces the portrait. The height stays 132 even though a headwear is
    // named, which would otherwise add 30.
    one->init({{"playerId", 7}, {"imageId", 5}, {"allianceFlag", 3}, {"headWearId", 2}});
    EXPECT_FALSE(shows(one, "head_m_005.png"));
    EXPECT_EQ(one.node()->height(), 132);
  }
}

TEST_F(PlayerHeadsTest, EachRankHasABadgeOfItsOwn) {
  if (!Renderer::openOffscreen()) GTEST_SKIP() << "no device to draw with";
  constexpr int kRanks = 6, kSide = 132;
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    // Equal pictures fall together in a set, so it holds six entries only if all six ranks look
    // different.
    std::set<std::vector<std::uint8_t>> looks;
    for (int alv = 1; alv <= kRanks; ++alv) {
      DrawTarget target(kSide, kSide);
      // Each rank is drawn on a cleared target with the same player and portrait, so a difference
      // can come only from the rank.
      target.clear({0, 0, 0, 0});
      Ref<Node> scene = make<Node>();
      Handle<chatHeadNode> one = createView<chatHeadNode>();
      one->init({{"playerId", 7}, {"imageId", 5}, {"alv", alv}});
      scene->addChild(one.node());
      Renderer::get()->draw(*scene, target, {});
      looks.insert(target.pixels());
    }
    EXPECT_EQ(looks.size(), kRanks) << edition;
  }
}

TEST_F(PlayerHeadsTest, LeavesRoomForWhatItWears) {
  Table crowned{{"playerId", 7}, {"imageId", 5}, {"headWearId", 2}};
  auto one = head(crowned);
  EXPECT_EQ(one.node()->size(), (Size{132, 162}));
  // The size can be measured from the record alone and must agree with the node's, or a list would
  // reserve the wrong room.
  EXPECT_EQ(chatHeadNode::measureSize(crowned).size, one.node()->size());
  one->setCenterPosAndScale({0, 0}, 0.5);
  // The position is the corner, not the centre: at scale 0.5 the head is 66 by 81, so centring it
  // on 0 puts the corner at -33 and -40.5.
  EXPECT_EQ(one.node()->position(), (Point{-33, -40.5}));
}

TEST_F(PlayerHeadsTest, ATapAsksWhoItIs) {
  auto one = head({{"playerId", 7}, {"kid", 12}, {"imageId", 5}});
  tap(*one->btnPlayer);
  // A drag of 9 must not count as a second tap; one request is expected for both.
  drag(*one->btnPlayer, {9, 0});
  auto asked = sent("MESSAGE_CHAT_REQUEST_LORD_INFO");
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0]["playerID"], 7);
  EXPECT_EQ(asked[0]["kid"], 12);

  // An NPC has no lord to ask for, so this tap sends nothing. With a callback set, the next tap
  // goes there, and the count of requests stays at one.
  one->init({{"playerId", 7}, {"npcId", 3}, {"imageId", 5}});
  tap(*one->btnPlayer);
  bool wasTapped = false;
  one->setClickCallback([&](chatHeadNode&) { wasTapped = true; });
  tap(*one->btnPlayer);
  EXPECT_TRUE(wasTapped);
  EXPECT_EQ(sent("MESSAGE_CHAT_REQUEST_LORD_INFO").size(), 1u);
}

TEST_F(PlayerHeadsTest, ABoxHoldsOneHeadAndAnIconOneFrame) {
  auto holder = make<Node>();
  VornDCreatePlayerHeadBox(*holder, 0.6);
  // The second box replaces the first in the same holder.
  auto own = VornDCreatePlayerHeadBox(*holder, 0.6);
  EXPECT_EQ(holder->children().size(), 1u);
  EXPECT_TRUE(shows(own, "chat_head_frame_gold.png"));  // the frame that the player wears
  auto icon = make<Image>("common_npc.png");
  VornDLoadHeadFrame(*icon);
  VornDLoadHeadFrame(*icon);
  EXPECT_EQ(icon->children().size(), 1u);
}

// Lists and the player's own page pass a record that doesn't name the frame. The player's head must
// have the frame all the same.
TEST_F(PlayerHeadsTest, ThePlayersHeadWearsHisFrameAmongOthersToo) {
  auto holder = make<Node>();
  for (const long long uid : {ownUid(), ownUid() + 1}) {
    // The record has no frame id, so the uid is all that tells the player's own head from
    // another's.
    const Table lord{{"base", Table{{"uid", uid}, {"imageId", 3}}}};
    EXPECT_EQ(shows(VornDCreatePlayerHeadBox(*holder, 1, &lord), "chat_head_frame_gold.png"),
              uid == ownUid());
  }
}

TEST_F(PlayerHeadsTest, ARankingRowTellsTheRank) {
  struct Case {
    int rank;
    const char* text;  // null if a medal is shown instead
    bool hasBadge;
  };
  // Rank 2 gets a medal and no number, rank 0 stands for being outside the list and reads "100+",
  // 7 has a number on a badge, and 10 a number without one.
  for (const Case& c :
       {Case{2, nullptr, false}, {0, "100+", false}, {7, "7", true}, {10, "10", false}}) {
    // The row is built by hand with the child names that the refresh looks for.
    auto row = make<Node>();
    row->add(make<Image>())->setName("Image_rank_bg");
    row->add(make<Image>())->setName("Image_rank_index_bg");
    row->add(make<Node>())->setName("Node_head");
    Text* index = row->add(make<Text>());
    index->setName("text_rank_index");
    Text* name = row->add(make<Text>());
    name->setName("text_rank_name");
    VornDRefreshRankItem(*row, Table{{"rank", c.rank}, {"abbr", "KOR"}, {"nickName", "Ola"}});
    EXPECT_EQ(index->isVisible(), c.text != nullptr) << c.rank;
    if (c.text) EXPECT_EQ(index->text(), c.text);
    EXPECT_EQ(row->child("Image_rank_index_bg")->isVisible(), c.hasBadge) << c.rank;
    EXPECT_EQ(name->text(), "(KOR)Ola");
  }
}

TEST_F(PlayerHeadsTest, NodesBecomeCellsOfLists) {
  auto holder = make<Node>();
  Node* child = holder->add(make<Node>());
  // The child moves by half of 100 by 50. The second call must leave it there and not add the
  // shift again.
  VornDConvertToLayoutNode(holder.get(), {0.5, 0.5}, Size{100, 50});
  EXPECT_EQ(child->position(), (Point{50, 25}));
  VornDConvertToLayoutNode(holder.get(), {0.5, 0.5}, Size{100, 50});
  EXPECT_EQ(child->position(), (Point{50, 25}));
  EXPECT_EQ(holder->anchor(), (Point{0, 0}));

  auto box = make<Node>();
  box->setSize(100, 40);
  box->setAnchor(0.5, 0.5);
  // The point asked for is where the corner at anchor 0 shall be. The box's own anchor is its
  // middle, so half its size is added: 10 + 50 = 60 and 10 + 20 = 30.
  VornDSetPosForAnchor(*box, {0, 0}, Point{10, 10});
  EXPECT_EQ(box->position(), (Point{60, 30}));
}

TEST_F(PlayerHeadsTest, ItemsAlignOnAGrid) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    // Arabic runs from right to left, so the columns go to negative x.
    double way = std::string_view(language) == "ar" ? -1 : 1;
    auto holder = make<Node>();
    for (int i = 0; i < 5; ++i) holder->add(make<Node>())->setSize(40, 40);
    // Five items in three columns need two rows. The cells are 80 wide and high, giving 240 by
    // 160, and the first row lies on top at y = 80.
    Size grid = VornDReAlignItems(*holder, {.anchorY = 0.5, .colCount = 3});
    EXPECT_EQ(grid, (Size{240, 160}));
    const Point places[] = {{0, 80}, {80, 80}, {160, 80}, {0, 0}, {80, 0}};
    for (std::size_t i = 0; i < 5; ++i)
      EXPECT_EQ(holder->children()[i]->position(), (Point{way * places[i].x, places[i].y})) << i;
    // The last column starts at 160 and an item is 40 wide, so the children end at 200, short of
    // the grid's 240.
    if (way > 0) EXPECT_EQ(VornDCalcChildrenRange(*holder).right, 200);
  }
}
