/*
 * Fills the fields of objects from the bindings, making what doesn't exist yet, and empties them
 * when the context ends or an injection fails. Complete fills an object through Fill, which asks
 * Resolve for each field that the component at hand doesn't serve; Resolve may call Make, which
 * leads back to Complete. Objects on this path stand in `unfinished`, `current` is the place of
 * the one being filled, and a linked list from `newest` back holds the filled ones.
 */
#include "engine/inject/Injector.h"

#include <algorithm>
#include <utility>

#include "base/TypeName.h"

namespace {

std::string Describe(const std::type_info& type, const BindingName& name) {
  return TypeName(type) + (name.IsEmpty() ? "" : " named \"" + name.Text() + "\"");
}

}  // namespace

void Injector::Inject(Injectable& object, SceneThing* atHand) {
  // Also true of an object still being filled, because Complete adds it to the list first.
  if (object.injection.injector == this) return;
  Complete(object, atHand, nullptr, nullptr);
  NoteDependency(object);
}

Injector::Instance Injector::Resolve(const Key& key, const Injectable* asker) {
  auto message = [&](std::string_view fault) {
    std::string text = Describe(*key.type, key.name) + " " + std::string(fault);
    return asker ? text + "; " + TypeName(typeid(*asker)) + " asks for it." : text + ".";
  };
  if (ended) throw DestroyedObjectError(message("is gone: the context has ended"));

  auto found = bindings.find(key);
  if (found == bindings.end()) throw InvalidOperationError(message("is not bound"));
  // Sharing the target keeps it alive if its binding is changed while the object is being made.
  std::shared_ptr<Target> target = found->second;
  if (!target->instance.object) {
    if (!target->make) throw InvalidOperationError(message("is bound to nothing"));
    // A ring of dependencies without a singleton would recurse for ever.
    if (target->underway > 50) throw InvalidOperationError(message("needs itself, but is no singleton"));
    return Make(target);
  }

  const Instance& instance = target->instance;
  if (instance.inScene && !instance.thing) throw DestroyedObjectError(message("has been destroyed"));
  if (instance.injectable) {
    if (instance.injectable->injection.injector != this)
      Complete(*instance.injectable, nullptr, nullptr, nullptr);
    NoteDependency(*instance.injectable);
  }
  return instance;
}

Injector::Instance Injector::Make(const std::shared_ptr<Target>& target) {
  Instance instance = target->make();
  // Stored before it is complete, so that a ring leading back here finds this object instead of
  // making another. DropUnfinished clears it after a failure.
  if (target->singleton) target->instance = instance;
  if (!instance.injectable) return instance;

  // Counts the unfinished makes of this target, and counts down even when Complete throws. With 51
  // nested, Resolve refuses the next.
  struct Count {
    int& number;
    explicit Count(int& number) : number(number) { ++number; }
    ~Count() { --number; }
  } count(target->underway);
  instance.injectable->injection.isMade = true;
  Complete(*instance.injectable, nullptr, instance.owner, target);
  NoteDependency(*instance.injectable);
  return instance;
}

// Objects that lead to each other in a ring are complete together, when the first of them is. Until then all
// of them stay in `unfinished`, and a failure drops every one that was begun after the object that failed.
void Injector::Complete(Injectable& object, SceneThing* atHand, std::shared_ptr<void> owner,
                        std::shared_ptr<Target> target) {
  // Places start at 1, because 0 means none in `current` and `underway`.
  std::size_t place = unfinished.size() + 1;
  unfinished.push_back({&object, std::move(owner), std::move(target), place});
  // Must come before `underway` is set: taking the object from another injector resets that
  // number.
  Add(object);
  object.injection.underway = static_cast<std::uint32_t>(place);

  std::size_t outer = std::exchange(current, place);
  try {
    Fill(object, atHand);
    object.PostConstruct();
  } catch (...) {
    current = outer;
    DropUnfinished(place - 1);
    throw;
  }
  current = outer;

  // Say the object at place 1 needs one at place 2, which needs the first again. The second's
  // `reaches` drops to 1, so it returns here and waits. Back at the first, 1 < 1 is false, and
  // both are marked as finished.
  if (unfinished[place - 1].reaches < place) return;
  for (std::size_t i = place - 1; i < unfinished.size(); ++i) {
    if (unfinished[i].object) unfinished[i].object->injection.underway = 0;
  }
  unfinished.resize(place - 1);
}

