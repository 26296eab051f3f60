/*
 * Opens a popup with one entry per category of the album's overview, and empties it again on
 * closing. The mediator turns the open and close signals into Show and Hide. Entries are copied
 * from a template at each opening and not reused, so Show and Hide both have to clear the holder.
 */
#pragma once

#include "collection/binder/Controllers.h"
#include "collection/binder/views/BinderView.h"
#include "core/services/cardcategoryicon/CardCategoryLogoResolver.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Image.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/ViewHelper.h"

// A dialog that counts the album's cards which the player has, by their category.
namespace VirtualBinder::Views::CardCategoryOverview {

struct CardCategoryOverviewItemMapping : ViewMapping {
  Field<Image> CardCategoryLogo{this, "CardCategoryLogo"};
  Field<Label> AmountLabel{this, "AmountLabel"};
  Field<Label> NameLabel{this, "NameLabel", Optional};
};

class CardCategoryOverviewItemView : public Qel::Mediation::Mapped<CardCategoryOverviewItemMapping> {
 public:
  void Render(const Models::CardCategoryOverviewItem& item) {
    ui->CardCategoryLogo->SetSprite(LogoResolver->Resolve(item.card_category()));
    ui->AmountLabel->SetText(std::to_string(item.amount()));
    // The category is part of the translation key. Without a translation the label is emptied, so
    // the raw key isn't shown; templates without a name label show just logo and amount.
    const std::string name = "type.card_category." + item.card_category();
    if (ui->NameLabel) ui->NameLabel->SetText(Babel->Has(name) ? Babel->Get(name) : "");
  }

 private:
  Injected<Core::Services::CardCategoryIcon::ICardCategoryLogoResolver> LogoResolver{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

struct CardCategoryOverviewMapping : PopupMapping {
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Transform> ItemHolder{this, "ItemHolder"};
  Field<Template> ItemPrefab{this, "ItemPrefab"};
};

class CardCategoryOverviewView : public PopupView<CardCategoryOverviewMapping>,
                                 public Qel::Sections::ViewBased::ISubSectionView {
 public:
  void Init() override {
    // Button and backdrop send the same signal, so both ways of closing end in Hide.
    UIHelper::DetectClick(*ui->CloseButton, {lifetime, Signals->CloseCardCategoryOverview});
    UIHelper::DetectClick(*ui->BackdropButton, {lifetime, Signals->CloseCardCategoryOverview});
    InitPopup();
  }
  void Show(const Models::CardCategoryOverview& overview) {
    PopIn();
    // Entries may still be there if the dialog is opened again before the former closing has
    // cleared them; without this they would appear twice.
    RemoveEntries();
    for (const auto& item : overview.items())
      Template::Copy(ui->ItemPrefab, &ui->ItemHolder->GetObject())
          .Add<CardCategoryOverviewItemView>()
          ->Render(*item);
  }
  void Hide() {
    // The removal is handed to PopOut instead of being done at once, so that the dialog doesn't
    // empty while it is still visible.
    PopOut([this] { RemoveEntries(); });
  }

 private:
  void RemoveEntries() { Qel::UI::ViewHelper::EmptyTransform(*ui->ItemHolder); }
};

class CardCategoryOverviewMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override {
    // The overview is read at the moment of opening. An album that arrives while the dialog is
    // open isn't shown until the next opening. Show uses the model only during the call and keeps
    // no reference to it.
    listeners
        .Register(Signals->OpenCardCategoryOverview,
                  [this] { View->Show(*BinderController->Info().card_category_overview()); })
        .Register(Signals->CloseCardCategoryOverview, [this] { View->Hide(); });
  }

  Injected<CardCategoryOverviewView> View{this};
  Injected<BinderSignals> Signals{this};
  Injected<Controllers::IBinderController> BinderController{this};
};

}  // namespace VirtualBinder::Views::CardCategoryOverview
