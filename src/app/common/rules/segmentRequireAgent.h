// Reads a collection page by page: remembers where the last page ended and whether more values
// follow.
#pragma once

#include "app/common/rules/segmentDataListAPI.h"

class segmentRequireAgent {
 public:
  virtual ~segmentRequireAgent() = default;

  // All three restart from the first page.
  void initialize();
  void release() { initialize(); }
  void destory() { initialize(); }

  // Returns the next page. After the last page the source isn't asked again.
  SegmentPage getMoreData(int count);
  struct Segment {
    SegmentPage page;
    Value flag = {};  // the key of the page's last value
  };
  virtual Segment getSegmentData(const Value& flag, int count);
  // Call this when a value has been removed. If the last page ended with it, the next page
  // continues after `preKey`.
  virtual void updateFlag(const Value& rmKey, const Value& preKey);

  void initializeFlag() { setFlag({}); }
  void resetFlag() { setFlag({}); }
  void setFlag(const Value& flag) { data.flag = flag; }
  const Value& getFlag() const { return data.flag; }
  void initializeMoreDataStatus() { data.more = true; }
  bool moreData() const { return data.more; }
  void completeRequire() { data.more = false; }

 protected:
  struct {
    Value flag;
    bool more = true;
  } data;
};
