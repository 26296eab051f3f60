#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/Ref.h"

class HitTest;
class Object;
class Reach;
class Runtime;

// Which control had the keyboard focus last, in each layer and on each screen. When it can be used again, because a
// popup has closed or the player is back, it gets the focus back.
class FocusMemory {
 public:
  explicit FocusMemory(Runtime& runtime);

  void Note(Object& control);  // the control that has the focus now
  Object* LastInReach();       // where the focus returns to, or none
  void Forget() { history.clear(); }

  using Visit = std::pair<std::string, int>;     // the screen's name, and its depth in the history
  void EnterScreen(Visit entered, bool isBack);  // `isBack`: the focus returns to where it was
  void LeaveScreen();
  void BeforeRebuild();  // call it before the screen rebuilds its controls

 private:
  // If its screen is rebuilt, the control in the same position takes its place: `Trace` notes the sibling indices of
  // the objects from the control up to the screen, and `Find` follows them.
  struct Entry {
    Ref<Object> control;
    std::vector<int> siblingIndices{};

    void Trace(const std::string& screen);
    Object* Find(const std::string& screen) const;  // or none
  };

  Runtime& runtime;
  HitTest& hits;
  Reach& reach;
  std::vector<Entry> history;                       // the lowest layer first
  std::map<Visit, std::vector<Entry>> leftScreens;  // their histories
  Visit visit;
};
