/*
 * Reads animator files from XML into layers of states, each with its clip, and the changes between
 * them. Read goes down the tree through Reader: a layer holds State and Go elements, a state holds
 * Track and Call elements, and the text of each key ends up in AnimatedProperty::ReadKey.
 * Attributes takes care of the attributes of one element at a time. Parsing errors in values are
 * turned into errors of the file at their element, and unknown elements or attributes are refused,
 * so a misspelt name doesn't pass unnoticed.
 */
#include "engine/animation/AnimatorStates.h"

#include <algorithm>

#include "engine/animation/AnimatedProperty.h"
#include "engine/resources/XmlFile.h"
#include "engine/templates/Values.h"

namespace {

// Reads the attributes of one element and reports unknown ones.
class Attributes {
 public:
  Attributes(const XmlFile& file, pugi::xml_node element) : file(file), element(element) {}

  // A missing attribute leaves the value as it was, so the caller's initial value is the default.
  template <class T>
  void Read(const char* name, T& value) {
    // Noted even if the attribute is absent. Only a view is kept, so the name must outlive this
    // object, as a literal does.
    known.push_back(name);
    pugi::xml_attribute attribute = element.attribute(name);
    if (!attribute) return;
    try {
      ReadValue(attribute.value(), value);
    } catch (const ValueError& error) {
      // The text of a ValueError completes the sentence: "keys must be ..." and the like. New ones
      // need the same form.
      throw file.Error(element, std::string(name) + " must be " + error.what());
    }
  }
  // Checks only that the attribute is there; an empty text still goes to ReadValue.
  template <class T>
  void Require(const char* name, T& value) {
    if (!element.attribute(name)) throw file.Error(element, std::string("\"") + name + "\" is missing");
    Read(name, value);
  }
  // Must come after the last Read or Require of the element, or attributes read later would be
  // reported as unknown.
  void CheckRest() const {
    for (pugi::xml_attribute attribute : element.attributes()) {
      if (std::ranges::find(known, std::string_view(attribute.name())) == known.end()) {
        throw file.Error(element, std::string("unknown attribute \"") + attribute.name() + "\"");
      }
    }
  }

 private:
  const XmlFile& file;
  pugi::xml_node element;
  std::vector<std::string_view> known;
};

struct Reader {
  const XmlFile& file;

  AnimationClip::Track ReadTrack(pugi::xml_node element) const {
    AnimationClip::Track track;
    std::string keys;
    Attributes attributes(file, element);
    attributes.Read("of", track.of);
    attributes.Require("set", track.property);
    attributes.Require("keys", keys);
    attributes.Read("ease", track.ease);
    attributes.CheckRest();
    for (const std::string_view key : Split(keys, ';'))
      track.keys.push_back(ReadKey(element, track.property, key));
    // ReadState takes the last key of each track without a check and relies on this.
    if (track.keys.empty()) throw file.Error(element, "\"keys\" is empty");
    // Puts the latest key last, which ReadState needs for the length. Keys with equal times keep
    // their order in the file.
    std::ranges::stable_sort(track.keys, {}, &AnimationClip::Key::time);
    // These are the two fixed properties without a read function in AnimatedProperty, so there is
    // nothing to blend between their keys.
    track.isStepped = track.property == "active" || track.property == "sprite";
    return track;
  }

  // Splits at the first colon: "0.3: 1" gives the time 0.3 and the value "1".
  AnimationClip::Key ReadKey(pugi::xml_node element, const std::string& property,
                             std::string_view text) const {
    AnimationClip::Key key{};
    try {
      std::size_t colon = text.find(':');
      if (colon == text.npos) throw ValueError("times with their values: \"0: 0; 0.3: 1\"");
      ReadValue(text.substr(0, colon), key.time);
      std::string_view value = text.substr(colon + 1);
      // With nothing but spaces the search gives npos, which min lowers to the length. The value
      // is then empty, as a sprite key may be.
      value.remove_prefix(std::min(value.find_first_not_of(' '), value.size()));
      AnimatedProperty::ReadKey(property, value, key);
    } catch (const ValueError& error) {
      throw file.Error(element, std::string("keys must be ") + error.what());
    }
    return key;
  }

