/*
 * Steps the states of an Animator layer by layer and the single clip of a ClipPlayer. In each step
 * an Animator first starts layers that have no state yet and follows at most one change on each,
 * then drops the triggers that were used, and only then advances the clips and raises their calls.
 * Triggers and flags set between steps therefore take effect in the next one.
 */
#include "engine/animation/Animator.h"

#include <algorithm>

#include "base/Log.h"

// Null without a States file or past its last layer, which is also what ends the loop in Step.
const AnimatorStates::Layer* Animator::Find(std::size_t layer) const {
  return States && layer < States->layers.size() ? &States->layers[layer] : nullptr;
}

void Animator::CrossFade(std::string_view state, float seconds, int layer, bool fromStart) {
  if (fromStart || !IsCurrent(state, layer)) Play(static_cast<std::size_t>(layer), state, seconds);
}

void Animator::Play(std::size_t layer, std::string_view name, float fade) {
  if (layers.size() <= layer) layers.resize(layer + 1);
  // The name is stored before the state is looked up. A missing state thus counts as current, and
  // repeated calls of CrossFade for it neither retry nor warn again.
  layers[layer] = {std::string(name), {}};
  if (const AnimatorStates::Layer* states = Find(layer)) {
    auto state = std::ranges::find(states->states, name, &AnimatorStates::State::name);
    if (state != states->states.end()) {
      // The clip is a part of the States file, so the two are handed over together.
      layers[layer].playback = ClipPlayback({States.Get(), &state->clip}, GetObject(), fade);
      return;
    }
  }
  Log::Warning("The animator of \"" + GetObject().name + "\" has no state \"" + std::string(name) +
               "\" on layer " + std::to_string(layer) + ".");
}

bool Animator::IsCurrent(std::string_view state, int layer) const {
  const auto index = static_cast<std::size_t>(layer);
  // A layer that hasn't started counts as being in its first state, the one Step will start. A
  // CrossFade to that state before the first step therefore does nothing.
  if (index < layers.size() && !layers[index].state.empty()) return layers[index].state == state;
  const AnimatorStates::Layer* states = Find(index);
  return states && !states->states.empty() && states->states.front().name == state;
}

float Animator::NormalizedTime(int layer) const {
  const auto index = static_cast<std::size_t>(layer);
  return index < layers.size() ? layers[index].playback.NormalizedTime() : 0;
}

// Stays set until a change uses it, even if that takes many steps.
void Animator::SetTrigger(std::string_view name) { triggers.emplace(name); }

void Animator::SetBool(std::string_view name, bool value) {
  if (value) {
    flags.emplace(name);
  } else {
    std::erase_if(flags, [&](const std::string& flag) { return flag == name; });
  }
}

void Animator::Step(float seconds) {
  // Collected for all layers before any is erased, so that one trigger can move several layers in
  // the same step.
  std::set<std::string> used;
  for (std::size_t i = 0; Find(i); ++i) {
    if (i >= layers.size() || layers[i].state.empty()) {
      if (!Find(i)->states.empty()) Play(i, Find(i)->states.front().name, 0);
    }
    FollowChanges(i, used);
  }
  for (const std::string& trigger : used) triggers.erase(trigger);

  // A handler of Called may call CrossFade and so enlarge the list of layers; an index outlasts
  // that, an iterator wouldn't.
  for (std::size_t i = 0; i < layers.size(); ++i) {
    if (layers[i].playback.IsAtRest()) continue;
    for (const std::string& call : layers[i].playback.Advance(seconds)) Called.Raise(call);
  }
}

// The first change that fits wins, in the order of the file. An empty "from" fits any state.
void Animator::FollowChanges(std::size_t index, std::set<std::string>& used) {
  for (const AnimatorStates::Change& change : Find(index)->changes) {
    const Layer& layer = layers[index];
    if (!change.from.empty() && change.from != layer.state) continue;
    if (!change.trigger.empty() && !triggers.contains(change.trigger)) continue;
    if (!change.flag.empty() && GetBool(change.flag) != change.flagIs) continue;
    if (change.trigger.empty()) {
      // Without this a change that has no trigger, such as one on a flag, would restart its own
      // state in every step. A trigger may restart it, since it is used up.
      if (change.to == layer.state) continue;
      // A change without trigger and flag happens when the state has played to its end.
      if (change.flag.empty() && layer.playback.NormalizedTime() < 1) continue;
    } else {
      used.insert(change.trigger);
    }
    return Play(index, change.to, change.fade);
  }
}

void ClipPlayer::Play() {
  // Read in AnimatorStates.cpp gives each file at least one layer, so front() needs no check of
  // its own.
  playing = States && !States->layers.front().states.empty();
  if (!playing) return Log::Warning("\"" + GetObject().name + "\" has no clip to play.");
  playback = ClipPlayback({States.Get(), &States->layers.front().states.front().clip}, GetObject(), 0);
}

void ClipPlayer::Stop() { playing = false; }

void ClipPlayer::Step(float seconds) {
  if (!playing) return;
  std::vector<std::string> calls = playback.Advance(seconds);
  // Updated before the calls are raised, so that a handler that calls Play or Stop has the last
  // word.
  playing = !playback.IsAtRest();
  for (const std::string& call : calls) Called.Raise(call);
}
