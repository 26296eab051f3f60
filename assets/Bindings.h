#pragma once

class Context;

// What the assets give to a scene's context. The scene itself binds `Services::ICurrentSession` and the
// certificate check (`Qel::Remote::PinnedCertificatesHandler`).
namespace Assets::Bindings {

void Perform(Context& context);  // every scene

}  // namespace Assets::Bindings
