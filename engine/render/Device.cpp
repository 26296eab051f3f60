#include "engine/render/Device.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <mutex>
#include <string>

#include "engine/render/Atlas.h"
#include "engine/render/Material.h"
#include "engine/render/ShaderPrograms.h"
#include "engine/runtime/Runtime.h"

namespace {

// Graphics memory is given up on any thread, and also after the device's end. It is freed with the next picture.
std::mutex forgottenLock;
std::vector<GLuint> forgottenTextures, forgottenFramebuffers;
bool deviceLives = false;

void FreeForgotten(bool forGood = false) {
  std::vector<GLuint> textures, framebuffers;
  {
    const std::lock_guard lock(forgottenLock);
    textures.swap(forgottenTextures);
    framebuffers.swap(forgottenFramebuffers);
    deviceLives = !forGood;
  }
  glDeleteFramebuffers(static_cast<GLsizei>(framebuffers.size()), framebuffers.data());
  glDeleteTextures(static_cast<GLsizei>(textures.size()), textures.data());
}

void Load(const Texture::Delivery& delivery) {
  GraphicsMemory& memory = *delivery.memory;
  const bool fresh = memory.texture == 0;
  if (fresh) glGenTextures(1, &memory.texture);
  glBindTexture(GL_TEXTURE_2D, memory.texture);
  if (fresh) {
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, memory.width, memory.height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    const GLint wrap = memory.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  }
  for (const Texture::Part& part : delivery.parts) {
    const Pixels& pixels = part.coming.valid() ? part.coming.get() : part.pixels;
    glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    pixels.points.data());
  }
}

void Aim(const Texture::Delivery& target) {
  Load(target);
  GraphicsMemory& memory = *target.memory;
  const bool fresh = memory.framebuffer == 0;
  if (fresh) glGenFramebuffers(1, &memory.framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, memory.framebuffer);
  if (fresh) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, memory.texture, 0);
}

// Targets have their uppermost row first, as all textures, so they can be shown like any other.
void Cut(const GraphicsMemory& target, const PointRect& rect) {
  const PointRect whole{0, 0, target.width, target.height};
  if (rect == whole) return glDisable(GL_SCISSOR_TEST);  // a whole picture is cleared much faster
  glEnable(GL_SCISSOR_TEST);
  glScissor(rect.x, target.height - rect.y - rect.height, rect.width, rect.height);
}

const void* At(std::size_t offset) { return reinterpret_cast<const void*>(offset); }

template <class T>
void Fill(GLenum kind, const std::vector<T>& data) {
  glBufferData(kind, static_cast<GLsizeiptr>(data.size() * sizeof(T)), data.data(), GL_STREAM_DRAW);
}

}  // namespace

GraphicsMemory::~GraphicsMemory() {
  const std::lock_guard lock(forgottenLock);
  if (!deviceLives) return;  // it went with its context
  if (texture) forgottenTextures.push_back(texture);
  if (framebuffer) forgottenFramebuffers.push_back(framebuffer);
}

// One `Draw`, as it goes to the thread.
struct Device::Pass {
  struct Batch {
    ShaderPrograms::Settings settings;
    PointRect clip;
    std::size_t firstIndex, count;
  };

  // Of a draw list only what lies in the part.
  Pass(const DrawList& list, Texture& into, const PointRect& part, Color ground)
      : target(into.Deliver()), part(part), ground(ground), vertices(list.vertices) {
    for (std::size_t i = 0; i < list.calls.size(); ++i) {
      const DrawList::Call& call = list.calls[i];
      // What isn't seen yet is loaded all the same: it is about to move in.
      if (!Bring(*call.texture)) continue;
      if (call.material) {
        for (const auto& texture : call.material->Textures()) Bring(*texture);
      }
      const PointRect visible = call.clip.Intersect(part);
      const std::size_t end = i + 1 < list.calls.size() ? list.calls[i + 1].firstPiece : list.pieces.size();
      const std::size_t firstWhole = std::clamp(list.hidden.beforePiece, call.firstPiece, end);
      for (const PointRect& beside : visible.Without(list.hidden.rect))
        AddBatch(list, call, call.firstPiece, firstWhole, beside);
      AddBatch(list, call, firstWhole, end, visible);
    }
  }
  void AddBatch(const DrawList& list, const DrawList::Call& call, std::size_t firstPiece,
                std::size_t endPiece, const PointRect& visible) {
    if (visible.Empty()) return;
    const std::size_t first = indices.size();
    for (std::size_t k = firstPiece; k < endPiece; ++k) {
      const DrawList::Piece& piece = list.pieces[k];
      if (piece.bounds->Intersect(visible).Empty()) continue;
      const auto from = list.indices.begin() + piece.firstIndex;
      indices.insert(indices.end(), from, from + piece.count);
    }
    if (indices.size() > first)
      batches.push_back({ShaderPrograms::SettingsOf(call), visible, first, indices.size() - first});
  }
  bool Bring(Texture& texture) {
    if (texture.HasNews()) deliveries.push_back(texture.Deliver());
    return texture.Memory() != nullptr;
  }

