// Sample records for the chat's test screen, one for each kind of cell. Some of their values are
// chosen at random.
#pragma once

#include "app/state/chat/chatRecords.h"

namespace chatTestSamples {

bool evenOdds();

ChatRecord getBubbleData(int bubbleId);
ChatRecord getTextNodeData(int bubbleId);
ChatRecord getOneEmotionData(int bubbleId);
ChatRecord getOneAudioData(int bubbleId);
ChatRecord getOneRedPacketData(int bubbleId);
ChatRecord getHeadData();
ChatRecord getNameData();
ChatRecord getDateData();
ChatRecord getSysTipData();
// Returns the record of a whole row, of the kind given by its `nodeType`.
ChatRecord getGroupNodeData(const ChatRecord& record);

// Adds a rank, a badge and decorations, each with even odds.
void dressUp(ChatRecord record);

}  // namespace chatTestSamples
