// Who watches a match of the championship on its battlefield sees how it ends.
#pragma once

void showResultWhenOver(int battleKingdom, int round, int match);
