#include "engine/render/Device.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <mutex>

#include "engine/render/Atlas.h"
#include "engine/render/Material.h"
#include "engine/render/ShaderPrograms.h"
#include "engine/runtime/Runtime.h"

namespace {

// Textures may be destroyed on any thread, and even after the device. Only the device's thread may delete their
// handles, so it does that before the next frame.
std::mutex releasedLock;
std::vector<GLuint> releasedTextures, releasedFramebuffers;
bool deviceLives = false;

void DeleteReleased(bool forGood = false) {
  std::vector<GLuint> textures, framebuffers;
  {
    const std::lock_guard lock(releasedLock);
    textures.swap(releasedTextures);
    framebuffers.swap(releasedFramebuffers);
    deviceLives = !forGood;
  }
  glDeleteFramebuffers(static_cast<GLsizei>(framebuffers.size()), framebuffers.data());
  glDeleteTextures(static_cast<GLsizei>(textures.size()), textures.data());
}

void Upload(const Texture::Upload& upload) {
  GraphicsMemory& memory = *upload.memory;
  const bool isNew = memory.texture == 0;
  if (isNew) glGenTextures(1, &memory.texture);
  glBindTexture(GL_TEXTURE_2D, memory.texture);
  if (isNew) {
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, memory.width, memory.height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    const GLint wrap = memory.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  }
  for (const Texture::SubImage& part : upload.subImages) {
    const Pixels& pixels = part.future.valid() ? part.future.get() : part.pixels;
    glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    pixels.rgba.data());
  }
}

void BindFramebuffer(const Texture::Upload& target) {
  Upload(target);
  GraphicsMemory& memory = *target.memory;
  const bool isNew = memory.framebuffer == 0;
  if (isNew) glGenFramebuffers(1, &memory.framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, memory.framebuffer);
  if (isNew) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, memory.texture, 0);
}

// Render targets store their top row first, as all our textures do, so the scissor rectangle is flipped.
void SetScissor(const GraphicsMemory& target, const PixelRect& rect) {
  const PixelRect whole{0, 0, target.width, target.height};
  if (rect == whole) return glDisable(GL_SCISSOR_TEST);  // drivers clear a whole target much faster
  glEnable(GL_SCISSOR_TEST);
  glScissor(rect.x, target.height - rect.y - rect.height, rect.width, rect.height);
}

const void* Offset(std::size_t offset) { return reinterpret_cast<const void*>(offset); }

template <class T>
void UploadBuffer(GLenum kind, const std::vector<T>& data) {
  glBufferData(kind, static_cast<GLsizeiptr>(data.size() * sizeof(T)), data.data(), GL_STREAM_DRAW);
}

}  // namespace

GraphicsMemory::~GraphicsMemory() {
  const std::lock_guard lock(releasedLock);
  if (!deviceLives) return;  // the context has deleted them already
  if (texture) releasedTextures.push_back(texture);
  if (framebuffer) releasedFramebuffers.push_back(framebuffer);
}

// Everything that one `Draw` needs, copied for the device's thread.
struct Device::Pass {
  struct Batch {
    ShaderPrograms::Uniforms uniforms;
    PixelRect scissor;
    std::size_t firstIndex, count;
  };

  // Takes over only the triangles that touch `part`.
  Pass(const DrawList& list, Texture& into, const PixelRect& part, Color clearColor)
      : target(into.TakeUpload()), part(part), clearColor(clearColor), vertices(list.vertices) {
    for (std::size_t i = 0; i < list.calls.size(); ++i) {
      const DrawList::Call& call = list.calls[i];
      const PixelRect visible = call.scissor.Intersect(part);
      const std::size_t end = i + 1 < list.calls.size() ? list.calls[i + 1].firstPiece : list.pieces.size();
      const bool isSeen = std::any_of(
          list.pieces.begin() + call.firstPiece, list.pieces.begin() + end,
          [&](const DrawList::Piece& piece) { return !piece.bounds->Intersect(visible).Empty(); });
      if (!QueueUpload(*call.texture, isSeen)) continue;
      if (call.material) {
        for (const auto& texture : call.material->Textures()) QueueUpload(*texture, isSeen);
      }
      const std::size_t firstUnoccluded = std::clamp(list.occluder.beforePiece, call.firstPiece, end);
      for (const PixelRect& beside : visible.Without(list.occluder.rect))
        AddBatch(list, call, call.firstPiece, firstUnoccluded, beside);
      AddBatch(list, call, firstUnoccluded, end, visible);
    }
  }
  void AddBatch(const DrawList& list, const DrawList::Call& call, std::size_t firstPiece,
                std::size_t endPiece, const PixelRect& visible) {
    if (visible.Empty()) return;
    const std::size_t first = indices.size();
    for (std::size_t k = firstPiece; k < endPiece; ++k) {
      const DrawList::Piece& piece = list.pieces[k];
      if (piece.bounds->Intersect(visible).Empty()) continue;
      const auto from = list.indices.begin() + piece.firstIndex;
      indices.insert(indices.end(), from, from + piece.count);
    }
    if (indices.size() > first)
      batches.push_back({ShaderPrograms::UniformsOf(call), visible, first, indices.size() - first});
  }
  // Textures outside `part` are uploaded too, because they may be about to scroll or slide into it. Creating a texture
  // takes the driver longer than drawing it, so one that isn't seen yet waits for a frame that creates no other.
  bool QueueUpload(Texture& texture, bool isSeen) {
    const bool isNew = !texture.Memory() && texture.IsDirty();  // a released one never gets memory
    if (isNew && !isSeen && hasNew) return false;
    hasNew |= isNew;
    if (texture.IsDirty()) uploads.push_back(texture.TakeUpload());
    return texture.Memory() != nullptr;
  }

