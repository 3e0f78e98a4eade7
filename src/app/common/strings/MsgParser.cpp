#include "app/common/strings/MsgParser.h"

#include "app/common/strings/SensitiveCfg.h"
#include "app/common/strings/wordFilter.h"

namespace {

const WordFilter& filter() {
  static const auto* filter = new WordFilter(SensitiveCfg::words());
  return *filter;
}

}  // namespace

void MsgParser::init() { filter(); }

Value MsgParser::getString(const Value& s) {
  return s.isText() ? Value(filter().mask(s.text())) : Value();
}
