// The running research, as the screens of research show it and hurry it.
#pragma once

#include <optional>

#include "app/constdef/city/queueTypeDef.h"
#include "app/state/city/queueCtrl.h"
#include "engine/widgets/button.h"

namespace researchQueue {

std::optional<Queue> running(int qtype = gQueueTypeDef::technology_upgrade_queue);
// Whether so little time is left that the research may be finished free.
bool isFree(const Queue& queue);
double percentDone(const Queue& queue);
void finishFree(int qtype = gQueueTypeDef::technology_upgrade_queue);

// What a button offers while the research isn't free: the alliance's help, as long as it may be
// asked, then items.
struct Offer {
  const char* picture;
  std::string title;
};
Offer offer(const Queue& queue);
// Takes the offer, and shows the next one on the button: the text may stand in a label of its own.
void takeOffer(const Queue& queue, const Fn<void(const Offer& next)>& show);

// "Up to 5 minutes are free", in the colours of paper.
std::string freeTip();
// The lucky day's discount on research, and how long it lasts.
std::string luckyText();
bool isLuckyDay();

}  // namespace researchQueue
