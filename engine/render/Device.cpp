#include "engine/render/Device.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <mutex>
#include <stdexcept>
#include <string>

#include "engine/render/Atlas.h"
#include "engine/render/Material.h"
#include "engine/render/Picture.h"
#include "engine/render/ShaderPrograms.h"

namespace {

struct Forgotten {
  Device::Memory kind;
  std::uint32_t handle;
};
std::mutex forgottenLock;
std::vector<Forgotten> forgotten;
bool deviceLives = false;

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

Device::Device() : programs(std::make_unique<ShaderPrograms>()) { deviceLives = true; }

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

void Device::Draw(DrawList& list, Texture& target, const PointRect& part, Color ground) {
  FreeForgotten();
  Upload(list);
  for (const DrawList::Call& call : list.calls) {
    Prepare(*call.texture);
    if (!call.material) continue;
    for (const auto& texture : call.material->Textures()) Prepare(*texture);
  }
  PrepareTarget(target);
  glViewport(0, 0, target.width, target.height);
  // Targets have their uppermost row first, as all textures, so they can be shown like any other.
  const PointRect whole{0, 0, target.width, target.height};
  auto cut = [&](const PointRect& rect) {
    if (rect == whole) return glDisable(GL_SCISSOR_TEST);  // a whole picture is cleared much faster
    glEnable(GL_SCISSOR_TEST);
    glScissor(rect.x, target.height - rect.y - rect.height, rect.width, rect.height);
  };
  cut(part);
  glClearColor(ground.r * ground.a, ground.g * ground.a, ground.b * ground.a, ground.a);
  glClear(GL_COLOR_BUFFER_BIT);

  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(list.array);
  for (std::size_t i = 0; i < list.calls.size(); ++i) {
    const DrawList::Call& call = list.calls[i];
    const PointRect visible = call.clip.Intersect(part);
    if (visible.Empty() || call.texture->handle == 0) continue;
    cut(visible);
    programs->Use(call);
    DrawPieces(list, call.firstPiece,
               i + 1 < list.calls.size() ? list.calls[i + 1].firstPiece : list.pieces.size(), visible);
  }
  glDisable(GL_SCISSOR_TEST);
}

// Neighbours go to the device together.
void Device::DrawPieces(const DrawList& list, std::size_t from, std::size_t to, const PointRect& part) {
  auto isSeen = [&](std::size_t piece) { return !list.pieces[piece].bounds->Intersect(part).Empty(); };
  while (from < to) {
    if (!isSeen(from)) {
      ++from;
      continue;
    }
    const std::uint32_t first = list.pieces[from].firstIndex;
    std::uint32_t count = 0;
    for (; from < to && isSeen(from); ++from) count += list.pieces[from].count;
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::size_t{first} * sizeof(std::uint32_t)));
  }
}

void Device::Finish() { glFinish(); }

Pixels Device::Read(Texture& picture) {
  PrepareTarget(picture);
  Pixels pixels{picture.width, picture.height,
                std::vector<std::uint32_t>(std::size_t(picture.width) * picture.height)};
  glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.points.data());
  return pixels;
}

void Device::CopyToWindow(Texture& picture, int width, int height) {
  PrepareTarget(picture);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, picture.width, picture.height, 0, height, width, 0, GL_COLOR_BUFFER_BIT,
                    GL_NEAREST);
}

void Device::PrepareTarget(Texture& texture) {
  Prepare(texture);
  if (texture.framebuffer == 0) {
    glGenFramebuffers(1, &texture.framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, texture.framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.handle, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, texture.framebuffer);
}

void Device::Prepare(Texture& texture) {
  if (texture.released) return;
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
