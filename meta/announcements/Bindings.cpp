/*
 * Receives announcements from the server and shows them one at a time in a popup. A Show message
 * becomes an entry in the controller's queue and raises AnnouncementSignal, on which the observer
 * takes an entry out, reports it to the server as seen and opens the popup. The popup's callback
 * starts the next round, so a burst of messages is worked off without further signals.
 */
#include "meta/announcements/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "meta/announcements/AnnouncementPopup.h"

namespace Announcements {

namespace {

namespace Message {
constexpr const char *Show = "Announcement.Show", *Seen = "Announcement.Seen";
}

struct AnnouncementSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  AnnouncementSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    const BasicSchema link{{"url", String}, {"label", String}};
    DescriptionFor(Message::Show)
        .Response(
            {{"uid", String}, {"title", String}, {"text", String}, {"image_url", String}, {"link", link}});
    DescriptionFor(Message::Seen).Request({{"uid", String}});
  }
};

class AnnouncementController : public Core::Controllers::Base::ApiController,
                               public Controllers::IAnnouncementController {
  void Seen(const std::string& uid) override { Api->Send(Message::Seen, {{"uid", uid}}); }

  void PostConstruct() override { Listen(Message::Show, &AnnouncementController::OnShow); }
  void OnShow(const ServerEvent& event) {
    // Queued before the signal goes out, because the observer reads the queue while handling it.
    Announcements.Add(Make<Models::Announcement>(event.o));
    AnnouncementSignal.Dispatch();
  }
};

using BootCommand = Core::ModuleBoot<AnnouncementSchemas, AnnouncementObserver>;

}  // namespace

void AnnouncementObserver::PostConstruct() {
  Controller->AnnouncementSignal.AddListener(lifetime, this, &AnnouncementObserver::ShowNext);
}

void AnnouncementObserver::ShowNext() {
  // A signal that comes while a popup is open is ignored here, but its announcement stays queued
  // until the callback below asks again.
  if (busy || Controller->Announcements.IsEmpty()) return;
  RecentAnnouncement = Controller->Announcements.Dequeue();
  busy = true;
  Controller->Seen(RecentAnnouncement->uid());
  PopupPresenter->Show(*RecentAnnouncement, lifetime, [this] {
    // Cleared first, or the call below would return at once and the queue would wait for another
    // message.
    busy = false;
    ShowNext();
  });
}

void Bindings::Perform(Context& context) {
  context.injector.Bind<Controllers::IAnnouncementController>().To<AnnouncementController>().AsSingleton();
  context.injector.Bind<AnnouncementObserver>().AsSingleton();
  context.injector.Bind<Views::AnnouncementPopupPresenter>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::AnnouncementPopupMapping>();
  Class::Names<Views::ImageMapping, Views::LinkMapping>("Announcements");
}

}  // namespace Announcements
