// A group of the playoffs: eight alliances, the lines along which the winners advance, and the
// winner of the group.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "app/game/wars/pyramidPlayoffs/playoffsActions.h"

// A line that grows to its length in the layout.
class PyramidPlayoffsLine : public View {
 public:
  void ctor(const Args&) override;
  void reset();
  void setHandle(Fn<void()> handler) { ended_ = std::move(handler); }
  void run();

 private:
  double length_ = 0;
  TimerId timer_ = 0;
  Fn<void()> ended_;
};

class pyramidPlayoffsGroupNode : public View {
 public:
  void ctor(const Args&) override;
  // Sets the pairs of the group's first round, and the group's letter.
  void fillBlockInfo(const Table& info, const std::string& groupKey);
  // Shows the current results.
  void updateView();
  void reset();  // hides the lines

 private:
  static constexpr int kSides = 8, kLines = 29, kRounds = 3;
  struct Side {
    long long aid = 0;  // 0: nobody
    Value kid;
  };
  using Chain = std::vector<int>;  // lines that are lit one after the other

  void initSingleData(Node& block, const Side& side);
  void showKing(const Side& side);
  static void light(const Node& block, const Side& side);
  static void changeBlock(Node& block, int fid, bool isGray);
  void begin2Run();
  void runRound(int round);
  void runChain(const Chain& chain, std::size_t from, const Fn<void()>& ended);
  PyramidPlayoffsLine& line(int number) { return *lineOcx[std::size_t(number - 1)]; }

  std::string groupKey = "A";
  std::array<Side, kSides> sides_;
  bool isInit = false;
  double kingNameX_ = 0;
  std::array<Handle<PyramidPlayoffsLine>, kLines> lineOcx;
  std::array<std::vector<Chain>, kRounds> oldActArray;  // the chains that were lit last
  Handle<playoffsActions> actions_;
};
