#pragma once

#include "base/signals/Signal.h"

class Context;

// The reminders of coming cups: a box that other screens embed, and the menu that it opens.
namespace Tournament::Views::CupsReminder {

class ICupsReminderMenuPresenter {
 public:
  virtual ~ICupsReminderMenuPresenter() = default;
  Signal<> OpenSignal;
  virtual void Show() = 0;
};

void Bind(Context& context);
void NameTypes();

}  // namespace Tournament::Views::CupsReminder
