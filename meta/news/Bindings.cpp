/*
 * Sets up the news module: describes its messages, keeps the summary that the server sends, and
 * binds the interfaces to their classes. Views and mediators reach the controller through its
 * interface and read the one summary inside it. Entering the news marks the articles as read and
 * opens the web view. `BootCommand` is bound to the context's start and names the schemas and the
 * controller.
 */
#include "meta/news/Bindings.h"

#include "core/ModuleBoot.h"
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

  // Updates go into the same `info` object, so the reference from `Info()` stays valid and those
  // who registered on it hear of later changes.
  void PostConstruct() override { Listen(Message::Update, info); }
  Models::SummaryInfo info;
};

class AppEntry : public Service, public IEntry {
  void EnterNews() override {
    // Doesn't wait for an answer: the web view is opened right after the message has been handed
    // over.
    Controller->MarkAllAsRead();
    WebViews->EnterNews();
  }
  Injected<Controllers::INewsController> Controller{this};
  Injected<Services::IWebViews> WebViews{this};
};

using BootCommand = Core::ModuleBoot<NewsSchemas, Controllers::INewsController>;

}  // namespace

void Bindings::Perform(Context& context) {
  context.injector.Bind<IEntry>().To<AppEntry>().AsSingleton();
  context.injector.Bind<Controllers::INewsController>().To<NewsController>().AsSingleton();
  // One instance for both sides: the popover's buttons dispatch on it and the box's mediator
  // listens to it. With separate instances the clicks would reach nobody.
  context.injector.Bind<Views::NewsBoxSignals>().AsSingleton();
  context.mediation.Bind<Views::NewsBoxView>().To<Views::NewsBoxMediator>();
  context.mediation.Bind<Views::PopoverView>().To<Views::PopoverMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Names<Views::NewsBoxMapping>();
  Class::Names<Views::PopoverMapping>("News");
}

}  // namespace News
