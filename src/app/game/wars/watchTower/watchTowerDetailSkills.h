// Two similar blocks: the technologies and the talents of a march's sender. The origin of a block
// is at its top.
#pragma once

#include <string>

#include "engine/scene/view.h"

class watchTowerDetailSkills : public View {
 public:
  void initData(const Table& entries);  // [[id, level]]
  // Shows which tower level is needed to see the entries.
  void unlock();
  double returnHeigh() const { return node().at("Image_bgMiddle").height(); }

 protected:
  virtual std::string nameOf(const Value& id) const = 0;
  virtual const char* emptyText() const = 0;  // text key
  virtual int neededLevel() const = 0;

 private:
  void addEntry(int number, const Value& entry);
};

class watchTowerDetailScience : public watchTowerDetailSkills {
 protected:
  std::string nameOf(const Value& id) const override;
  const char* emptyText() const override { return "common_text_1458"; }
  int neededLevel() const override;
};

class watchTowerDetailTalent : public watchTowerDetailSkills {
 protected:
  std::string nameOf(const Value& id) const override;
  const char* emptyText() const override { return "common_text_1459"; }
  int neededLevel() const override;
};