void Injector::Fill(Injectable& object, SceneThing* atHand) {
  for (InjectedField* field = object.injection.firstField; field; field = field->next) {
    Key key{&field->type.info, field->name};
    Instance instance;
    bool isItself = atHand && typeid(*atHand) == field->type.info;
    // The component at hand wins over a binding only if the field asks for its exact type. For a
    // base class or interface, a binding goes first.
    if (atHand && (isItself || !bindings.contains(key))) instance.object = field->type.find(*atHand);
    if (instance.object) {
      instance.thing = atHand;
      instance.inScene = true;
    } else {
      instance = Resolve(key, &object);
    }
    field->object = instance.object;
    field->owner = std::move(instance.owner);
    field->thing = instance.thing;
    field->inScene = instance.inScene;
    field->ended = false;
  }
}

void Injector::NoteDependency(const Injectable& object) {
  if (!current || !object.injection.underway) return;
  std::size_t& reaches = unfinished[current - 1].reaches;
  // Takes over how far back the other reaches, not its place: an object at 3 that needs a waiting
  // one at 2, which reaches 1, has to wait for 1 too.
  reaches = std::min(reaches, unfinished[object.injection.underway - 1].reaches);
}

void Injector::DropUnfinished(std::size_t from) {
  // Holds the owners until all dropped objects are emptied, so none is destroyed halfway through.
  std::vector<std::shared_ptr<void>> released;
  while (unfinished.size() > from) {
    Unfinished entry = std::move(unfinished.back());
    unfinished.pop_back();
    if (!entry.object) continue;
    entry.object->injection.underway = 0;
    if (entry.target && entry.target->instance.injectable == entry.object) entry.target->instance = {};
    // An object made by hand keeps its lifetime.
    if (entry.object->injection.isMade) entry.object->EndLifetime();
    Empty(*entry.object, released);
    released.push_back(std::move(entry.owner));
  }
}

void Injector::Empty(Injectable& object, std::vector<std::shared_ptr<void>>& released) {
  for (InjectedField* field = object.injection.firstField; field; field = field->next) {
    if (field->kept) continue;
    released.push_back(std::move(field->owner));
    field->object = nullptr;
    field->thing = nullptr;
    field->ended = true;
  }
  Remove(object);
}

void Injector::End() {
  if (ended) return;
  // A member, not a local, so that Remove can move it on if ending one lifetime destroys the next
  // object in line.
  ending = newest;
  while (ending) {
    Injectable& object = *std::exchange(ending, ending->injection.previous);
    if (object.injection.isMade) object.EndLifetime();
  }
  // Set after the lifetimes have ended, so what runs during that can still resolve services.
  ended = true;

  // Nothing is destroyed before all fields are empty: the rings have no safe order.
  std::vector<std::shared_ptr<void>> released;
  while (newest) Empty(*newest, released);
  bindings.clear();
}

void Injector::Add(Injectable& object) {
  auto& own = object.injection;
  if (own.injector) own.injector->Remove(object);
  own.injector = this;
  own.previous = newest;
  if (newest) newest->injection.next = &object;
  newest = &object;
}

void Injector::Remove(Injectable& object) {
  auto& own = object.injection;
  // The entry stays, without its object, so that the places of the others remain right.
  if (own.underway) unfinished[std::exchange(own.underway, 0) - 1].object = nullptr;
  if (ending == &object) ending = own.previous;
  if (own.previous) own.previous->injection.next = own.next;
  (own.next ? own.next->injection.previous : newest) = own.previous;
  own.injector = nullptr;
  own.previous = own.next = nullptr;
}
