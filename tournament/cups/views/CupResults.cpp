/*
 * Shows a cup's results in two forms, a bracket of numbered slots and an ordered list of matches.
 * Both put the first user of a side into a shared base class, which redraws the user item only
 * when it would look different. CupReady connects the model: the bracket is drawn again as a whole
 * whenever the tree gives notice, while the list gets an ordered collection that goes to its view
 * in Activate and is dropped in Deactivate. Colours and markers depend on whether the stored user
 * is the player himself, so they have to be set after the user.
 */
#include "tournament/cups/views/CupResults.h"

#include "core/controllers/IUserController.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "tournament/cups/models/Filters.h"

namespace Tournament::Views::Cup {

using namespace Qel::UI::ListView;
using Models::CupMatchInfo;

namespace {

// Shows the first player of a side. Each message brings new objects for all players, so this compares what they show:
// drawing an emblem is expensive.
class SideView : public Qel::Mediation::View {
 public:
  // False while the side has no user, so an empty team can't light OwnIndicator.
  bool IsMine() const { return user && UserController->IsMe(user); }

 protected:
  // Has to run before SetUser, which uses item unchecked.
  void Mount(Core::Views::Users::UserItemMapping& ui) {
    item = ui.AddView<Core::Views::Users::UserItemView>();
  }
  void SetUser(std::shared_ptr<Core::Models::User> value) {
    // Two empty sides don't count as the same, so null after null still reaches the item; that is
    // how a fresh one gets emptied. When all three values match, the older user object stays in
    // place.
    const bool looksTheSame = user && value && user->uid() == value->uid() &&
                              user->label() == value->label() &&
                              user->emblem()->Equals(value->emblem().get());
    if (!looksTheSame) item->SetUser(user = std::move(value));
  }

 private:
  Injected<Core::Controllers::IUserController> UserController{this};
  Ref<Core::Views::Users::UserItemView> item;
  std::shared_ptr<Core::Models::User> user;
};

class CupMatchTeamInfoView : public Qel::Mediation::Mapped<CupMatchTeamInfoMapping, SideView> {
 public:
  void PostConstruct() override {
    Mount(*ui->UserItem);
    Render(nullptr);
  }
  // A null team empties the score, switches both indicators off and hides the object, so nothing
  // of an earlier match stays.
  void Render(const Models::CupMatchInfoTeam* team) {
    SetUser(team ? Models::FirstOf(team->users()) : nullptr);
    ui->ScoreText->SetText(team ? std::to_string(team->score()) : "");
    ui->WonIndicator->SetActive(team && team->won());
    ui->LostIndicator->SetActive(team && team->lost());
    GetObject().SetActive(team != nullptr);
  }
};

class CupMatchView : public Qel::Mediation::Mapped<CupMatchMapping, RectTransformItemView<CupMatchInfo>> {
 public:
  void PostConstruct() override {
    for (const auto& team : ui->TeamInfos) teams.push_back(team->AddView<CupMatchTeamInfoView>());
    Clear();
  }
  void Fill(const std::shared_ptr<CupMatchInfo>& match, int) override { Render(match.get()); }
  void Clear() override { Render(nullptr); }

 private:
  void Render(const CupMatchInfo* match) {
    // Counts the views, not the teams of the match: with two views and one team, the second view
    // gets null and hides, while a third team would find no view.
    for (int i = 0; i < std::ssize(teams); ++i)
      teams[i]->Render(match && i < match->teams().Count() ? match->teams()[i].get() : nullptr);
    ui->RunningIndicator->SetActive(match && match->running());
    // Comes after the loop, because IsMine reads the users that were set there.
    ui->OwnIndicator->SetActive(std::ranges::any_of(teams, [](const auto& team) { return team->IsMine(); }));
    GetObject().SetActive(match != nullptr);
  }
  std::vector<Ref<CupMatchTeamInfoView>> teams;
};

}  // namespace

class CupTreeSlotView : public Qel::Mediation::Mapped<CupTreeSlotMapping, SideView> {
 public:
  void PostConstruct() override {
    Mount(*ui->UserItem);
    pop.emplace(*ui->Widget);
  }

