#pragma once

class Context;
class Object;

// The pitch of a classic match with both line-ups, in the 3D scene.
namespace Match::Views::Classic::Playfield {

void Perform(Context& context);
void NameTypes();
void Mount(Object& root);  // of the template "Match/Classic/Playfield"

}  // namespace Match::Views::Classic::Playfield
