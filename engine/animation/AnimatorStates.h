#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Vector.h"
#include "engine/animation/Ease.h"

class XmlFile;
struct Sprite;

// An animation as data: property values over time for an object and its children, and calls at certain times.
struct AnimationClip {
  struct Key {
    float time;
    Vector4 value;
    std::shared_ptr<Sprite> sprite;
  };
  struct Track {
    std::string of;  // path of a child; empty for the animated object itself
    std::string property;
    Ease ease = Ease::Linear;  // between one key and the next
    bool isStepped = false;    // keeps each value until the next key, for sprites and flags
    std::vector<Key> keys;     // sorted by time, at least one
  };
  struct Call {
    float time;
    std::string name;
  };

  float length = 0;
  bool loops = false;
  std::vector<Track> tracks;
  std::vector<Call> calls;
};

// What an `Animator` plays: layers of states, each a clip. From a `.anim` file below `resources/`:
//
//   <Animator>
//     <Layer>
//       <State name="Hidden"><Track of="Dialog" set="alpha" keys="0: 0"/></State>
//       <State name="In" length="0.3">
//         <Track of="Dialog" set="alpha" keys="0: 0; 0.2: 1"/>
//         <Track of="Dialog" set="position" keys="0: 0 -1440; 0.3: 0 0" ease="OutCubic"/>
//         <Call at="0.3" name="InDone"/>
//       </State>
//       <State name="Shine" length="2" loops="yes"> … </State>
//       <Go to="In" on="show" fade="0.1"/>             from any state, with a trigger
//       <Go to="Shine" from="In"/>                     when "In" has been played
//       <Go to="Hidden" from="Shine" while="closed"/>  as long as a flag is set; `unless` for the opposite
//     </Layer>
//   </Animator>
//
// A layer starts with its first state. A file with one layer may leave `<Layer>` out. Tracks set position, depth, size,
// rotation, scale, alpha, color, active and sprite, as templates call them, or a field of a component by its name: a
// number, a vector or a colour.
struct AnimatorStates {
  struct State {
    std::string name;
    AnimationClip clip;
  };
  struct Change {
    std::string to, from;  // `from` may be empty
    std::string trigger;
    std::string flag;
    bool flagIs = true;
    float fade = 0;
  };
  struct Layer {
    std::vector<State> states;
    std::vector<Change> changes;
  };
  std::vector<Layer> layers;

  // Throws a `TemplateError` that names file and line.
  static std::shared_ptr<AnimatorStates> Read(const XmlFile& file);
};
