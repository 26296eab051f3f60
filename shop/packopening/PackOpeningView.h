#pragma once

#include "assets/services/IAssetManager.h"
#include "cards/shared/views/FlatCards.h"
#include "cards/sound/SoundManager.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/services/ICardRepository.h"
#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Poster.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "framework/particles/decors/Decor.h"
#include "shop/packopening/PackOpening.h"

namespace PackOpening::Views {

struct PackCardMapping : Qel::Mediation::ViewMapping {
  Field<::Shared::Views::DialogCard::Classic::ClassicCardMapping> ClassicCard{this, "ClassicCard"};
  Field<Animator> CardAnimator{this, "CardAnimator"};
  Field<Object> Foil{this, "Foil"};  // the light that crosses a precious card once
  Field<Object> AmountHolder{this, "AmountHolder"}, BurnForHolder{this, "BurnForHolder"};
  Field<Label> AmountLabel{this, "AmountLabel"}, BurnForLabel{this, "BurnForLabel"};
  Field<float> animationIndex{this, "animationIndex", 0};  // set by the clips: 0 in the pack, 1 in the row
};

// A card of the opened pack. It keeps its picture in memory only while it is visible.
class PackCardView : public Qel::Mediation::Mapped<PackCardMapping> {
 public:
  void Init(IPackCard card, int index, int count, bool jumpsOut);
  // X positions in the holder: behind the pack, and in the row.
  void Stand(float inPack, float inRow, float scale);
  void SetShown(bool isShown);
  void Trigger(const char* name);  // unless it is hidden
  void JumpBack(float toPack);
  void OpenLightbox();
  void Update() override;

 private:
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<PackOpeningSignals> Signals{this};
  Injected<Utils::Sound::ISoundManager> Sound{this};
  Ref<::Shared::Views::DialogCard::Classic::ClassicCardView> cardView;
  IPackCard packCard;
  float start = 0, final = 0;
  bool isAnimating = false;
};

struct PackOpeningMapping : Qel::Mediation::ViewMapping {
  Field<Object> Backdrop{this, "Backdrop"};  // while the player may not interact
  Field<Transform> Pack{this, "Pack"}, CardsHolder{this, "CardsHolder"};
  Fields<Poster> PackRenderers{this, "PackRenderers"};
  Field<Texture> PackDefault{this, "PackDefault"};
  Field<Button> PackButton{this, "PackButton"}, ContinueButton{this, "ContinueButton"};
  Field<Object> PackButtonBackdrop{this, "PackButtonBackdrop"};
  Field<Animator> PackHint{this, "PackHint"};  // tells the player after a while to tap the pack
  Field<ScrollView> CardsScrollRectangle{this, "CardsScrollRectangle"};
  Field<Template> CardPrefab{this, "CardPrefab"};
  Field<Animator> CanvasAnimation{this, "CanvasAnimation"}, PackAnimation{this, "PackAnimation"},
      DecorAnimation{this, "DecorAnimation"};
  Field<Qel::Particles::Decors::Decor> ShineDecor{this, "ShineDecor"};
  Field<Button> PaginationButtonLeft{this, "PaginationButtonLeft"},
      PaginationButtonRight{this, "PaginationButtonRight"};
  Field<float> CardWidth{this, "CardWidth", 560};
  Field<float> CardsOutDuration{this, "CardsOutDuration", 0.2f}, OutTimeout{this, "OutTimeout", 0.6f};
  // Seconds from the opening's start until the pack tears, until the cards jump, and until the shine goes.
  Field<Vector3> ByClick{this, "ByClick"}, NoClick{this, "NoClick"};
};

class PackOpeningView : public Qel::Mediation::Mapped<PackOpeningMapping> {
 public:
  void PostConstruct() override;
  void SetPosition(VerticalPositions::Positions position);
  void ReceivePack(IPackOpening info);

  void ShowCardsBehindPack();
  void LetCardsOut() { Run(JumpOut()); }
  void OpenByClick();
  void AllowInteraction(bool isAllowed);
  void SwitchLightbox(int index, bool towardsRight);
  void End();

 private:
  Qel::Queues::Step LoadArtwork();
  Qel::Queues::Step Opening(Vector3 timeouts);
  Routine JumpOut();
  void LayOut();
  void PlaceRow();
  void OnScrolled(float share);
  void TurnRow(int cards);  // to the right
  void DestroyCards();
  float CanvasWidth() const { return GetTransform().Width(); }
  int PageSize() const;     // the cards that are seen at a time
  float CardWidth() const;  // cards shrink a little, so that the window never cuts one
  float Pitch() const { return CardWidth() * 1.05f; }  // from one card to the next
  float Border() const { return CardWidth() / 5; }
  float RowWidth(int cards) const;
  float InPack() const { return -ui->CardsHolder->AnchoredPosition().x; }  // the pack's place on the holder
  bool Scrolls() const { return layoutWidth > CanvasWidth() + 1; }

  Injected<PackOpeningSignals> Signals{this};
  Injected<Assets::Services::IAssetManager> AssetManager{this};
  Injected<Utils::Sound::ISoundManager> Sound{this};
  IPackOpening pack;
  std::vector<Ref<PackCardView>> PackCards;
  float layoutWidth = 0, scrolled = 0;  // `scrolled` is a share, 0 to 1
  std::optional<float> memCleanPoint;
};

class PackOpeningMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  Injected<PackOpeningView> View{this};
  Injected<PackOpeningSignals> Signals{this};
  Injected<Services::IPlugin> Plugin{this};
};

}  // namespace PackOpening::Views
