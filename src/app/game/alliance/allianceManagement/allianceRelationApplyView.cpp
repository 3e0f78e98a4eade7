// Where officers choose the relation with another alliance. Opened without an alliance, the panel
// explains the colours of the relations.
#include <array>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/others/realmWorld.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/checkBox.h"

namespace {

using namespace gAllianceRelationType;

// Runs one panel in two modes. With an alliance, initData() offers the three relations as choices;
// without one, it shows a legend of five rows. An empty alliance_ marks the legend, so it must be
// tested before aid() or relation() is called. current_ is the relation when last shown and
// selected_ the player's choice; apply() compares them, checks rank and limits, and sends one of
// three requests. A successful answer closes the panel, while a change message redraws it only if
// this relation differs from current_.
constexpr int kRows = 5;
constexpr double kSwatchWidth = 502, kChoiceHeight = 164, kLegendHeight = 274;

// showRow() takes newSwatch if gzym() is true and colour otherwise, so each relation needs both.
struct Relation {
  const char* name;
  Color colour;
  const char* newSwatch;
};
// One for the player's own alliance, one for each of the three relations, and one for alliances
// without a relation.
constexpr std::array<Relation, kRows> kRelations{{
    {"common_text_3079", {0, 150, 250}, "zym_lianmeng_lmld_l.png"},
    {"common_text_3076", {0, 255, 255}, "zym_lianmeng_lmld_lv.png"},
    {"common_text_3077", {255, 200, 100}, "zym_lianmeng_lmld_h.png"},
    {"common_text_3078", {200, 0, 0}, "zym_lianmeng_lmld_hong.png"},
    {"common_text_3104", {190, 190, 190}, "zym_lianmeng_lmld_b.png"},
}};
// Indexed by the relation type minus 1, so the order must follow the types. There is no
// description for 0.
constexpr const char* kDescriptions[] = {"common_text_3083", "common_text_3084",
                                         "common_text_3085"};

void tell(const char* text) { VornDShowMsgTip(i18n(text)); }

class allianceRelationApplyView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    for (int type = ALLY; type <= ENEMY; ++type) {
      CheckBox& box = boxOf(type);
      box.setTag(type);
      box.onSelect([this, type](bool isSelected) {
        // A box that reports being switched off must not choose its type.
        if (!isSelected) return;
        VornDPlaySound();
        select(type);
      });
      bindClick(row(type).at("Text_relation"), [this, type] { select(type); });
    }
    bindClick(*apply_, [this] { apply(); });
  }

  void onMessageListener() override {
    // The relation may change while the screen is open, for example if the other alliance accepts
    // an offer.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", [this](const Table&) {
      // The legend has no alliance, so that test must come before relation(). If the message is
      // about some other alliance, nothing is redrawn, because showApply() would throw away the
      // choice the player is making.
      if (alliance_ && relation() != current_) showApply();
    });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_RELATION_ENEMY_CLOSE",
                    [this](const Table&) { closePanel(); });
  }

  // {the alliance, or nothing}
  void initData(const Args& args) override {
    // Cleared first, so that a call without an alliance leaves none behind from an earlier one.
    alliance_.reset();
    if (!args[0].isTable()) return showHelp();
    alliance_ = Alliance(args[0].table());
    showApply();
  }

 private:
  long long aid() const { return as<long long>(alliance_->getProperty("aid")); }
  int relation() const {
    // An alliance without a relation becomes 0, the value that current_ and selected_ use for
    // none.
    return module<allianceRelationCtrl>().getRelationTypeWith(aid()).value_or(0);
  }
  Node& row(int index) { return node().at("Image_relation_" + std::to_string(index)); }
  CheckBox& boxOf(int type) { return row(type).at<CheckBox>("CheckBox_choice"); }

  void showRow(int index, const Relation& relation, bool hasBox) {
    setChildText(row(index), "Text_relation", i18n(relation.name));
    // The names are bound to select() in both modes, so the legend has to switch their touch off.
    row(index).at("Text_relation").setTouchEnabled(hasBox);
    Node& swatch = row(index).at("Image_color");
    if (gzym()) {
      swatch.showFrame(relation.newSwatch);
    } else {
      swatch.setColor(relation.colour);
    }
    row(index).at("CheckBox_choice").setVisible(hasBox);
  }

  void showApply() {
    current_ = relation();
    showTitle(*this, i18n("common_text_3103"));
    for (int type = ALLY; type <= ENEMY; ++type) showRow(type, kRelations[type], true);
    row(4).setVisible(false);
    row(5).setVisible(false);
    node().at("Image_1").setSize(kSwatchWidth, kChoiceHeight);
    const std::string name =
        "(" + alliance_->getProperty("abbr").text() + ")" + alliance_->getProperty("name").text();
    // A current_ of 0 must not index kRelations, whose entry 0 is the player's own alliance. The
    // text for no relation is therefore named directly.
    setChildText(
        node(), "Text_des",
        i18n("common_text_3082",
             {{"alliance", name},
              {"relation", i18n(current_ ? kRelations[current_].name : "common_text_3104")}}));
    // select() leaves the notice alone for type 0, so without this line the description of an
    // earlier choice would stay.
    notice_->setText("");
    select(current_);
  }

  void showHelp() {
    showTitle(*this, i18n("common_text_3102"));
    // The legend begins with the player's own alliance, so its rows are shifted by one: the ally
    // entry, kRelations[1], is in row 2 here but in row 1 in showApply().
    for (int i = 1; i <= kRows; ++i) showRow(i, kRelations[i - 1], false);
    node().at("Image_1").setSize(kSwatchWidth, kLegendHeight);
    setChildText(node(), "Text_des", i18n("common_text_3080"));
    notice_->setVisible(false);
    apply_->setTitle(i18n("common_text_204"));
  }

  void select(int type) {
    selected_ = type;
    for (int other = ALLY; other <= ENEMY; ++other) {
      boxOf(other).setSelected(other == type);
      // The chosen box takes no touches, so a second tap can't switch it off while selected_ still
      // holds its type.
      boxOf(other).setTouchEnabled(other != type);
    }
    if (type) notice_->setText(i18n(kDescriptions[type - 1]));
    apply_->setTitle(i18n(type == ALLY ? "common_text_075" : "common_text_204"));
  }

  void apply() {
    // In the legend the button only closes the panel, and the return keeps the code below from
    // using an alliance that isn't there.
    if (!alliance_) return closePanel();
    if (!selected_) return;
    if (selected_ == current_) return tell("common_text_3105");
    if (!allianceDesRead::checkRank(gAllianceRank::R4, true)) return;
    allianceRelationCtrl& relations = module<allianceRelationCtrl>();
    const AllianceRelations now = relations.getAR();
    // An offer to ally is held to the number of allies, the number of offers sent, and one offer
    // per alliance. The other two relations are held to the number of changes instead. Reaching a
    // maximum already refuses, as the tests use >=.
    if (selected_ == ALLY) {
      if (now.getRelationNum(ALLY) >= ALLIANCE_RELATION_ALLY_MAX) return tell("common_text_3086");
      if (now.getSendInviteNum() >= ALLIANCE_RELATION_ALLY_INVITE_SEND_MAX)
        return tell("common_text_3089");
      if (now.getSendInvite(aid())) return tell("common_text_3113");
    } else if (now.getAlterCount() >= ALLIANCE_RELATION_TOTAL_ALTER_DAY_MAX) {
      return tell("common_text_3091");
    }
    // Shown only after the last check, because onAnswer() is what takes it down. A return between
    // here and the request would leave it on the panel.
    VornDShowLoading(&node());
    const Request order = selected_ == ALLY       ? relations.reqInviteAllyAlliance(aid())
                          : selected_ == FRIENDLY ? relations.reqAddFriendlyAlliance(aid())
                                                  : relations.reqAddEnemyAlliance(aid());
    order.then(own([this](const Answer& answer) { onAnswer(answer); }));
  }

  // Closes the screen once the player's own choice is in effect. Other changes of the relation
  // don't close it, so that the player can still choose.
  void onAnswer(const Answer& answer) {
    VornDCloseLoading(&node());
    // After a failure the panel stays open with the choice kept, so the player can try again.
    if (!answer.isDone()) return;
    const int type = answer.data["curType"].integer();
    // A friendly or enemy relation is announced with the alliance's name. For an ally or for 0,
    // the panel closes without a tip.
    if (type && type != ALLY) {
      const std::string name = i18n("common_text_186", {{"abbr", alliance_->getProperty("abbr")},
                                                        {"name", alliance_->getProperty("name")}});
      const char* relation = type == FRIENDLY ? "common_text_3077" : "common_text_3078";
      VornDShowMsgTip(i18n("common_text_3082", {{"alliance", name}, {"relation", i18n(relation)}}),
                      {}, nullptr, {}, true);
    }
    closePanel();
  }

  std::optional<Alliance> alliance_;
  int current_ = 0, selected_ = 0;  // 0 means no relation
  Child<Text> notice_{this, "Text_notice"};
  Child<Button> apply_{this, "Button_apply"};
};
VIEW_CLASS(allianceRelationApplyView);
VIEW_SAMPLE(allianceRelationApplyView, [] {
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R4);
  const Table known = module<allianceRelationCtrl>().getAR().data().relationMap();
  // Without a known relation there is no alliance to show, so the sample falls back to the legend.
  if (known.isEmpty()) return Args{};
  return Args{*module<allianceMgr>().getAlliance((*known.begin()).key)};
});
VIEW_PHASE(allianceRelationApplyView, legend, [] { return Args{}; });

}  // namespace
