/*
 * Declares how the bracket and the match list are wired to the objects of their layouts, with a
 * view and a mediator for each. The mappings name the layout objects, the views write to them, and
 * the mediators pass on what the cup controller delivers. The views of single slots and matches
 * are defined in the .cpp, so only the outer views are visible to others.
 */
#pragma once

#include "core/models/evented/EventCollectionFilter.h"
#include "core/views/users/UserItemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/listview/RectTransformListView.h"
#include "tournament/cups/views/Cup.h"

// Who has beaten whom: as a bracket, and as a list of matches.
namespace Tournament::Views::Cup {

struct CupTreeSlotMapping : Qel::Mediation::ViewMapping {
  // The slot's Pop is built on this group and shows or hides it.
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<Core::Views::Users::UserItemMapping> UserItem{this, "UserItem"};
  Field<Graphic> LostIndicator{this, "LostIndicator"};
  Field<Graphic> Ground{this, "Ground"};
  Field<CanvasGroup> Crest{this, "Crest"};  // fades when the player has lost
};

struct CupTreeMapping : Qel::Mediation::ViewMapping {
  // The order matters: the entry at position 3 shows the slot numbered 3, so moving entries moves
  // players within the bracket.
  Fields<CupTreeSlotMapping> Slots{this, "Slots"};  // by the server's numbers
  // The way at a position belongs to the slot at the same position. Each child needs a Graphic,
  // which gets the colour.
  Fields<Object> Ways{this, "Ways"};  // the lines from each slot to the next, lit for who has won
  // OwnColor and OtherColor serve both the ground of a slot and the way it has won. LostColor is
  // for the ground of losers other than the player himself.
  Field<Color> OwnColor{this, "OwnColor"}, OtherColor{this, "OtherColor"}, LostColor{this, "LostColor"};
  // The name and the lost indicator share the same one of these two.
  Field<Color> NameColor{this, "NameColor"}, LostNameColor{this, "LostNameColor"};
  Field<Color> WayColor{this, "WayColor"};  // while it isn't lit
};

// Only declared here, since its base class is local to the .cpp.
class CupTreeSlotView;
class CupTreeView : public Qel::Mediation::Mapped<CupTreeMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Has to run before Render: without it there are no slot views, and every number in the tree
  // counts as out of range.
  void Init() override;
  void Render(const Models::CupTree& tree);

 private:
  std::vector<Ref<CupTreeSlotView>> slots;
};

class CupTreeMediator : public SubMediator {
  void CupReady(Controllers::ICupController& cup) override;
  Injected<CupTreeView> View{this};
};

struct CupMatchTeamInfoMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> UserItem{this, "UserItem"};
  Field<Label> ScoreText{this, "ScoreText"};
  Field<Object> WonIndicator{this, "WonIndicator"}, LostIndicator{this, "LostIndicator"};
};
struct CupMatchMapping : Qel::Mediation::ViewMapping {
  Field<Object> RunningIndicator{this, "RunningIndicator"};
  Field<Object> OwnIndicator{this, "OwnIndicator"};
  // The number of entries is the most sides a match can show; they are filled in the order of the
  // match's teams.
  Fields<CupMatchTeamInfoMapping> TeamInfos{this, "TeamInfos"};
};
struct CupMatchesMapping : Qel::UI::ListView::RectTransformListMapping {};

class CupMatchesView : public Qel::UI::ListView::RectTransformListView<Models::CupMatchInfo>,
                       public Qel::Sections::ViewBased::ISubSectionView {
  void Init() override {}
  Qel::UI::ListView::RectTransformItemView<Models::CupMatchInfo>* AddItemView(
      Qel::UI::ListView::RectTransformSlotView& slot) override;
};

class CupMatchesMediator : public SubMediator {
  void CupReady(Controllers::ICupController& cup) override;
  void Activate() override;
  void Deactivate() override;

  using Filtered = Core::Models::Evented::EventCollectionFilter<Models::CupMatchInfo>;
  Injected<CupMatchesView> View{this};
  // Filled in CupReady and emptied in Deactivate, so it holds a value only between the two.
  std::optional<Filtered> matches;
};

}  // namespace Tournament::Views::Cup
