// A card with a joke, which the player can like or dislike.
#include "app/common/device/phoneServices.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/chat/propCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/usedItemScreen.h"
#include "engine/scene/action.h"
#include "engine/widgets/button.h"

namespace {

constexpr int kCard = 802601;
constexpr Color kGood{0, 255, 0}, kBad{255, 0, 0};

// The effect's result holds the joke under "joke"; that table reaches initData() as data[0].
const FeatureEntry<UsedItemScreen> joke({gItemEffectDef::JOKE, [](const Table& gained) {
                                           openPanel("halloweenView", {gained["joke"]});
                                         }});

}  // namespace

class halloweenView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    vote_->setVisible(false);
    vote_->setText("+1");
    bindClick(node().at("Button_copy"), [this] { copy(); });
    bindClick(*good_, [this] { vote(true); });
    bindClick(*bad_, [this] { vote(false); });
    pumpkinEffect();
    // Both loops take 3 seconds in halves of 1.5, so the silk stretches while the spider moves
    // down 32 and shrinks while it comes back. Changing one duration would let them drift apart.
    node()
        .at("Sprite_silk")
        .run(repeatForever(sequence({scaleTo(1.5, 1, 4.5), scaleTo(1.5, 1, 3.5)})));
    node()
        .at("Sprite_spider")
        .run(repeatForever(sequence({moveBy(1.5, {0, -32}), moveBy(1.5, {0, 32})})));
  }

  // `data`: {jokeID, likeNum, unlikeNum}.
  void initData(const Args& data) override {
    jokeData_ = data[0].table();
    setChildText(node(), "Text_des", itemDesRead::getJokeDes(jokeData_["jokeID"]));
    showCounts(0, 0);
  }

  // The single `true` asks for the butterflies without names or pranks.
  void onEnterPanel() override { openPanel("halloweenActionView", {true}); }

 private:
  void pumpkinEffect() {
    for (const char* pumpkin : {"Sprite_pumpkinL", "Sprite_pumpkinR"})
      VornDFadeINOUT(&node().at(pumpkin).at("et_nangua_light"),
                     {.fadeIn = 2, .fadeOut = 2, .delay = 0, .beginOpacity = 0.5, .endOpacity = 1});
  }

  // Adds the player's own vote to the numbers that the card was opened with, without changing
  // jokeData_. With 214 likes and 18 dislikes, a like shows 215 and 18.
  void showCounts(int likes, int dislikes) {
    setChildText(node(), "Text_bad",
                 i18n("common_text_2227", {{"count", jokeData_["unlikeNum"].num() + dislikes}}));
    setChildText(node(), "Text_good",
                 i18n("common_text_2228", {{"count", jokeData_["likeNum"].num() + likes}}));
  }

  void copy() {
    // The text is read from the label, so what is copied is what the card shows.
    VornDCopyText(node().at<Text>("Text_des").text());
    VornDShowMsgTip(i18n("common_text_1062"), itemDesRead::getIcon(kCard, true),
                    &node().at("Button_copy"));
  }

  void vote(bool isGood) {
    isGood ? module<propCtrl>().likeJoke(jokeData_["jokeID"])
           : module<propCtrl>().unlikeJoke(jokeData_["jokeID"]);
    // The new count shows at once, without waiting for an answer to the request. The bools turn
    // into 1 and 0, so just one side goes up.
    showCounts(isGood, !isGood);
    const Button& pressed = isGood ? *good_ : *bad_;
    // Both buttons go off, so an opened card takes one vote.
    good_->setEnabled(false);
    bad_->setEnabled(false);
    vote_->setTextColor(isGood ? kGood : kBad);
    vote_->setVisible(true);
    // Starts 45 above the pressed button, rises by 15 in 0.8 seconds and then fades. The label
    // isn't reset afterwards, which is enough because no second vote can follow.
    vote_->setPosition(pressed.x(), pressed.y() + 45);
    vote_->run(sequence({moveBy(0.8, {0, 15}), fadeOut(0.5)}));
  }

  Table jokeData_;
  Child<Text> vote_{this, "Text_num"};
  Child<Button> good_{this, "Button_good"}, bad_{this, "Button_bad"};
};

VIEW_CLASS(halloweenView);
VIEW_SAMPLE(halloweenView, [] {
  return Args{Table{{"jokeID", 1}, {"likeNum", 214}, {"unlikeNum", 18}}};
});