  Texture::Delivery target;
  PointRect part;
  Color ground;
  std::vector<Texture::Delivery> deliveries;
  std::vector<DrawList::Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Batch> batches;
};

struct Device::Pipeline {
  Pipeline() {
    GLuint array = 0, buffers[2] = {};  // they go with the context
    glGenVertexArrays(1, &array);
    glGenBuffers(2, buffers);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    using Vertex = DrawList::Vertex;
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, place)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, texel)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), At(offsetof(Vertex, color)));
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  }

  void Run(const Pass& pass) {
    // The software driver keeps a list for each picture that is under way, and a list lets go of its textures only when it
    // is used again. Those that are needed now and then would hold a whole match, long after its end.
    glFinish();
    FreeForgotten();
    for (const Texture::Delivery& delivery : pass.deliveries) Load(delivery);
    Fill(GL_ARRAY_BUFFER, pass.vertices);
    Fill(GL_ELEMENT_ARRAY_BUFFER, pass.indices);
    Aim(pass.target);
    const GraphicsMemory& target = *pass.target.memory;
    glViewport(0, 0, target.width, target.height);
    Cut(target, pass.part);
    const Color& ground = pass.ground;
    glClearColor(ground.r * ground.a, ground.g * ground.a, ground.b * ground.a, ground.a);
    glClear(GL_COLOR_BUFFER_BIT);
    for (const Pass::Batch& batch : pass.batches) {
      Cut(target, batch.clip);
      programs.Use(batch.settings);
      glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count), GL_UNSIGNED_INT,
                     At(batch.firstIndex * sizeof(std::uint32_t)));
    }
    glDisable(GL_SCISSOR_TEST);
  }

  ShaderPrograms programs;
};

Device::Device(std::function<void(bool)> given) : hold(std::move(given)) {
  Do([this] {
    hold(true);
    const auto* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    name = renderer ? renderer : "";
    pipeline = std::make_unique<Pipeline>();
    FreeForgotten();
  }).wait();
}

Device::~Device() {
  Do([this] {
    pipeline.reset();
    FreeForgotten(true);
    hold(false);
  }).wait();
}

std::shared_future<void> Device::Do(std::function<void()> work) {
  const auto done = std::make_shared<std::promise<void>>();
  std::shared_future<void> future = done->get_future();
  thread.Do([done, work = std::move(work)] {
    Guarded(work);
    done->set_value();
  });
  return future;
}

void Device::Draw(const DrawList& list, Texture& target, const PointRect& part, Color ground) {
  const auto pass = std::make_shared<Pass>(list, target, part, ground);
  if (pass->target.memory) Do([this, pass] { pipeline->Run(*pass); });
}

void Device::Finish() { Do(glFinish).wait(); }

std::shared_future<Pixels> Device::Read(Texture& picture) {
  const auto promised = std::make_shared<std::promise<Pixels>>();
  Do([promised, source = picture.Deliver(), width = picture.Width(), height = picture.Height()] {
    Pixels pixels{width, height, std::vector<std::uint32_t>(std::size_t(width) * height)};
    if (source.memory) {
      Aim(source);
      glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.points.data());
    }
    promised->set_value(std::move(pixels));
  });
  return promised->get_future();
}

void Device::CopyToWindow(Texture& picture, int width, int height) {
  Do([source = picture.Deliver(), width, height] {
    Aim(source);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, source.memory->width, source.memory->height, 0, height, width, 0,
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
  });
}
