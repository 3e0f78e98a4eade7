// What a mail is called, and what it says.
#pragma once

#include <string>

#include "app/state/battles/mailMgr.h"

namespace mailTexts {

bool isReport(const Mail& mail);     // of a battle
bool hasFought(const Mail& mail);    // the player himself; a duel of the league is one of others
bool isOwnAttack(const Mail& mail);  // that the report is about
bool isInvitation(const Mail& mail);
std::string nameOf(const Value& side);  // of one who has fought

std::string title(const Mail& mail);
std::string text(const Mail& mail);  // without its goods
std::string picture(const Mail& mail);

}  // namespace mailTexts
