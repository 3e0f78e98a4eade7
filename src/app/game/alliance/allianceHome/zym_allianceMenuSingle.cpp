// The second edition: a tile that darkens under the finger and opens its feature itself.
#include "app/common/nodes/clicks.h"
#include "app/game/alliance/allianceHome/allianceMenuSingle.h"

namespace {

class zym_allianceMenuSingle : public allianceMenuSingle {
 public:
  void ctor(const Args& params) override {
    allianceMenuSingle::ctor(params);
    hasAsked_ = true;  // the home itself requests the number of donations left
  }

 protected:
  AllianceMenuEntry entryOf(const Value& data) override {
    if (!data.isTable()) return allianceMenuSingle::entryOf(data);
    return {data["menuType"].integer(), data["titleName"].view(), data["img"].view(),
            data["name"].view()};
  }

  void bindTouch() override {
    bindCellTap(node().at("Button_go"), [this] { openAllianceMenu(menuType_); },
                {.darkened = picture_.get()});
  }

  // Only the countdown: the first edition also checks the depot's level, and requests new
  // treasures.
  std::string storeHouseTip() override { return treasureRefreshText(); }
};
VIEW_OVERLAY(allianceMenuSingle);

}  // namespace
