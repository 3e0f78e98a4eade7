// Finds ranked alliances by their names.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/strings/ascii.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidRanking.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/widgets/textField.h"

namespace {

constexpr int kFirstRows = 50;

}  // namespace

// Shows the first places until the player searches, then the matches. Both replies end in
// showRows, so each one replaces the rows of the other.
class pyramidBattleSearch : public pyramidRanking {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    initForm({"common_text_166", "Top_Size_ScrollView_search", "PyramidBattleSearch", false,
              "common_text_971", "name"});
    field_->setPlaceholder(i18n("common_text_3419", {{"num", PYRAMIDBATTLE_MAX_SHOW}}));
    Button& search = node().at<Button>("Button_search");
    search.setTitle(i18n("common_text_166"));
    bindClick(search, [this] { btnSearchClick(); });
    defaultReq4Info();
  }

  void onMessageListener() override {
    pyramidRanking::onMessageListener();
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_RANKINFOBACK",
                    [this](const Table& m) { initData(m, false); });
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOBACK",
                    [this](const Table& m) { initData(m, true); });
  }

 private:
  // The function reads hasSearched_ when it runs, not when it is handed over. Once a search has
  // been made it returns an empty Request instead of asking for places 1 to 50.
  void defaultReq4Info() {
    VornDCreatrNewLoading(this);
    keepAsking(*this, [this] {
      if (hasSearched_) return Request();
      return module<pyramidWarCtrl>().regularSeasonGetRankReq(
          gRegularSeasonRankReqType::RANGE, {{"startrank", 1}, {"endrank", kFirstRows}},
          Table{{"pyramidBattleSearch", true}});
    });
  }

  // The flag is set before the search is sent, so a later run of the function in defaultReq4Info
  // no longer asks for the first places.
  void req4Info(const std::string& name) {
    hasSearched_ = true;
    VornDCreatrNewLoading(this);
    module<pyramidWarCtrl>().regularSeasonGetRankReq(gRegularSeasonRankReqType::SEARCH,
                                                     {{"keyname", name}});
  }

  using pyramidRanking::initData;
  void initData(const Table& message, bool isSearch) {
    VornDCloseLoading(this);
    const Table rows = message["info"]["rankData"].table();
    // Only a search reports that nothing was found. The empty rows still go to showRows.
    if (isSearch && rows.isEmpty()) VornDShowMsgTip(i18n("common_text_1061"));
    showRows(rows);
  }

  void btnSearchClick() {
    const std::string name(ascii::trimmed(field_->text()));
    // size() counts bytes and not letters, and the spaces around the name are already gone. A name
    // that is too short stays in the field for correction, while a sent one is cleared.
    if (int(name.size()) < SEARCH_MIN_LEN) return void(VornDShowMsgTip(i18n("common_text_962")));
    req4Info(name);
    field_->setText("");
  }

  bool hasSearched_ = false;  // if so, the first places are no longer requested
  Child<TextField> field_{this, "TextField_search"};
};

VIEW_CLASS(pyramidBattleSearch);
VIEW_SAMPLE(pyramidBattleSearch, [] { return Args{}; });
