// A place in the row of friends: a friend who plays the game, or a button to invite one.
#pragma once

#include <string>

#include "engine/scene/view.h"

class faceTreasurePlayer : public View {
 public:
  // `info`: {fID, fName, fHead, fUserID}; empty for a place that invites a friend.
  void initData(const Table& info);
  // Sets a function that returns the player's link to the social network, a FriendLink.
  void setState(Fn<int()> getState) { getState_ = std::move(getState); }
  // Marks a friend whom the player hasn't helped yet.
  void setWarning(bool isShown);
  std::string returnFID() const { return selfInfo_["fUserID"].text(); }
  bool isEmpty() const { return selfInfo_.isEmpty(); }

 protected:
  void ctor(const Args& params) override;

 private:
  void invite() const;
  void help();

  Table selfInfo_;
  Fn<int()> getState_;
  bool isHelped_ = false, isHeadLoaded_ = false;
};

// Shows a friend's picture, which is stored under the friend's id. Shows nothing if the id isn't
// fit for a file name.
void showFriendsHead(const Table& info, const char* prefix, Node& target);
