#pragma once

#include "collection/binder/Models.h"

class Context;

namespace VirtualBinder {

// Every request blocks input until it is answered. A refusal is shown, and changes no model.
namespace Controllers {

class IBinderController {
 public:
  virtual ~IBinderController() = default;
  Signal<std::shared_ptr<Models::BurnedCard>> CardBurnedSignal;

  virtual const Models::Items& AllBinderItems() const = 0;  // of all pages, in their order
  virtual const Models::Items& OwnedBinderItems() const = 0;
  virtual Models::BinderInfo& Info() = 0;         // the album loaded last
  virtual bool isSelectedCollection() const = 0;  // whether he has chosen an album since he signed in
  virtual bool WasSelected(const std::string& collection) const = 0;  // ever, on this device
  virtual void RequestList() = 0;                                     // loads the same album again
  // Remembers that the player has chosen this album, and loads it unless it is the current one.
  virtual void RequestList(const std::string& collection) = 0;
  virtual void BurnCard(int cardId) = 0;  // without a question: see `BurnCardService`
};

class IOwnedCardsController {
 public:
  virtual ~IOwnedCardsController() = default;
  virtual Models::OwnedCardsInfo& Info() = 0;
  virtual void Request() = 0;
};

void Bind(Context& context);  // also registers the schemas of their messages

}  // namespace Controllers
}  // namespace VirtualBinder
