#include "social/userinfo/Bindings.h"

#include "engine/inject/Context.h"
#include "social/userinfo/UserInfoBoxView.h"

namespace UserInfo {

void Bindings::Perform(Context& context) {
  context.mediation.Bind<Views::UserInfoBoxView>().To<Views::UserInfoBoxMediator>();
}

void Bindings::NameTypes() { Class::Name<Views::UserInfoBoxMapping>("UserInfoBoxMapping"); }

}  // namespace UserInfo
