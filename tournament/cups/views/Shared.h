/*
 * Declares two small views that turn parts of a cup into pictures, text and switched objects, each
 * with the mapping that names its scene objects. Both set a starting state in PostConstruct, so a
 * host can add them before it has a cup, and then wait for Render with the real data. Their words
 * come from injected localizers.
 */
#pragma once

#include "core/localizers/PlayerRestrictionLocalizer.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/render/Sprite.h"
#include "engine/templates/Field.h"
#include "engine/ui/Image.h"
#include "tournament/cups/CupLocalizer.h"

// What lobbies, reminders and the cup screen all show of a cup.
namespace Tournament::Views {

struct CupBrandMapping : Qel::Mediation::ViewMapping {
  // Not a mapping itself: it hands the owner on to its two fields, so that both sprites belong to
  // the enclosing mapping.
  struct Pictures {
    Pictures(CupBrandMapping* owner, const char* icon, const char* color)
        : Icon(owner, icon), Color(owner, color) {}
    Field<Sprite> Icon, Color;
  };
  Field<Image> BrandIcon{this, "BrandIcon"}, BrandColorBg{this, "BrandColorBg"};
  // A scene may leave the label out, so Show tests it before writing the name.
  Field<Label> BrandLabel{this, "BrandLabel", Optional};
  Pictures Fallback{this, "FallbackSprite", "FallbackColorSprite"};
  Pictures Unlimited{this, "UnlimitedSprite", "UnlimitedColorSprite"};
  Pictures EightRandom{this, "EightRandomSprite", "EightRandomColorSprite"};
  Pictures PickFromRandom{this, "PickFromRandomSprite", "PickFromRandomColorSprite"};
  Pictures TwoVsTwo{this, "TwoVsTwoSprite", "TwoVsTwoColorSprite"};
  Pictures SingleTeam{this, "SingleTeamSprite", "SingleTeamColorSprite"};
  Pictures SingleEdition{this, "SingleEditionSprite", "SingleEditionColorSprite"};
  Pictures Youtuber{this, "YoutuberSprite", "YoutuberColorSprite"};
  Pictures Evolution{this, "EvolutionSprite", "EvolutionColorSprite"};
  Pictures DoubleCoins{this, "DoubleCoinsSprite", "DoubleCoinsColorSprite"};
};

class CupBrandView : public Qel::Mediation::Mapped<CupBrandMapping> {
 public:
  // Goes to Show directly and not through Render, so the localizer isn't asked for a name when
  // there is no brand.
  void PostConstruct() override { Clear(); }
  void Render(const std::string& cupBrand) { Show(cupBrand, Localizer->Brand(cupBrand)); }
  void Clear() { Show("", ""); }

 private:
  void Show(std::string_view brand, const std::string& name);
  Injected<Localizers::ICupLocalizer> Localizer{this};
};

struct CupRestrictionMapping : Qel::Mediation::ViewMapping {
  Field<Label> Overview{this, "Overview"}, Violation{this, "Violation"};
  Field<Object> OverviewHolder{this, "OverviewHolder"};
  // Needs a test before use, as both methods of the view do, because a scene may lack it.
  Field<Object> UnrestrictedHolder{this, "UnrestrictedHolder", Optional};
  // One of these three is shown.
  Field<Object> ViolationHolder{this, "ViolationHolder"};
  Field<Object> NoViolationHolder{this, "NoViolationHolder"};
  Field<Object> NotYetJoinableHolder{this, "NotYetJoinableHolder"};
};

// Who may enter a cup, and whether this player may.
class CupRestrictionView : public Qel::Mediation::Mapped<CupRestrictionMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::Cup& cup);

 private:
  Injected<Core::Localizers::IPlayerRestrictionLocalizer> PlayerRestrictionLocalizer{this};
};

}  // namespace Tournament::Views
