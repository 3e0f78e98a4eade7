// Lists other players to choose from, in two columns: the members of an alliance, or the players
// that a search by name finds.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/constdef/ids.h"
#include "engine/widgets/textField.h"

class playerSearchView : public basePanel {
 public:
  void onMessageListener() override;

 protected:
  void ctor(const Args& head) override;  // `head` is the room above the first row
  virtual Ref<Node> makeRow() = 0;
  virtual void fillRow(Node& row, const Value& player) = 0;
  // Players that are listed before the results of a new search.
  virtual std::vector<Value> firstOfAll() const { return {}; }

  void askMembers(AllianceId aid);
  void searchFor(const std::string& name);
  // Returns a property of a search result or of a member.
  static Value get(const Value& player, Key name);
  static Value ownAid();
  AllianceId listedAid() const { return aid_; }  // nothing while search results are listed

  Child<ScrollView> list_{this, "Top_Size_ScrollView_list"};
  Child<Text> empty_{this, "Center_Text_none"};
  Child<TextField> field_{this, "TextField_search"};

 private:
  void ask(int from);
  void found(const Table& data);
  void showMembers();
  void showPlayers();

  Handle<pagedList> rows_;
  std::vector<Value> players_;
  std::string key_;
  int from_ = 0;               // first player of the requested page; 0 for none
  Value nextIndex_;            // the index of the next page
  Value aid_;                  // the alliance whose members are listed
  bool fromLoadText_ = false;  // waiting for the next page
};
