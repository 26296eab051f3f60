/*
 * Builds the texts of the saga's dialogs from its models. Labels sent by the server come before
 * those made here, and translated texts are filled with names and numbers. Whether a detail has a
 * line-up decides between the wording for line-ups and the one for decks.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "core/localizers/UserLocalizer.h"
#include "tournament/saga/Models.h"

namespace Saga::Localizers {

class SagaLocalizer : public Injectable {
 public:
  std::string LevelTitle(const Models::LevelDetail& detail) const {
    if (!detail.label().empty()) return detail.label();
    return Babel->Get("saga.level.title", "opponent", Users->Label(detail.level()->opponent().get()));
  }
  std::string LevelSubtitle(const Models::LevelDetail& detail) const {
    return Babel->Get("saga.level.subtitle_level", "num", detail.level()->number());
  }
  std::string FriendLabel(const Models::Friend& other) const {
    // Tests whether a label was sent, not whether it has text: an empty label from the server is
    // shown as it is, and only a missing one gives way to the user's name.
    return other.label().value_or(Users->Label(other.user().get()));
  }
  // The player's own goals come first: 3 scored and 1 received give "3:1".
  std::string MatchResultLabel(const Models::MatchResult& result) const {
    return std::to_string(result.scored()) + ":" + std::to_string(result.received());
  }

  // What the player brings, for a detail that has a line-up or a deck.
  std::string ActiveInfo(const Models::LevelDetail& detail) const {
    const auto lineup = detail.own_lineup();
    // Dereferences own_deck(), so a detail with neither would crash here. RenderOwnActive checks
    // for this before it calls.
    if (!lineup) return Babel->Get("saga.level.own_deck.info", "name", detail.own_deck()->name());
    return Babel->Get("saga.level.own_lineup.info", "name", lineup->name(), "sum",
                      Types->HumanNumber(lineup->card_sum()));
  }
  std::string EditActiveLabel(const Models::LevelDetail& detail) const {
    // A detail without a line-up is taken to have a deck, in the same way as in ActiveInfo.
    return Babel->Get(detail.own_lineup() ? "saga.level.own_lineup.btn_edit"
                                          : "saga.level.own_deck.btn_edit");
  }

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> Types{this};
  Injected<Core::Localizers::IUserLocalizer> Users{this};
};

}  // namespace Saga::Localizers
