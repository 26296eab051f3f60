#include "engine/render/Device.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <mutex>
#include <stdexcept>
#include <string>

#include "engine/render/Atlas.h"
#include "engine/render/Picture.h"

namespace {

constexpr char VertexShader[] = R"(#version 300 es
uniform mat4 view;
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 color;
out vec2 at;
out vec4 ink;
void main() {
  gl_Position = view * vec4(place, 1.0);
  at = texel;
  ink = color;
})";

constexpr char PointShader[] = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
in highp vec2 at;
in vec4 ink;
out vec4 point;
void main() { point = texture(picture, at) * ink; })";

// Under a backdrop, as if a sheet of its colour lay over the whole picture.
constexpr char ShadedPointShader[] = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
uniform vec4 shade;
in highp vec2 at;
in vec4 ink;
out vec4 point;
void main() {
  point = texture(picture, at) * ink;
  point.rgb = point.rgb * (1.0 - shade.a) + shade.rgb * point.a;
})";

struct Forgotten {
  Device::Memory kind;
  std::uint32_t handle;
};
std::mutex forgottenLock;
std::vector<Forgotten> forgotten;
bool deviceLives = false;

GLuint Compile(GLenum kind, const char* source) {
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint done = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
  if (!done) {
    char reason[512] = "";
    glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
    throw std::runtime_error(std::string("A shader doesn't compile: ") + reason);
  }
  return shader;
}

void FreeForgotten() {
  const std::lock_guard lock(forgottenLock);
  for (const auto [kind, handle] : forgotten) {
    switch (kind) {
      case Device::Memory::Texture:
        glDeleteTextures(1, &handle);
        break;
      case Device::Memory::Framebuffer:
        glDeleteFramebuffers(1, &handle);
        break;
      case Device::Memory::Buffer:
        glDeleteBuffers(1, &handle);
        break;
      case Device::Memory::Array:
        glDeleteVertexArrays(1, &handle);
        break;
    }
  }
  forgotten.clear();
}

// Allocates in steps, so that a list that grows by a few vertices isn't allocated anew each time.
template <class T>
void Fill(GLenum kind, const std::vector<T>& data, std::size_t from, std::size_t to, std::size_t& room) {
  if (data.size() > room) {
    room = data.size() + data.size() / 2;
    glBufferData(kind, static_cast<GLsizeiptr>(room * sizeof(T)), nullptr, GL_DYNAMIC_DRAW);
    from = 0;
    to = data.size();
  }
  if (from < to) {
    glBufferSubData(kind, static_cast<GLintptr>(from * sizeof(T)),
                    static_cast<GLsizeiptr>((to - from) * sizeof(T)), data.data() + from);
  }
}

}  // namespace

PointRect PointRect::Intersect(const PointRect& other) const {
  const int left = std::max(x, other.x), bottom = std::max(y, other.y);
  const int right = std::min(x + width, other.x + other.width),
            top = std::min(y + height, other.y + other.height);
  return {left, bottom, std::max(0, right - left), std::max(0, top - bottom)};
}

PointRect PointRect::Unite(const PointRect& other) const {
  if (Empty()) return other;
  if (other.Empty()) return *this;
  const int left = std::min(x, other.x), bottom = std::min(y, other.y);
  const int right = std::max(x + width, other.x + other.width),
            top = std::max(y + height, other.y + other.height);
  return {left, bottom, right - left, top - bottom};
}

DrawList::~DrawList() {
  Device::Forget(Device::Memory::Array, array);
  Device::Forget(Device::Memory::Buffer, vertexBuffer);
  Device::Forget(Device::Memory::Buffer, indexBuffer);
}

void DrawList::Changed(std::size_t firstVertex, std::size_t count) {
  if (changedFrom == changedTo) changedFrom = firstVertex;
  changedFrom = std::min(changedFrom, firstVertex);
  changedTo = std::max(changedTo, firstVertex + count);
}

Target::Target(int width, int height) : texture(std::make_shared<Texture>("target", width, height)) {}

Target::~Target() { Device::Forget(Device::Memory::Framebuffer, framebuffer); }

Device::Program::Program(const char* pointShader) : handle(glCreateProgram()) {
  for (const GLuint shader :
       {Compile(GL_VERTEX_SHADER, VertexShader), Compile(GL_FRAGMENT_SHADER, pointShader)}) {
    glAttachShader(handle, shader);
    glDeleteShader(shader);
  }
  glLinkProgram(handle);
  view = glGetUniformLocation(handle, "view");
  shade = glGetUniformLocation(handle, "shade");
}

Device::Program::~Program() { glDeleteProgram(handle); }

