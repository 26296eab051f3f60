#pragma once

#include "engine/animation/ParticleSystem.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "match/views/classic/cards/CardView.h"

// The zones that take the player's cards, and the hints that lead to them.
namespace Match::Views::Classic::Playfield {

struct PickCardZoneMapping : Qel::Mediation::ViewMapping {
  Field<BoxCollider> Collider{this, "Collider"};
  Field<Object> Highlight{this, "Highlight"};
  Fields<ParticleSystem> Particles{this, "Particles"};  // while a card is held that may go here
  Field<Transform> CardTarget{this, "CardTarget"};
};

// Takes the round's card, or the penalty's shooter.
class PickCardZoneView : public Qel::Mediation::Mapped<PickCardZoneMapping>, public Cards::ISlotDropZone {
 public:
  void PostConstruct() override;
  void Render(const Stores::GameState& state);

  Transform& Target() const override { return *ui->CardTarget; }
  Actions::Game::GameAction Drop(int slot) const override { return Actions::Game::PickCard{slot}; }
};

struct DropCardZoneMapping : Qel::Mediation::ViewMapping {
  Field<BoxCollider> Collider{this, "Collider"};
  Field<CanvasGroup> Images{this, "Images"};
  Fields<ParticleSystem> Particles{this, "Particles"};
  Field<Button> AbortSubstitution{this, "AbortSubstitution"};
};

// Takes the card that leaves the field for a substitute.
class DropCardZoneView : public Qel::Mediation::Mapped<DropCardZoneMapping>, public Cards::ISlotDropZone {
 public:
  Signal<> AbortSignal;

  void PostConstruct() override;
  void Render(const Stores::GameState& state);

  Transform& Target() const override { return GetTransform(); }
  bool IsFreeFor(int slot) const override;
  Actions::Game::GameAction Drop(int slot) const override { return Actions::Game::DropCard{slot}; }

 private:
  std::optional<Qel::UI::Animation::Fade> images;
};

struct SlotMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Image{this, "Image", Optional};  // both only on the own field
  Field<BoxCollider> Collider{this, "Collider", Optional};

  int Index() const { return std::stoi(GetObject().name); }  // "7-M"
};

// An own slot, as a place for the substitute.
class PickableSlotView : public Qel::Mediation::Mapped<SlotMapping>, public Cards::ISlotDropZone {
 public:
  void PostConstruct() override;
  void Render(const Stores::GameState& state);

  Transform& Target() const override { return GetTransform(); }
  Actions::Game::GameAction Snap(int slot) const override {
    return Actions::Game::SnapCard{slot, ui->Index()};
  }
  Actions::Game::GameAction Drop(int slot) const override {
    return Actions::Game::PlaceCard{slot, ui->Index()};
  }

 private:
  std::optional<Qel::UI::Animation::Fade> image;
};

struct PlaceMovingCardHintMapping : Qel::Mediation::ViewMapping {
  Field<Transform> PickCardTarget{this, "PickCardTarget"};
  Field<Transform> DropCardTarget{this, "DropCardTarget"};
  Fields<Object> Footballs{this, "Footballs"};  // the first child of each hops and spins
};

// Footballs that roll from the dragged card to where it belongs.
class PlaceMovingCardHintView : public Qel::Mediation::Mapped<PlaceMovingCardHintMapping> {
 public:
  void PostConstruct() override;
  void Render(const Stores::GameState& state, const Cards::CardViewPool& pool);
  void LateUpdate() override;

 private:
  Ref<Transform> origin, target;
};

struct HighlightFieldsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> PlayfieldHighlight{this, "PlayfieldHighlight"};
  Field<CanvasGroup> SubstitutionFieldHighlight{this, "SubstitutionFieldHighlight"};
  Fields<Object> SingleHighlights{this, "SingleHighlights"};  // one for each place of the bench
};

// Marks where the next card is to be taken from: the own half, or the bench.
class HighlightFieldsView : public Qel::Mediation::Mapped<HighlightFieldsMapping> {
 public:
  void PostConstruct() override;
  void Render(const Stores::GameState& state);
  // For a new turn, in which the half is marked a second late.
  void ResetAllHighlights() { useTimeOffset = true; }

 private:
  std::optional<Qel::UI::Animation::Fade> playfield, bench;
  bool useTimeOffset = true;
  std::shared_ptr<Qel::Async::IDeferred> pending;
  Injected<Qel::Async::ITiming> Timing{this};
};

}  // namespace Match::Views::Classic::Playfield
