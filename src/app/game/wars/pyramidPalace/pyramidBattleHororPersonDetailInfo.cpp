// A star player of a past season, whom others can cheer for and who can leave a message.
#include <optional>

#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/game/wars/pyramidPalace/starCheers.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/player/ownUid.h"

namespace {

constexpr double kGap = 5, kPlusY = 25;

}  // namespace

class pyramidBattleHororPersonDetailInfo : public touchBaseView {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, i18n("Hall_of_Fame_text_21"));
    // The members are read at the tap, so the handler can be bound before `initData` has filled
    // them.
    bindClick(*cheer_, [this] { cheerStar(spot_, seasonNo_, star_); });
    // Built here and not with the other members, because it looks up the screen's nodes.
    // `showProfile` relies on it, so `initData` must come after `ctor`.
    profile_.emplace(*this, "Hall_of_Fame_text_24", [this](const std::string& text) {
      module<pyramidNewPostSeasonWarCtrl>().reqModifyPersonProfile(seasonNo_, text);
    });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_MODIFY_PERSON_PROFILE",
                    [this](const Table& m) {
                      // The tip is shown for each reply, but the text is taken over only if this
                      // screen shows the player's own record of that season.
                      VornDShowMsgTip(i18n("Hall_of_Fame_tips_01"));
                      if (star_.uid() != ownUid() || m["clientData"].integer() != seasonNo_) return;
                      // Writes into the record shared with the list, so the text is still there
                      // when the screen is opened from it again. `showProfile` then swaps the
                      // input for the label.
                      star_.table.set("profile", m["profile"]);
                      showProfile();
                    });
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER_STAR_PLAYER",
                    [this](const Table& m) {
                      // Message numbers are doubles, so the uid is converted for the comparison.
                      // This is exact up to 2^53.
                      if (m["data"]["uid"].num() == double(star_.uid()) &&
                          m["clientData"].integer() == seasonNo_)
                        showPlusOne(*count_, *count_, {count_->width() / 2, kPlusY});
                      // Doesn't count the cheer itself: the list screen has already put the new
                      // number into the shared record, and this reads it. The same holds for
                      // `spot_`, from which the button's state is worked out.
                      showStar();
                      showCheerState();
                    });
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_PERSON_HOROR_LIST_GOTTON",
                    [this](const Table& m) {
                      if (m["clientData"].integer() != seasonNo_) return;
                      // The list now holds new records, so this screen looks up its star by uid
                      // and moves over to the new one. Otherwise later cheers would change a
                      // record that it no longer shows. If the star isn't in the list, nothing
                      // changes.
                      for (const Value& star : m["data"].table().values())
                        if (star["uid"].num() == double(star_.uid()))
                          initData({star, seasonNo_, m["spot"]});
                    });
  }

  // `data`: the star's record, the season's number and the player's own cheers. Both tables are
  // shared with the caller.
  void initData(const Args& data) override {
    // The star and the season are set before anything is drawn, since the profile and the cheer
    // state depend on them.
    star_ = data[0];
    seasonNo_ = data[1].integer();
    showStar();
    showProfile();
    initSpotData(data[2].table());
  }

  // Replaces the player's own cheers and redraws only the button, which is all that depends on
  // them.
  void initSpotData(const Table& spot) {
    spot_ = spot;
    showCheerState();
  }

 private:
  // Safe to repeat, as it only sets texts from `star_`. Each row is centred after its texts are
  // set, because their widths decide its place.
  void showStar() {
    showPlayer(node(), star_);
    setChildText(node(), "Text_Cheer_Has_Gain_Tip", i18n("common_text_2699"));
    count_->setMarkup(true);
    count_->setText(std::to_string(star_.cheerNum()));
    VornDToCenter(&node().at("Node_Count_Title"), kGap, VornDFIsRA());
    Text& power = node().at<Text>("Text_player_Combat");
    power.setMarkup(true);
    // The power stands out in white, and the words around it take the default colour.
    power.setText(i18n_html("common_text_128", {{"power", thousandsText(star_.combat())}},
                            {{"power", inColor("#ffffff")}, {"__default", inColor("#ffeebb")}}));
    setChildText(node(), "Text_Title_Profile", i18n("Hall_of_Fame_btn_07"));
    Text& cheer = node().at<Text>("Text_Cheer_Him");
    cheer.setText(i18n("Hall_of_Fame_btn_08"));
    setChildText(node(), "Text_Cheer_Tip", i18n("Hall_of_Fame_text_20"));
    VornDToCenter(&node().at("Node_Cheer_Him"), kGap, VornDFIsRA(), true);
  }

  // Once the player has cheered, the button is dimmed but still responds with a tip.
  void showCheerState() {
    // Depends on all three members, so it has to run again whenever one of them changes.
    const bool isDone = hasCheered(spot_, seasonNo_, star_);
    VornDSetGray(cheer_.get(), isDone, true);
    cheer_->setBright(!isDone);
  }

  // A record without a profile gives nothing here, which opens the input if the star is the player
  // and shows the default words otherwise.
  void showProfile() { profile_->show(star_.table["profile"], star_.uid() == ownUid()); }

  PalacePlayer star_;
  Table spot_;
  int seasonNo_ = 0;
  std::optional<palaceProfile> profile_;
  Child<Text> count_{this, "Text_Cheer_Count"};
  Child<Button> cheer_{this, "Button_Cheer_Him"};
};

VIEW_CLASS(pyramidBattleHororPersonDetailInfo);

namespace {

// `profile` may be nothing, which stands for a star who hasn't written yet.
Args sampleStar(long long uid, const Value& profile) {
  Table star{{"uid", uid},
             {"nickName", "Walker of the Dunes"},
             {"imageId", 4},
             {"cheerNum", 794},
             {"combat", 41250300}};
  star.set("profile", profile);
  return {star, 3, Table()};
}

}  // namespace

VIEW_SAMPLE(pyramidBattleHororPersonDetailInfo, [] {
  return sampleStar(1203244, "We came to look at the pyramid and stayed for the fight.");
});
// The player's own record without a text, so the input and its button are shown instead of the
// label.
VIEW_PHASE(pyramidBattleHororPersonDetailInfo, own, [] { return sampleStar(ownUid(), {}); });
