/*
 * Binds an entry that does nothing and a box that removes itself. When the section prepares, the
 * mediator has the view switch off its own object and switch on the one that takes its place.
 */
#include "meta/youtubers/Youtubers.h"

#include "engine/inject/Context.h"
#include "meta/youtubers/IEntry.h"

namespace Youtubers {

namespace {

// Lets code that injects an IEntry go on calling it without a check.
class NullEntry : public IEntry {
  void EnterYoutubers() override {}
};

class YoutubersBoxMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Prepare() override { View->Prepare(); }
  Injected<YoutubersBoxView> View{this};
};

}  // namespace

void YoutubersBoxView::Prepare() {
  GetObject().SetActive(false);
  ui->ActiveWhenHidden->SetActive(true);
}

void NullBindings::Perform(::Context& context) {
  context.injector.Bind<IEntry>().To<NullEntry>().AsSingleton();
  context.mediation.Bind<YoutubersBoxView>().To<YoutubersBoxMediator>();
}

void NullBindings::NameTypes() { Class::Names<YoutubersBoxMapping>(); }

}  // namespace Youtubers
