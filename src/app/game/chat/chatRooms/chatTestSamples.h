// The records that the chat's bench shows, one kind for each cell. What the game draws at random,
// they do too.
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
// Of a whole row; its `nodeType` tells which.
ChatRecord getGroupNodeData(const ChatRecord& record);

// A rank, a badge and a dress, each with even odds.
void dressUp(ChatRecord record);

}  // namespace chatTestSamples
