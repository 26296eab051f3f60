/*
 * Measures three kinds of frames: 30 textured quads drawn with bare OpenGL ES calls, the same
 * places and pictures as RawImage cards under a canvas, and 500 labelled panels of which one label
 * changes. PlaceOf and PictureOf feed both card benchmarks, so that their times can be compared.
 * Each benchmark makes a Drawing first, because GL calls need the context that comes with its
 * window. Each round ends with glFinish, so that the time covers the finished drawing and not just
 * the queueing of commands.
 */
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <array>
#include <memory>
#include <vector>

#include "engine/RegisterTypes.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "engine/render/Surface.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"

// What a hand of cards costs through the whole engine, beside the same quads drawn with bare calls.

namespace {

constexpr int Width = 1920, Height = 1440, Columns = 8, Count = 30;
constexpr float CardWidth = 240, CardHeight = 336;
constexpr int PictureWidth = 256, PictureHeight = 357;

Rect PlaceOf(int card) {
  // Eight cards fill the width, and rows lie 20 apart: card 10 is in column 2 of row 1, at x = 480
  // and y = 356.
  return {static_cast<float>(card % Columns) * CardWidth,
          static_cast<float>(card / Columns) * (CardHeight + 20), CardWidth, CardHeight};
}

Pixels PictureOf(int card) {
  Pixels pixels{PictureWidth, PictureHeight, std::vector<std::uint32_t>(PictureWidth * PictureHeight)};
  for (std::size_t i = 0; i < pixels.rgba.size(); ++i) {
    // The shift binds tighter than the "|": the upper 24 bits of the sum become colour noise, and
    // the free top byte takes full alpha.
    pixels.rgba[i] =
        0xFF000000 | static_cast<std::uint32_t>(i * 2654435761u + static_cast<unsigned>(card)) >> 8;
  }
  return pixels;
}

struct Drawing {
  // The lambda runs before the runtime is constructed, so the types are registered by then. The
  // window opens afterwards, in the constructor's body, and needs a runtime that isn't headless.
  Runtime runtime{[] {
    RegisterEngineTypes();
    RuntimeOptions options;
    options.headless = false;
    return options;
  }()};
  Drawing() { runtime.System<Screen>().Open("bench", Width, Height, Screen::Kind::Hidden); }
};

GLuint Compile(GLenum kind, const char* source) {
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  return shader;
}

void DrawBareQuads(benchmark::State& state) {
  Drawing drawing;
  const GLuint program = glCreateProgram();
  // "#version" has to stand on the very first line of a shader, so the raw string begins with it.
  // One vec4 carries the position in xy and the texture coordinates in zw.
  glAttachShader(program, Compile(GL_VERTEX_SHADER, R"(#version 300 es
    layout(location = 0) in vec4 corner;
    out vec2 uv;
    void main() { gl_Position = vec4(corner.xy, 0.0, 1.0); uv = corner.zw; })"));
  glAttachShader(program, Compile(GL_FRAGMENT_SHADER, R"(#version 300 es
    precision mediump float;
    uniform sampler2D picture;
    in highp vec2 uv;
    out vec4 fragment;
    void main() { fragment = texture(picture, uv); })"));
  glLinkProgram(program);

  // One texture for each card, and a last one, at index Count, that is drawn into.
  std::vector<GLuint> textures(Count + 1);
  glGenTextures(Count + 1, textures.data());
  for (int i = 0; i <= Count; ++i) {
    const bool isTarget = i == Count;
    glBindTexture(GL_TEXTURE_2D, textures[i]);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, isTarget ? Width : PictureWidth,
                   isTarget ? Height : PictureHeight);
    // The pictures shrink from 256 by 357 to 240 by 336, so this is the filter that applies.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    if (!isTarget) {
      glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, PictureWidth, PictureHeight, GL_RGBA, GL_UNSIGNED_BYTE,
                      PictureOf(i).rgba.data());
    }
  }
  GLuint target = 0, buffer = 0;
  glGenFramebuffers(1, &target);
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, textures[Count], 0);
  std::vector<std::array<float, 16>> corners;
  for (int i = 0; i < Count; ++i) {
    const Rect place = PlaceOf(i);
    // From pixels to clip space, which runs from -1 to 1: card 1 reaches from 240 to 480, which
    // gives -0.75 and -0.5.
    const float left = place.x / Width * 2 - 1, right = place.Right() / Width * 2 - 1;
    const float bottom = place.y / Height * 2 - 1, top = place.Top() / Height * 2 - 1;
    // Four corners in the order of a triangle strip, each as x, y, u, v. The top has v = 0, so the
    // first row of pixels ends up there.
    corners.push_back({left, bottom, 0, 1, left, top, 0, 0, right, bottom, 1, 1, right, top, 1, 0});
  }
  glGenBuffers(1, &buffer);
  glBindBuffer(GL_ARRAY_BUFFER, buffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof corners[0]), corners.data(),
               GL_STATIC_DRAW);
  // Takes its data from the buffer bound at this moment, so the binding has to come first. Stride
  // 0 means that vertices of four floats follow each other without gaps.
  glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, 0, nullptr);
  glEnableVertexAttribArray(0);
  glViewport(0, 0, Width, Height);
  glUseProgram(program);
  glEnable(GL_BLEND);
  // The blending for premultiplied alpha. These pictures are opaque and simply replace what is
  // below, but the blending is still switched on.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  for (auto _ : state) {
    glClear(GL_COLOR_BUFFER_BIT);
    for (int i = 0; i < Count; ++i) {
      glBindTexture(GL_TEXTURE_2D, textures[i]);
      // Each card owns four vertices in the shared buffer: card 2 draws 8 to 11.
      glDrawArrays(GL_TRIANGLE_STRIP, i * 4, 4);
    }
    glFinish();
  }
}
// Counts the processor time of all threads in the process, not just of the one that runs the loop.
BENCHMARK(DrawBareQuads)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