  Texture::Upload target;
  PixelRect part;
  Color clearColor;
  std::vector<Texture::Upload> uploads;
  std::vector<DrawList::Vertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Batch> batches;
  bool hasNew = false;  // whether there is a new texture among the uploads
};

struct Device::Pipeline {
  explicit Pipeline(bool isSoftware) : isSoftware(isSoftware) {
    GLuint array = 0, buffers[2] = {};  // deleted with the context
    glGenVertexArrays(1, &array);
    glGenBuffers(2, buffers);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    using Vertex = DrawList::Vertex;
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), Offset(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), Offset(offsetof(Vertex, uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), Offset(offsetof(Vertex, color)));
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  }

  // Drivers finish compiling a program when it first draws, and the software driver does so for each kind of texture:
  // with sides that are powers of two or not, and repeating. Each takes longer than a frame may.
  void CompilePrograms() {
    const auto texture = [](int width, int height, bool repeats = false) {
      const std::shared_ptr<GraphicsMemory> memory(new GraphicsMemory{width, height, repeats});
      Upload({memory, {}});
      return memory;
    };
    const auto kinds = {texture(4, 4), texture(3, 3), texture(4, 3), texture(3, 4), texture(4, 4, true)};
    const Texture::Upload target{texture(8, 8), {}};
    BindFramebuffer(target);
    SetScissor(*target.memory, {0, 0, 4, 4});
    glClear(GL_COLOR_BUFFER_BIT);
    UploadBuffer(GL_ARRAY_BUFFER, std::vector<DrawList::Vertex>(3));
    UploadBuffer(GL_ELEMENT_ARRAY_BUFFER, std::vector<std::uint32_t>{0, 1, 2});
    for (unsigned features = 0; features < ShaderPrograms::WithoutMaterial; ++features) {
      for (const auto& kind : kinds) {
        ShaderPrograms::Uniforms uniforms{.features = features};
        uniforms.mainTexture.texture = kind;
        programs.Use(uniforms);
        glDrawElements(GL_TRIANGLES, 3, GL_UNSIGNED_INT, nullptr);
      }
    }
  }

  void Run(const Pass& pass) {
    // The software driver keeps a command list for each frame in flight, and a list releases its textures only when it
    // is reused. A list that is rarely needed would keep the textures of a whole match long after its end.
    if (isSoftware) glFinish();
    DeleteReleased();
    for (const Texture::Upload& upload : pass.uploads) Upload(upload);
    UploadBuffer(GL_ARRAY_BUFFER, pass.vertices);
    UploadBuffer(GL_ELEMENT_ARRAY_BUFFER, pass.indices);
    BindFramebuffer(pass.target);
    const GraphicsMemory& target = *pass.target.memory;
    glViewport(0, 0, target.width, target.height);
    SetScissor(target, pass.part);
    const Color& clearColor = pass.clearColor;
    glClearColor(clearColor.r * clearColor.a, clearColor.g * clearColor.a, clearColor.b * clearColor.a,
                 clearColor.a);
    glClear(GL_COLOR_BUFFER_BIT);
    for (const Pass::Batch& batch : pass.batches) {
      SetScissor(target, batch.scissor);
      programs.Use(batch.uniforms);
      glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count), GL_UNSIGNED_INT,
                     Offset(batch.firstIndex * sizeof(std::uint32_t)));
    }
    glDisable(GL_SCISSOR_TEST);
  }

  const bool isSoftware;
  ShaderPrograms programs;
};

Device::Device(std::function<void(bool)> given) : makeCurrent(std::move(given)) {
  Do([this] {
    makeCurrent(true);
    const auto* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    name = renderer ? renderer : "";
    pipeline = std::make_unique<Pipeline>(name.starts_with("llvmpipe"));
    DeleteReleased();
  }).wait();
  Do([this] { pipeline->CompilePrograms(); });  // while the main thread loads the first scene
}

Device::~Device() {
  Do([this] {
    pipeline.reset();
    DeleteReleased(true);
    makeCurrent(false);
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

void Device::Draw(const DrawList& list, Texture& target, const PixelRect& part, Color clearColor) {
  const auto pass = std::make_shared<Pass>(list, target, part, clearColor);
  if (pass->target.memory) Do([this, pass] { pipeline->Run(*pass); });
}

void Device::Create(Texture& texture) {
  if (!texture.Memory()) Do([upload = texture.TakeUpload()] { Upload(upload); });
}

void Device::Finish() { Do(glFinish).wait(); }

std::shared_future<Pixels> Device::ReadPixels(Texture& picture) {
  const auto promised = std::make_shared<std::promise<Pixels>>();
  Do([promised, source = picture.TakeUpload(), width = picture.Width(), height = picture.Height()] {
    Pixels pixels{width, height, std::vector<std::uint32_t>(std::size_t(width) * height)};
    if (source.memory) {
      BindFramebuffer(source);
      glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
    }
    promised->set_value(std::move(pixels));
  });
  return promised->get_future();
}

void Device::BlitToWindow(Texture& picture, int width, int height) {
  Do([source = picture.TakeUpload(), width, height] {
    BindFramebuffer(source);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, source.memory->width, source.memory->height, 0, height, width, 0,
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
  });
}
