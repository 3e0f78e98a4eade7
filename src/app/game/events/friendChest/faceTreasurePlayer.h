// A place in the row of friends: a friend who plays the game, or the way to invite one.
#pragma once

#include <string>

#include "engine/scene/view.h"

class faceTreasurePlayer : public View {
 public:
  // {fID, fName, fHead, fUserID}; an empty one invites.
  void initData(const Table& info);
  // What the player's link to the network is like, a FriendLink.
  void setState(Fn<int()> getState) { getState_ = std::move(getState); }
  // The mark of a friend who hasn't been helped yet.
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

// How a friend's picture is kept: under his id, when that is fit for a file's name.
void showFriendsHead(const Table& info, const char* prefix, Node& target);