  // Only ever lengthens the clip.
  static void ExtendTo(AnimationClip& clip, float time) { clip.length = std::max(clip.length, time); }

  AnimatorStates::State ReadState(pugi::xml_node element) const {
    AnimatorStates::State state;
    Attributes attributes(file, element);
    attributes.Require("name", state.name);
    // A lower bound rather than a fixed length: with 0.5 here and a last key at 0.8 the clip lasts
    // 0.8, while with 1 it lasts 1.
    attributes.Read("length", state.clip.length);
    attributes.Read("loops", state.clip.loops);
    attributes.CheckRest();
    for (pugi::xml_node child : element.children()) {
      std::string_view name = child.name();
      if (name == "Track") {
        state.clip.tracks.push_back(ReadTrack(child));
      } else if (name == "Call") {
        AnimationClip::Call call{};
        Attributes callAttributes(file, child);
        callAttributes.Read("at", call.time);
        callAttributes.Require("name", call.name);
        callAttributes.CheckRest();
        state.clip.calls.push_back(call);
      } else if (child.type() == pugi::node_element) {
        throw file.Error(child, "unknown element <" + std::string(name) + ">");
      }
    }
    // Runs after all children are read, so the order of Track and Call elements doesn't matter.
    for (const auto& track : state.clip.tracks) ExtendTo(state.clip, track.keys.back().time);
    for (const auto& call : state.clip.calls) ExtendTo(state.clip, call.time);
    return state;
  }

  AnimatorStates::Change ReadChange(pugi::xml_node element) const {
    AnimatorStates::Change change;
    Attributes attributes(file, element);
    attributes.Require("to", change.to);
    attributes.Read("from", change.from);
    attributes.Read("on", change.trigger);
    attributes.Read("while", change.flag);
    // "while" and "unless" share one flag, and flagIs holds the value it must have. If both are
    // given, "unless" is read last and its flag replaces the other.
    if (element.attribute("unless")) change.flagIs = false;
    attributes.Read("unless", change.flag);
    attributes.Read("fade", change.fade);
    attributes.CheckRest();
    // With "to" alone the change would apply in whatever state the layer is. "from" alone is
    // enough: the animator then goes on when that state has played to its end.
    if (change.from.empty() && change.trigger.empty() && change.flag.empty()) {
      throw file.Error(element, "<Go> needs \"from\", \"on\", \"while\" or \"unless\"");
    }
    return change;
  }

  AnimatorStates::Layer ReadLayer(pugi::xml_node element) const {
    AnimatorStates::Layer layer;
    for (pugi::xml_node child : element.children()) {
      std::string_view name = child.name();
      if (name == "State") {
        layer.states.push_back(ReadState(child));
      } else if (name == "Go") {
        layer.changes.push_back(ReadChange(child));
      } else if (child.type() == pugi::node_element) {
        throw file.Error(child, "unknown element <" + std::string(name) + ">");
      }
    }
    // Checked once the whole layer is read, so a Go may stand above the states it names. States of
    // other layers don't count, and an empty "from" is allowed.
    for (const auto& change : layer.changes) {
      for (const std::string& name : {change.to, change.from}) {
        if (!name.empty() &&
            std::ranges::find(layer.states, name, &AnimatorStates::State::name) == layer.states.end()) {
          throw file.Error(element, "there is no state \"" + name + "\"");
        }
      }
    }
    return layer;
  }
};

}  // namespace

std::shared_ptr<AnimatorStates> AnimatorStates::Read(const XmlFile& file) {
  Reader reader{file};
  auto states = std::make_shared<AnimatorStates>();
  for (pugi::xml_node layer : file.Root().children("Layer"))
    states->layers.push_back(reader.ReadLayer(layer));
  // A file with a single layer may leave out the Layer element; its root is then read as the
  // layer. So there is at least one layer in each result, though it may have no states.
  if (states->layers.empty()) states->layers.push_back(reader.ReadLayer(file.Root()));
  return states;
}
