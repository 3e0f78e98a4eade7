// The members of the player's alliance by their points in the conquest war, page by page.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/wars/kingdomWar/kingdomBattleRanking.h"
#include "app/game/wars/kingdomWar/warPlayers.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

// Pages collect in players_. request() asks for the page at next_, addPage() appends the answer
// and moves next_ on, and createRow() draws a player.
class kingdomBattleAllianceRankView : public kingdomBattleRanking {
 public:
  void ctor(const Args&) override {
    initRanking(i18n("common_text_1231"));
    scroll_->onScroll([this](ScrollEvent event) {
      // hasMore_ is false until the first page has arrived, so pulling at the bottom can't ask for
      // a second page too early.
      if (event == ScrollEvent::BounceBottom && hasMore_) request();
    });
    request();
  }

  void onMessageListener() override {
    listenForProfiles();
    VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_ALLIANCE_RANKDATA",
                    [this](const Table& message) { addPage(message); });
  }

 private:
  void request() {
    VornDCreatrNewLoading(this);
    // The index is copied, so every call of this function asks for the same page, even if next_
    // has moved on since.
    keepAsking(*this,
               [next = next_] { return module<conquestWarCtrl>().reqGetRankInAlliance(next); });
  }

  // Appends a page, whose ranks follow those of the previous page. A page that has already arrived
  // is ignored.
  void addPage(const Table& message) {
    VornDCloseLoading(this);
    // The own rank is handed over before rows are drawn, because createRow compares each rank with
    // myRank.
    setMyRank(message["myInfo"]["rank"].num(), message["myInfo"]["score"].num());
    const int next = message["idx"].integer(next_);
    // The index in an answer is where the following page starts. With next_ at 1, an answer with
    // 21 is appended and next_ becomes 21; if it comes again, 21 > 21 fails and no player is
    // doubled.
    if (next > next_) {
      for (const Value& player : message["rankList"].table().values()) {
        // The rank is taken before the push: with 20 players present, the next one gets 21.
        player.table().set("rank", players_.size() + 1);
        players_.push(player);
      }
      // Changes only with an appended page, so a repeated answer can't switch paging on or off.
      hasMore_ = message["wget"].isTrue();
    }
    next_ = std::max(next_, next);
    showPlayers(players_);
  }

  Ref<Node> createRow(const Table& player) override {
    Ref<Node> row = makeRow(player, module<lordInfoCtrl>().getMapSourceKid());
    for (const char* other : {"Text_lordForce", "Text_lordState"}) row->at(other).setVisible(false);
    // For a member who has quit, the word takes the place of the rank, so the picture has to give
    // way to the text.
    if (player["isQuit"].isTrue()) {
      row->at("Image_lordNum").setVisible(false);
      row->at("Text_lordNum").setVisible(true);
      setChildText(*row, "Text_lordNum", "Quit");
    }
    Text& name = row->at<Text>("Text_lordName");
    name.setText(warName(player));
    name.setY(row->at("Text_lordInt").y());  // there is no second line below the name
    const int rank = player["rank"].integer();
    // The own row is tested first and therefore keeps its own ground even when its rank is among
    // the top ones.
    rank == myRank ? showGround(*row, gzym() ? "zym_common_icon_phb_mczzd.png"
                                             : "blazingbattlefield_bg_wo.png")
                   : showOther(*row, rank);
    return row;
  }

  static void showGround(Node& row, const std::string& frame, bool isDark = true) {
    constexpr Color kDark{52, 30, 14}, kWhite{255, 255, 255};
    row.at("Image_sheer").showFrame(frame);
    // Without gzym() only the ground changes and the texts keep their colours.
    if (!gzym()) return;
    for (const char* text : {"Text_lordName", "Text_lordInt"})
      row.at<Text>(text).setTextColor(isDark ? kDark : kWhite);
  }

  static void showOther(Node& row, int rank) {
    if (!gzym()) return;
    // The frames of the top ranks are named by number, so rank 1 takes
    // "zym_common_icon_phb_mc1d.png", with white text. Lower ranks share one ground with dark
    // text.
    if (rank <= RANK_TOP_SPECIAL)
      showGround(row, "zym_common_icon_phb_mc" + std::to_string(rank) + "d.png", false);
    else
      showGround(row, "blazingbattlefield_bg_yichuzhan.png");
  }

  Table players_;
  int next_ = 1;  // the index at which the next page starts
  bool hasMore_ = false;
};

VIEW_CLASS(kingdomBattleAllianceRankView);
VIEW_SAMPLE(kingdomBattleAllianceRankView, [] { return Args{}; });
