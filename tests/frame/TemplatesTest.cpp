#include "engine/resources/Resources.h"
#include "engine/templates/Template.h"
#include "shell/RegisterTypes.h"
#include "tests/support/EngineTest.h"

using TemplatesTest = EngineTest;

// An unknown element, field or style, a missing required field and a wrong value are error lines, which make
// the test fail.
TEST_F(TemplatesTest, EveryFileCanBeOpenedAndCopied) {
  RegisterAllTypes();
  Object& shelf = scene.Create("shelf");
  shelf.SetActive(false);
  auto& resources = Resources::Current();
  for (const std::string& path : resources.All<Template>()) {
    if (const auto file = resources.Load<Template>(path)) Template::CopyAll(file, &shelf);
  }
  EXPECT_FALSE(shelf.Children().empty());
}
