// For panels that close by themselves while the player is asked something there.
#pragma once

class basePanel;

// Closes the panel and its question. Whatever else the player has opened from there stays.
void closeWithQuestion(basePanel& panel);
