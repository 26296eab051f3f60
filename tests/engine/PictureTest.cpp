#include <gtest/gtest.h>

#include "engine/render/Atlas.h"
#include "engine/render/Mesh.h"
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"

namespace {

// Wide as the texels say, in points of the atlas.
float Width(const Mesh& mesh) {
  return (mesh.vertices[2].texel.x - mesh.vertices[0].texel.x) * Atlas::PageSize;
}

TEST(Picture, AsATextureIsDrawnForTheSizeInWhichItIsSeen) {
  auto crest = std::make_shared<Texture>(
      Picture::Parse(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400"/>)", "crest"));
  EXPECT_EQ(crest->Width(), 400);
  Atlas atlas;
  Mesh mesh;
  mesh.atlas = &atlas;
  mesh.pointSize = 0.5f;
  mesh.AddQuad(crest, Rect{0, 0, 20, 20}, Rect{0, 0, 1, 1}, Color::White);
  EXPECT_NEAR(Width(mesh), 40, 0.01);
  mesh.Clear();
  mesh.AddQuad(crest, Rect{0, 0, 20, 20}, Rect{0.5, 0, 0.5, 1}, Color::White);  // its right half, stretched
  EXPECT_NEAR(Width(mesh), 40, 0.01);
}

}  // namespace
