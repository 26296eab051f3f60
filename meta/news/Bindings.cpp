#include "meta/news/Bindings.h"

#include "core/controllers/base/ApiController.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "meta/news/NewsBox.h"

namespace News {

namespace {

namespace Message {
constexpr const char *Update = "News.Update", *MarkAllAsRead = "News.MarkAllAsRead";
}

struct NewsSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  NewsSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    const BasicSchema teaser{
        {"article_uid", String}, {"title", String}, {"date", String}, {"image_url", String}};
    DescriptionFor(Message::Update).Response({{"total", Integer}, {"unread", Integer}, {"teaser", teaser}});
    DescriptionFor(Message::MarkAllAsRead);
  }
};

class NewsController : public Core::Controllers::Base::ApiController, public Controllers::INewsController {
  Models::SummaryInfo& Info() override { return info; }
  void MarkAllAsRead() override { Api->Send(Message::MarkAllAsRead); }

  void PostConstruct() override { Listen(Message::Update, &NewsController::OnUpdate); }
  void OnUpdate(const Qel::Remote::ServerEvent& event) { info.Update(event.o); }
  Models::SummaryInfo info;
};

class AppEntry : public Service, public IEntry {
  void EnterNews() override {
    Controller->MarkAllAsRead();
    WebViews->EnterNews();
  }
  Injected<Controllers::INewsController> Controller{this};
  Injected<Services::IWebViews> WebViews{this};
};

class BootCommand : public Command {
  void Execute() override { RealtimeApi->SchemaFascade.AddSchemaProvider(std::make_shared<NewsSchemas>()); }
  Injected<Qel::Remote::IRealtimeApi> RealtimeApi{this};
  Injected<Controllers::INewsController> Controller{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  context.injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  context.injector.Bind<Controllers::INewsController>().To<NewsController>().AsSingleton();
  context.injector.Bind<Views::NewsBoxSignals>().AsSingleton();
  context.mediation.Bind<Views::NewsBoxView>().To<Views::NewsBoxMediator>();
  context.mediation.Bind<Views::PopoverView>().To<Views::PopoverMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Name<Views::NewsBoxMapping>("NewsBoxMapping");
  Class::Name<Views::PopoverMapping>("News.PopoverMapping");
}

}  // namespace News
