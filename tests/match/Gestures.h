/*
 * Turns names of places into steps of the pointer. At searches the canvases that stand in the
 * world for a named object, and the gestures pass its point as text to the fixture's Step. Press
 * and Hold leave the button down, so a test has to send "release" itself, while Drag does so at
 * its end. CardOn goes the other way and asks which card lies at a place.
 */
#pragma once

#include "engine/journey/Journey.h"
#include "engine/render/Screen.h"
#include "match/views/classic/cards/CardView.h"

// Pointer gestures for fixtures derived from `MatchTest`. Places are the names of objects: "PickZone", "DropZone",
// "BonusSlot", or a slot as `Own(7)` gives it.
template <class Fixture>
class Gestures : public Fixture {
 protected:
  using Fixture::PointOf;
  using Fixture::Step;

  static std::string SlotName(int slot) {
    return std::to_string(slot) + "-" + std::string(Core::Models::PositionType::FromSlotNumber(slot));
  }
  static std::string Own(int slot) { return "MyField/" + SlotName(slot); }
  static std::string Opposing(int slot) { return "OtherField/" + SlotName(slot); }

  // A name without a slash is looked for at any depth by Below, one with a slash goes to Find as a
  // path. Both fields have slots of the same names, so a slot needs the path to tell whose it is.
  Object& At(const std::string& place) {
    const std::size_t slash = place.find('/');
    for (Canvas* space : Scene::Current().FindAll<Canvas>()) {
      if (!space->IsInWorld()) continue;
      if (Object* found =
              slash == place.npos ? Below(space->GetObject(), place) : space->GetObject().Find(place))
        return *found;
    }
    throw std::runtime_error("The pitch has no " + place);
  }

  void Press(const std::string& place) { Step("press " + PointOf(At(place))); }
  void MoveTo(const std::string& place, Vector2 beside = {}) { Step("move " + PointOf(At(place), beside)); }
  void Hold(const std::string& from, const std::string& over) {
    Press(from);
    // Goes 60 aside first, so the target is reached by a second move while the button is down.
    MoveTo(from, {0, 60});
    MoveTo(over);
  }
  void Drag(const std::string& from, const std::string& to) {
    Hold(from, to);
    Step("release");
    Step("wait 0.2");
  }

  // The card that is seen on a place, or none.
  Match::Views::Classic::Cards::MovingCard* CardOn(const std::string& place) {
    // World positions have to agree within 0.001, so a card that is lifted or still on its way
    // lies on no place.
    for (auto* card : Scene::Current().FindAll<Match::Views::Classic::Cards::MovingCard>())
      if ((card->GetTransform().Position() - At(place).transform.Position()).Length() < 0.001f) return card;
    return nullptr;
  }

 private:
  static Object* Below(Object& object, const std::string& name) {
    if (object.name == name) return &object;
    for (Object* child : object.Children())
      if (Object* found = Below(*child, name)) return found;
    return nullptr;
  }
};
