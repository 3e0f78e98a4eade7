#include "app/common/rules/segmentRequireAgent.h"

#include "app/constdef/errDef.h"
#include "engine/base/error.h"

void segmentRequireAgent::initialize() {
  initializeFlag();
  initializeMoreDataStatus();
}

SegmentPage segmentRequireAgent::getMoreData(int count) {
  if (!moreData()) return {gErrDef::Err_No_More_Data};
  Segment segment = getSegmentData(getFlag(), count);
  if (segment.page.code != gErrDef::Err_None) return {segment.page.code};
  setFlag(segment.flag);
  if (!segment.page.more) completeRequire();
  return segment.page;
}

segmentRequireAgent::Segment segmentRequireAgent::getSegmentData(const Value&, int) {
  throw Error("segmentRequireAgent:getSegmentData is not overwrited");
}

void segmentRequireAgent::updateFlag(const Value& rmKey, const Value& preKey) {
  if (rmKey == getFlag()) setFlag(preKey);
}
