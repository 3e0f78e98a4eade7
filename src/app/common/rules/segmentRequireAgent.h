// Remembers where the last page of a collection ended, and whether others follow.
#pragma once

#include "app/common/rules/segmentDataListAPI.h"

class segmentRequireAgent {
 public:
  virtual ~segmentRequireAgent() = default;

  // Each begins anew.
  void initialize();
  void release() { initialize(); }
  void destory() { initialize(); }

  // The next page. Once the source has said that nothing follows, it isn't asked again.
  SegmentPage getMoreData(int count);
  struct Segment {
    SegmentPage page;
    Value flag = {};  // the key of the page's last value
  };
  virtual Segment getSegmentData(const Value& flag, int count);
  // A value went that may be the one the last page ended with; the one before takes its place.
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