void DrawCards(benchmark::State& state) {
  Drawing drawing;
  drawing.runtime.System<CanvasRenderer>();
  Scene& scene = drawing.runtime.System<Scene>();
  Object& canvas = scene.Create("Canvas");
  canvas.Add<Canvas>();
  Object& hand = scene.Create("Hand", &canvas);
  for (int i = 0; i < Count; ++i) {
    Object& card = scene.Create("Card", &hand);
    const Rect place = PlaceOf(i);
    card.transform.SetSizeDelta(place.Size());
    // PlaceOf counts from a corner of the screen, the anchored position from its centre. The
    // centre of card 0, at (120, 168), becomes (-840, -552).
    card.transform.SetAnchoredPosition(place.Centre() - Vector2{Width, Height} / 2);
    card.Add<RawImage>()->SetTexture(std::make_shared<Texture>("card", PictureOf(i)));
  }
  float shift = 0;
  for (auto _ : state) {
    // Switches between 1 and 0, so that the position differs from the last frame's in each round.
    shift = shift == 0 ? 1 : 0;
    hand.transform.SetAnchoredPosition({shift, 0});  // everything moves
    drawing.runtime.Frame();
    glFinish();
  }
}
BENCHMARK(DrawCards)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

// A thousand panels, labels and buttons, and one of them that changes.
void DrawOneChange(benchmark::State& state) {
  Drawing drawing;
  drawing.runtime.System<CanvasRenderer>();
  Scene& scene = drawing.runtime.System<Scene>();
  const Theme& theme = drawing.runtime.System<Theme>();
  Object& canvas = scene.Create("Canvas");
  canvas.Add<Canvas>();
  Label* last = nullptr;
  for (int i = 0; i < 500; ++i) {
    Object& panel = scene.Create("Panel", &canvas);
    panel.transform.SetSizeDelta({80, 40});
    // 20 panels in a row and 25 rows: panel 21 lies at (-760, -550).
    panel.transform.SetAnchoredPosition(
        {static_cast<float>(i % 20) * 90 - 850, static_cast<float>(i / 20) * 50 - 600});
    panel.Add<Surface>()->SetStyle(theme.FindStyle("primary"));
    last = scene.Create("Label", &panel).Add<Label>();
    last->SetSize(30);
    last->SetText("Play");
  }
  int count = 0;
  for (auto _ : state) {
    // The number grows in each round, so the label never gets the text it already has.
    last->SetText(std::to_string(++count));
    drawing.runtime.Frame();
    glFinish();
  }
}
BENCHMARK(DrawOneChange)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

}  // namespace
