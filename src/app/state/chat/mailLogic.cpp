#include "app/state/chat/mailLogic.h"

std::string mailLogic::getKeyOfMailList(int mailType, const Value& target) {
  return std::to_string(mailType) + "_" + target.text();
}
