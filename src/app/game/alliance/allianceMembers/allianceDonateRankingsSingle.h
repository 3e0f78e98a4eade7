// A member in the ranking of donations.
#pragma once

#include <optional>
#include <string>

#include "app/state/others/allianceRecords.h"
#include "engine/scene/view.h"

// The names of the member's fields that hold the points and the honour in a ranking (gARankType).
struct DonationFields {
  const char* points;
  const char* honor;
};
DonationFields donationFields(int rankType);
std::string memberBadge(const Member& member);

class allianceDonateRankingsSingle : public View {
 public:
  void initData(const Member& member, int place, int rankType);
  // Sets the function that shows a member's menu {name, data, other} in the second edition, where
  // the menu is part of the list.
  void setTouchOpenHandler(Fn<void(const Table& menu)> handler) { openHandler_ = handler; }

 protected:
  void ctor(const Args&) override;

 private:
  void showPlace(int place, bool isOwn);
  void btnClickCallBack();

  Member curMember_;
  std::optional<Color> plainColor_;  // the colour of the texts, except in the first three places
  Fn<void(const Table& menu)> openHandler_;
};
