/*
 * Carries out what a component asks of its world and keeps the members that its class declares.
 * Destroying, awaiting updates and routines are passed on to the world, which is reached through
 * the node. The member list is made at the first declare(), thinned by forgetMembers() and
 * searched by call().
 */
#include "engine/frame/Component.h"

#include "engine/frame/Node.h"
#include "engine/frame/World.h"

namespace engine {

void detail::declare(Component& owner, Member member) { owner.declare(std::move(member)); }

void RefBase::letGo(RefBase* first) {
  while (first) {
    // The successor is read and cut off before assign() changes this reference, so the walk does
    // not depend on what that does.
    RefBase* next = std::exchange(first->next_, nullptr);
    first->assign(nullptr);
    first = next;
  }
}

World& Component::world() const { return node().world(); }
void Component::destroy() { world().destroy(*this); }

void Component::setUpdating(bool on) {
  if (on == updating()) return;
  if (on) {
    flags_ &= ~isPaused;
    // The world is reached through the node, so a component without one only changes its flag.
    if (node_.held()) world().await(*this);
  } else {
    flags_ |= isPaused;
  }
}

RoutineHandle Component::start(Routine routine) { return world().routines().start(*this, std::move(routine), false); }
RoutineHandle Component::startLate(Routine routine) {
  return world().routines().start(*this, std::move(routine), true);
}
void Component::stopRoutines() { world().routines().stopAll(*this); }

const std::vector<Member>& Component::members() const {
  static const std::vector<Member> none;
  return members_ ? *members_ : none;
}

void Component::declare(Member member) {
  if (!members_) {
    members_ = std::make_unique<std::vector<Member>>();
    members_->reserve(8);  // most have as many, and to move them costs as much as to make them
  } else if (members_->size() == members_->capacity()) {
    members_->reserve(members_->size() * 4);  // a widget has more than twenty: they move once
  }
  members_->push_back(std::move(member));
}

void Component::forgetMembers() {
  if (!members_) return;
  // Clicks stay because call() looks them up by name; members with an `empty` function stay so
  // that it can still be called.
  std::erase_if(*members_, [](const Member& member) { return member.kind != Member::Kind::click && !member.empty; });
  if (members_->empty())
    members_.reset();
  else
    members_->shrink_to_fit();
}

bool Component::call(std::string_view operation, Node& by) {
  for (auto& member : members())
    if (member.kind == Member::Kind::click && operation == member.name) {
      auto click = member.click;  // the call may free this component
      click(by);
      return true;
    }
  return false;
}

}  // namespace engine
