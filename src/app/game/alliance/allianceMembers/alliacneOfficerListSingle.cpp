/*
 * Fills an officers' row with cards, either from a list of posts or from members found by a
 * search. createMember turns each record into a cell through makeCell, which reads the record as a
 * Member or an OfficerPost depending on isSearch_. The flag must therefore match the table passed
 * to initData.
 */
#include "app/game/alliance/allianceMembers/alliacneOfficerListSingle.h"

#include "app/common/panels/panelFactory.h"
#include "app/game/alliance/allianceMembers/memberCards.h"
#include "app/game/alliance/allianceMembers/memberLists.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"

VIEW_CLASS(alliacneOfficerListSingle, .layout = "allianceMemberListSingle");
VIEW_SAMPLE(alliacneOfficerListSingle, [] {
  return Args{gAllianceRank::R5, module<memberMgr>().getOfficer(),
              module<allianceMgr>().getOwnAid()};
});

namespace {

Ref<Node> filled(std::string_view className, const Args& data) {
  Handle<basePanel> cell = VornDCreatePanel(className);
  cell->initData(data);
  return cell.node();
}

}  // namespace

void alliacneOfficerListSingle::initData(const Args& args) {
  // Set before fill, because makeCell depends on it to read the records.
  isSearch_ = args[4].isTrue();
  fill(args[0].integer(), args[1].table(), args[2]);
}

void alliacneOfficerListSingle::createMember() {
  groupRow::createMember();
  int count = 0;
  for (const Value& record : records_.values()) {
    Ref<Node> cell = makeCell(record);
    // Skipped members leave no gap, because count grows only for a real cell. If the second of
    // three has no post, the others take places 0 and 1, and cellZ gets 1 and 2.
    if (!cell) continue;
    cell->setAnchor(0.5, 1);
    cell->setPosition(memberCards::gridPlace(count++, records_.size()));
    members_->addChild(cell, cellZ(count));
  }
}

void alliacneOfficerListSingle::removeMember() {
  groupRow::removeMember();
  members_->removeAllChildren();
}

Ref<Node> alliacneOfficerListSingle::makeCell(const Value& record) const {
  const memberMgr& members = module<memberMgr>();
  auto card = [&](const Member& holder, int type) {
    return filled("allianceMemberSingle", {holder.minfo().rank(), holder, aid_, nullptr, type});
  };
  if (isSearch_) {
    const long long uid = Member(record).minfo().uid();
    std::optional<int> type = members.getAllianceOfficerId(uid);
    // A post found in this alliance's list takes precedence over the type from memberMgr.
    for (const OfficerPost& post : memberLists::officerPosts(aid_))
      if (post.officialuid() == uid) type = post.type();
    return type ? card(record, *type) : nullptr;
  }
  OfficerPost post = record;
  std::optional<Member> holder = members.getMember(post.officialuid());
  // A post whose holder memberMgr can't find is shown as vacant.
  return holder ? card(*holder, post.type()) : filled("allianceOfficerSingle", {post.type(), aid_});
}