  void Show(const Models::CupTreeSlot& slot, const CupTreeMapping& look) {
    constexpr float LostAlpha = 0.35f;
    // Comes first, because IsMine and Lit below ask about the user set here.
    SetUser(Models::FirstOf(slot.users()));
    const bool recedes = slot.lost() && !IsMine();  // the player's own slot stays bright, so that he finds it
    const Color ink = recedes ? *look.LostNameColor : *look.NameColor;
    ui->Ground->SetColor(recedes ? *look.LostColor : Lit(look));
    // The crest fades for every loser, the player included. If he has lost, his slot has a crest
    // at 0.35 but keeps OwnColor and NameColor.
    ui->Crest->SetAlpha(slot.lost() ? LostAlpha : 1);
    ui->LostIndicator->GetObject().SetActive(slot.lost());
    ui->LostIndicator->SetColor(ink);
    if (const auto& name = ui->UserItem->Username) name->SetColor(ink);
    pop->Set(true);
  }
  // The user stays stored, so showing the same one again later needs no redraw.
  void Hide() { pop->Set(false); }
  Color Lit(const CupTreeMapping& look) const { return IsMine() ? *look.OwnColor : *look.OtherColor; }

 private:
  // Optional because it needs ui->Widget, which PostConstruct hands over. Show and Hide use it
  // unchecked.
  std::optional<Qel::UI::Animation::Pop> pop;
};

void CupTreeView::Init() {
  for (const auto& slot : ui->Slots) slots.push_back(slot->AddView<CupTreeSlotView>());
}

void CupTreeView::Render(const Models::CupTree& tree) {
  // Starts with nulls, so a slot that the tree doesn't mention gets hidden below.
  std::vector<const Models::CupTreeSlot*> told(slots.size());
  // With 7 views the numbers 0 to 6 are taken, while -1 and 7 are skipped. If two entries have the
  // same number, the later one counts.
  for (const auto& slot : tree.Slots())
    if (slot->slot() >= 0 && slot->slot() < std::ssize(slots)) told[slot->slot()] = slot.get();
  for (int i = 0; i < std::ssize(slots); ++i) {
    told[i] ? slots[i]->Show(*told[i], *ui) : slots[i]->Hide();
    // There may be fewer ways than slots; the slots at the end then have no lines to colour.
    if (i >= ui->Ways.Count()) continue;
    // Going back to WayColor matters as much as lighting: it clears the colour of an earlier
    // drawing when the slot is now empty or hasn't won.
    const Color color = told[i] && told[i]->won() ? slots[i]->Lit(*ui) : *ui->WayColor;
    for (const auto& line : ui->Ways[i]->Children()) line->Get<Graphic>()->SetColor(color);
  }
}

void CupTreeMediator::CupReady(Controllers::ICupController& cup) {
  // The captured tree is a plain pointer and keeps nothing alive.
  earlyListeners.Register(*cup.CupTree, [this, tree = cup.CupTree.get()] { View->Render(*tree); });
}

RectTransformItemView<CupMatchInfo>* CupMatchesView::AddItemView(RectTransformSlotView& slot) {
  return slot.GetObject().Add<CupMatchView>();
}

void CupMatchesMediator::CupReady(Controllers::ICupController& cup) {
  using Order = Core::Models::Filters::OrderFilter<CupMatchInfo>;
  // Only orders the matches and takes none away. It has to be here before Activate, which uses
  // matches unchecked.
  matches.emplace(cup.CupMatches, List<Filtered::Filter>{std::make_shared<Order>(
                                      std::make_shared<Models::Filters::CupMatchesComparer>())});
}

void CupMatchesMediator::Activate() {
  View->InitCollection(matches->Items);
  View->ScrollBack();
}

void CupMatchesMediator::Deactivate() {
  matches.reset();
  View->CleanUp();
}

}  // namespace Tournament::Views::Cup