Device::Device()
    : plain(std::make_unique<Program>(PointShader)), shaded(std::make_unique<Program>(ShadedPointShader)) {
  deviceLives = true;
}

std::string Device::Name() const {
  const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name ? name : "";
}

Device::~Device() {
  FreeForgotten();
  deviceLives = false;
}

void Device::Forget(Memory kind, std::uint32_t& handle) {
  if (handle == 0) return;
  const std::lock_guard lock(forgottenLock);
  if (deviceLives) forgotten.push_back({kind, handle});  // else it went with its context
  handle = 0;
}

// Pictures and targets alike have their uppermost row first, so a target can be shown as a texture.
void Device::Draw(DrawList& list, Target& target, const PointRect& part, Color ground) {
  FreeForgotten();
  Upload(list);
  for (const DrawList::Call& call : list.calls) {
    if (call.texture) Prepare(*call.texture);
  }
  Texture& picture = *target.texture;
  Prepare(picture);
  if (target.framebuffer == 0) {
    glGenFramebuffers(1, &target.framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture.handle, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
  glViewport(0, 0, picture.width, picture.height);
  glEnable(GL_SCISSOR_TEST);
  auto cut = [&](const PointRect& rect) {
    glScissor(rect.x, picture.height - rect.y - rect.height, rect.width, rect.height);
  };
  cut(part);
  glClearColor(ground.r * ground.a, ground.g * ground.a, ground.b * ground.a, ground.a);
  glClear(GL_COLOR_BUFFER_BIT);

  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(list.array);
  const DrawList::Call* last = nullptr;
  for (const DrawList::Call& call : list.calls) {
    const Program& program = call.shade.a > 0 ? *shaded : *plain;
    if (!last || last->view != call.view || last->shade != call.shade) {
      Matrix turned = call.view;
      for (int column = 0; column < 4; ++column) turned.m[column * 4 + 1] *= -1;
      glUseProgram(program.handle);
      glUniformMatrix4fv(program.view, 1, GL_FALSE, turned.m);
      glUniform4f(program.shade, call.shade.r, call.shade.g, call.shade.b, call.shade.a);
      last = &call;
    }
    const PointRect visible = call.clip.Intersect(part);
    if (visible.Empty() || !call.texture || call.texture->handle == 0) continue;
    cut(visible);
    glBindTexture(GL_TEXTURE_2D, call.texture->handle);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(call.count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::size_t{call.firstIndex} * sizeof(std::uint32_t)));
  }
  glDisable(GL_SCISSOR_TEST);
}

Pixels Device::Read(const Target& target) {
  const Texture& picture = *target.texture;
  Pixels pixels{picture.width, picture.height,
                std::vector<std::uint32_t>(std::size_t(picture.width) * picture.height)};
  glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
  glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.points.data());
  return pixels;
}

void Device::CopyToWindow(const Target& target, int width, int height) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, target.framebuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, target.texture->width, target.texture->height, 0, height, width, 0,
                    GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Device::Prepare(Texture& texture) {
  const bool fresh = texture.handle == 0;
  if (fresh && texture.picture) {
    texture.Change(0, 0, Atlas::Draw(texture.width, texture.height, [&](cairo_t* context) {
                     texture.picture->Draw(context, texture.width, texture.height);
                   }));
  }
  if (!fresh && texture.waiting.empty()) return;
  if (fresh) {
    glGenTextures(1, &texture.handle);
    glBindTexture(GL_TEXTURE_2D, texture.handle);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, texture.width, texture.height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    const GLint wrap = texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  }
  glBindTexture(GL_TEXTURE_2D, texture.handle);
  for (const auto& [x, y, pixels] : texture.waiting) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    pixels.points.data());
  }
  texture.waiting = {};
}

void Device::Upload(DrawList& list) {
  if (list.array == 0) {
    glGenVertexArrays(1, &list.array);
    glGenBuffers(1, &list.vertexBuffer);
    glGenBuffers(1, &list.indexBuffer);
    glBindVertexArray(list.array);
    glBindBuffer(GL_ARRAY_BUFFER, list.vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, list.indexBuffer);
    using Vertex = DrawList::Vertex;
    auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, place)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, texel)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
  }
  glBindVertexArray(list.array);
  glBindBuffer(GL_ARRAY_BUFFER, list.vertexBuffer);
  Fill(GL_ARRAY_BUFFER, list.vertices, list.changedFrom, std::min(list.changedTo, list.vertices.size()),
       list.vertexRoom);
  if (list.indicesChanged)
    Fill(GL_ELEMENT_ARRAY_BUFFER, list.indices, 0, list.indices.size(), list.indexRoom);
  list.changedFrom = list.changedTo = 0;
  list.indicesChanged = false;
}
