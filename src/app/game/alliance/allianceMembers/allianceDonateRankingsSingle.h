// A member in the ranking of donations.
#pragma once

#include <optional>
#include <string>

#include "app/state/others/allianceRecords.h"
#include "engine/scene/view.h"

// The fields of a member by which a gARankType ranks.
struct DonationFields {
  const char* points;
  const char* honor;
};
DonationFields donationFields(int rankType);
std::string memberBadge(const Member& member);

class allianceDonateRankingsSingle : public View {
 public:
  void initData(const Member& member, int place, int rankType);
  // The second edition shows the menu of a member in the list itself: {name, data, other}.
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
