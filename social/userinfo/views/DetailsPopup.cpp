/*
 * Draws one page of a season's list in a popup, with a row type for each kind of item.
 * DetailsPopupMediator listens to the lists; when one brings a page, it becomes the current list,
 * InitPopup prepares rows of its kind and Render fills them. Rows that are still lacking come from
 * Update, one in a frame, out of the items that Render stored. The page buttons act on the current
 * list, whose answer takes the same path again. The title travels apart from the pages, through
 * EntitleSignal.
 */
#include "social/userinfo/views/DetailsPopup.h"

#include "cards/shared/views/FlatCards.h"
#include "cards/shared/views/RewardCards.h"
#include "core/services/ICardRepository.h"
#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"
#include "meta/achievements/RewardViews.h"

namespace UserInfo::Views::OwnProfile {

using namespace Core::Views::Users;
using namespace Models;
using namespace Qel::UI;
using namespace Shared::Views::DialogCard;
using Controllers::IGetItemsController;

namespace {

// Shared frame of the rows. Render is final and does the cast, the hiding and the date, so a
// concrete row only implements Draw and gets an item that is there and of its own type.
template <class Mapping, class Item>
class ItemViewOf : public Qel::Mediation::Mapped<Mapping, ItemView> {
 private:
  virtual void Draw(const Item& item) = 0;
  void Render(const Qel::Models::Model* any) final {
    // The cast gives null both for no item and for an item of another type, so the one test below
    // covers both.
    const auto* item = dynamic_cast<const Item*>(any);
    // Set in both directions, because a row that was hidden on a short page is used again on a
    // longer one.
    this->GetObject().SetActive(item != nullptr);
    if (!item) return;
    this->ui->DateText->SetText(item->date());
    Draw(*item);
  }
};

// ItemViewOf writes DateText through its Mapping parameter, so the mapping of each row here
// derives from this one.
struct DatedItemMapping : ItemMapping {
  Field<Label> DateText{this, "DateText"};
};

struct AchievementItemMapping : DatedItemMapping {
  Field<Label> NameText{this, "NameText"};
  Field<Achievements::Views::AchievementTypeMapping> Type{this, "Type"};
};

class AchievementItemView : public ItemViewOf<AchievementItemMapping, AchievementInfo> {
  void PostConstruct() override { typeView = ui->Type->AddView<Achievements::Views::AchievementTypeView>(); }
  void Draw(const AchievementInfo& item) override {
    ui->NameText->SetText(item.name());
    typeView->Render(item.type() == "emblem_option" ? "" : item.type());  // it has no icon of its own here
  }
  Ref<Achievements::Views::AchievementTypeView> typeView;
};

struct MatchTeamMapping : Qel::Mediation::ViewMapping {
  Field<UserItemMapping> User{this, "User"};
  Field<Label> ScoreText{this, "ScoreText"};
  Field<Object> WonIndicator{this, "WonIndicator"};
};

// One side of a match. A null team hides the whole side.
class MatchTeamView : public Qel::Mediation::Mapped<MatchTeamMapping> {
 public:
  void PostConstruct() override { userView = ui->User->AddView<UserItemView>(); }
  void Render(const PlayedMatchInfo::Team* team) {
    GetObject().SetActive(team != nullptr);
    if (!team) return;
    userView->SetUser(team->user());
    ui->ScoreText->SetText(TypeLocalizer->HumanNumber(team->score()));
    ui->WonIndicator->SetActive(team->won());
  }

