// The store: every pack that the player can buy for money, with its price.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/ids.h"

class rechargeGiftViewV4 : public basePanel {
 public:
  void ctor(const Args& params) override;  // {entrance}, a gRechargeEntranceEnumV3
  void onMessageListener() override;

  // Each of these scrolls the first matching pack to the top of the list.
  void switchToPageByGiftIDList(const Table& ids, bool dontShowGiftFocusEffect);
  void switchToPageByCategory(const std::string& category);
  void switchToGiftOrDailySpecialPage();
  void switchShouTui(PackId giftId);
  void switchToDefaultPage();

 private:
  void refresh();
  bool goTo(const Fn<bool(PackId rid)>& fits);

  Ref<eventTable> packs_ = make<eventTable>();
  Handle<commonLayout> list_;
  Value entrance_;
  Value focused_;         // the pack that the player was sent to
  bool isMarked_ = true;  // whether `focused_` stands out from the others
};