 private:
  Ref<UserItemView> userView;
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

// Both sides share one mapping type, so left and right are drawn by the same MatchTeamView code.
struct MatchItemMapping : DatedItemMapping {
  Field<MatchTeamMapping> LeftTeam{this, "LeftTeam"}, RightTeam{this, "RightTeam"};
  Field<GameModeMapping> GameMode{this, "GameMode"};
  Field<Object> FriendlyIndicator{this, "FriendlyIndicator", Optional};
};

class MatchItemView : public ItemViewOf<MatchItemMapping, PlayedMatchInfo> {
  void PostConstruct() override {
    gameModeView = ui->GameMode->AddView<GameModeView>();
    left = ui->LeftTeam->AddView<MatchTeamView>();
    right = ui->RightTeam->AddView<MatchTeamView>();
  }
  void Draw(const PlayedMatchInfo& item) override {
    const auto& teams = item.teams();
    gameModeView->Render(item.game_type());
    // The left side gets the first team and the right side the last: with two teams, indexes 0 and
    // 1. Without teams both get null and hide; the test also keeps the right side from index -1.
    left->Render(teams.IsEmpty() ? nullptr : teams[0].get());
    right->Render(teams.IsEmpty() ? nullptr : teams[teams.Count() - 1].get());
    // An optional field may be absent from the prefab, so it's tested before use.
    if (ui->FriendlyIndicator) ui->FriendlyIndicator->SetActive(item.friendly());
  }
  Ref<GameModeView> gameModeView;
  Ref<MatchTeamView> left, right;
};

struct CodeItemMapping : DatedItemMapping {
  Field<Label> CodeText{this, "CodeText"};
  Field<Classic::ClassicCardMapping> Card{this, "Card"};
  Field<Label> TypeText{this, "TypeText", Optional};
};

class CodeItemView : public ItemViewOf<CodeItemMapping, EnteredCodeInfo> {
  void PostConstruct() override { cardView = ui->Card->AddView<Classic::ClassicCardView>(); }
  void Draw(const EnteredCodeInfo& item) override {
    ui->CodeText->SetText(item.code());
    if (ui->TypeText) ui->TypeText->SetText(item.type());
    // There are two ways to no card: the item names no image, or the repository gives null for it.
    // Both end in Hide, which also removes the card that a reused row showed for its former item.
    const auto card = item.HasCardImage() ? CardRepo->Get(item.card_image()) : nullptr;
    card ? cardView->Show(card) : cardView->Hide();
  }
  Ref<Classic::ClassicCardView> cardView;
  Injected<Core::Services::ICardRepository> CardRepo{this};
};

struct RewardCardMapping : Qel::Mediation::ViewMapping {
  Field<DialogCardMapping> Card{this, "Card"};
};

struct DailyTaskItemMapping : DatedItemMapping {
  Field<Label> TitleText{this, "TitleText"}, DescriptionText{this, "DescriptionText"};
  Field<Object> RewardCoinsHolder{this, "RewardCoinsHolder"};
  Field<Label> RewardCoinsText{this, "RewardCoinsText"};
  Field<Object> RewardCardsHolder{this, "RewardCardsHolder"};
  Field<Template> RewardCardPrefab{this, "RewardCardPrefab"};
};

class DailyTaskItemView : public ItemViewOf<DailyTaskItemMapping, CompletedDailyTaskInfo> {
  void Draw(const CompletedDailyTaskInfo& item) override {
    ui->TitleText->SetText(item.title());
    ui->DescriptionText->SetText(item.desc());
    ui->RewardCoinsHolder->SetActive(item.HasRewardCoins());
    // The text is emptied when there are no coins, so a reused row doesn't keep the amount of its
    // former item.
    ui->RewardCoinsText->SetText(item.HasRewardCoins() ? TypeLocalizer->HumanNumber(item.reward_coins())
                                                       : "");
    ui->RewardCardsHolder->SetActive(item.HasRewardCards());
    ::Shared::Views::ShowRewardCards<RewardCardMapping>(*ui->RewardCardsHolder, ui->RewardCardPrefab,
                                                        item.reward_cards(), *CardRepository);
  }
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
};

}  // namespace

// Splits the width that the gaps leave among the columns. With a viewport of 1000, 3 columns and a
// gap of 40, that is (1000 - 80) / 3 = 306.67, floored to 306; the row then takes 998. Rounding up
// would make it wider than the viewport. ItemCountHorizontal is the divisor, so it mustn't be 0.
void ItemView::ResizeGrid(GridLayoutGroup& grid, float viewportWidth) const {
  const float columns = static_cast<float>(ui->ItemCountHorizontal);
  const Vector2 gap{static_cast<float>(ui->SpacingHorizontal), static_cast<float>(ui->SpacingVertical)};
  grid.SetCellSize(
      {std::floor((viewportWidth - (columns - 1) * gap.x) / columns), static_cast<float>(ui->ItemHeight)});
  grid.SetGap(gap);
  // Only the vertical gap is repeated as padding, above the first row and below the last; the
  // width computed above leaves no room for padding at the sides.
  grid.SetPadding({.top = gap.y, .bottom = gap.y});
}

// Has to run before Pages, Render and Hide are used, since they dereference pages and pop, which
// are set here.
void DetailsPopupView::Init() {
  pages = ui->Pages->AddView<Core::Views::Paging::PageButtonsView>();
  for (Button* button : {&*ui->CloseButton, &*ui->BackdropButton})
    UIHelper::DetectClick(*button, {lifetime, CloseSignal});
  pop.emplace(*ui->Popup);
  ui->Backdrop->SetActive(false);
}

// Called when a list is asked for, not for each page, so the title stays while the user turns
// pages.
void DetailsPopupView::EntitlePopup(DetailItemType kind, const std::string& seasonLabel) {
  ui->TitleText->SetText(UserDetailsLocalizer->DetailPopupTitle(kind, seasonLabel));
}

// For the same kind the rows are kept and only filled anew. For another kind they are all thrown
// away, because a row can draw just one type of item.
void DetailsPopupView::InitPopup(DetailItemType kind) {
  if (kind == currentItemType) return;
  // Must come before AddItemView, which chooses the prefab by it.
  currentItemType = kind;
  ViewHelper::EmptyTransform(*ui->ItemsHolder);
  // Goes together with emptying the holder, or the vector would still refer to the removed rows.
  detailItemViews.clear();
  // One row is made even for an empty page, because the grid's measures are fields of the row's
  // mapping and can be read only from an existing row.
  AddItemView();
  detailItemViews.front()->ResizeGrid(*ui->ItemsGrid, ui->ViewportDimension->Width());
}

void DetailsPopupView::AddItemView() {
  const auto copy = [this](const Field<Template>& source) -> Object& {
    return ViewHelper::AddChild(&*ui->ItemsHolder, source);
  };
  // The row type has to fit the type of the page's items; otherwise the cast in ItemViewOf fails
  // and the row stays hidden. Completed daily tasks take the default branch.
  switch (currentItemType) {
    case DetailItemType::Achievement:
      return detailItemViews.push_back(copy(ui->AchievementPrefab).Add<AchievementItemView>());
    case DetailItemType::PlayedMatch:
      return detailItemViews.push_back(copy(ui->PlayedMatchPrefab).Add<MatchItemView>());
    case DetailItemType::EnteredCode:
      return detailItemViews.push_back(copy(ui->EnteredCodePrefab).Add<CodeItemView>());
    default:
      return detailItemViews.push_back(copy(ui->DailyTaskPrefab).Add<DailyTaskItemView>());
  }
}

void DetailsPopupView::Render(const PageInfo& page, DetailItemsPage::AnyItems pageItems) {
  // Kept in the view, because Update reads them in later frames.
  items = std::move(pageItems);
  ui->Backdrop->SetActive(true);
  pop->Set(true);
  pages->Render(pages->NoPage, page.prev(), page.next(), page.num_pages());
  ui->Pages->CurrentPageText->SetText(UserDetailsLocalizer->Page(&page));
  // Rows beyond the page get null and hide: with 10 rows and 3 items, rows 3 to 9. With 3 rows and
  // 10 items, Update adds the other 7.
  for (std::size_t i = 0; i < detailItemViews.size(); ++i)
    detailItemViews[i]->Render(i < items.size() ? items[i].get() : nullptr);
  ui->EmptyIndicator->SetActive(items.empty());
  ui->EmptyPlaces->SetActive(!items.empty());
  // Each page starts from the same scroll position, whatever the offset in the page before.
  ui->ItemsScrollRect->SetPosition({0, 1});
}

// Adds the missing rows one in each frame while the popup fades in.
void DetailsPopupView::Update() {
  // Taken before the row is added, so it is the index of both the new row and its item.
  const std::size_t index = detailItemViews.size();
  if (index >= items.size()) return;
  AddItemView();
  detailItemViews[index]->Render(items[index].get());
}

// Rows and items stay, so opening the same kind again needs no new rows.
void DetailsPopupView::Hide() {
  pop->Set(false);
  ui->Backdrop->SetActive(false);
}

void DetailsPopupMediator::Init() {
  for (IGetItemsController* list : Lists->All())
    earlyListeners.Register(list->ItemsOnPage(), [this, list] { OnPage(*list); });
  // Makes a handler for one page button. It looks up the current list at the moment of the click,
  // so the handlers needn't be registered again when another list opens. Before the first page
  // there is no list and a click does nothing.
  const auto turn = [this](void (IGetItemsController::*to)()) {
    return [this, to] {
      if (currentItemsController) (currentItemsController->*to)();
    };
  };
  auto& pages = View->Pages();
  listeners.Register(pages.FirstPageSignal, turn(&IGetItemsController::FirstPage))
      .Register(pages.PreviousPageSignal, turn(&IGetItemsController::PrevPage))
      .Register(pages.NextPageSignal, turn(&IGetItemsController::NextPage))
      .Register(pages.LastPageSignal, turn(&IGetItemsController::LastPage))
      .Register(View->CloseSignal, &*View, &DetailsPopupView::Hide)
      .Register(View->EntitleSignal, &*View, &DetailsPopupView::EntitlePopup);
}

void DetailsPopupMediator::OnPage(IGetItemsController& list) {
  // From here on the page buttons turn the pages of this list.
  currentItemsController = &list;
  const DetailItemsPage& page = list.ItemsOnPage();
  // InitPopup goes first: Render fills existing rows, and these must already be of the page's
  // kind.
  View->InitPopup(page.ItemType());
  View->Render(*page.page(), page.Items());
}

// Most of these mappings are in the unnamed namespace above, so no other source file could name
// them here.
void NameDetailsPopupTypes() {
  Class::Names<DetailsPopupMapping, AchievementItemMapping, MatchItemMapping, MatchTeamMapping,
               CodeItemMapping, DailyTaskItemMapping, RewardCardMapping>("UserInfo");
}

}  // namespace UserInfo::Views::OwnProfile
