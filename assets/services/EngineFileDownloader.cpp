/*
 * Downloads into a temporary name next to the target and moves the file there once it is complete.
 * `Download` keeps the promise of each transfer in `running` and gives it to whoever asks for the
 * same path meanwhile. `Fetch` sends the request with a receiver that writes each piece to disk
 * and reports progress. On success and on failure alike, the entry leaves `running` before the
 * promise settles.
 */
#include "assets/services/EngineFileDownloader.h"

#include <filesystem>
#include <fstream>

#include "engine/device/Files.h"
#include "engine/net/WebRequests.h"
#include "engine/runtime/Background.h"

namespace Assets::Services {

namespace {

// Writes what arrives into a file.
class FileDownloadHandler : public WebReceiver {
 public:
  FileDownloadHandler(const std::string& path, Promise<>::Resolver progress) : progress(std::move(progress)) {
    Files::CreateFolder(std::filesystem::path(path).parent_path().string());
    // Set before `open`, so that a file that can't be opened throws too.
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.open(path, std::ios::binary | std::ios::trunc);
  }

  void OnLength(std::uint64_t announced) override { total = announced; }
  bool OnData(std::string_view piece) override {
    file.write(piece.data(), static_cast<std::streamsize>(piece.size()));
    received += piece.size();
    // 250 of 1000 bytes report 0.25. Without an announced length nothing is reported until the
    // end.
    if (total > 0) progress.Report(static_cast<float>(received) / static_cast<float>(total));
    return true;
  }
  void Close() { file.close(); }

 private:
  std::ofstream file;
  std::uint64_t total = 0, received = 0;
  const Promise<>::Resolver progress;
};

}  // namespace

Promise<> EngineFileDownloader::Download(const std::string& url, const std::string& path) {
  const std::string temporary = path + ".download";
  if (const auto* underway = running.Find(temporary)) return *underway;
  logger.Log([&] { return "Start download: " + url + " to: " + temporary; });

  // Takes the resolver out of the promise, for progress and for the outcome. It must be set by the
  // time the constructor returns, as it is used just below.
  std::optional<Promise<>::Resolver> made;
  const Promise<> download([&](auto resolver) { made = resolver; });
  running.Add(temporary, download);
  Fetch(url, temporary, *made)
      .Then(lifetime,
            [this, url, path, temporary] {
              logger.Log([&] { return "Finished download: " + url + " to: " + temporary; });
              logger.Log([&] { return "Move file: " + temporary + " to: " + path; });
              return Background([path, temporary] {
                // Synced before the move, so that the final name doesn't go to content that is
                // still on its way to storage.
                Files::Sync(temporary);
                Files::Move(temporary, path);
              });
            })
      .Then(
          lifetime,
          [this, temporary, resolver = *made] {
            // Removed first, so that a continuation that asks for this path again starts a new
            // download.
            running.Remove(temporary);
            resolver.Report(1);
            resolver.Resolve();
          },
          [this, temporary, resolver = *made](const std::exception& error) {
            logger.Warn("IOException:", error.what());
            // The partial file goes while the entry is still there; a new download can't begin in
            // between and lose its file.
            Guarded([&] { Files::Delete(temporary); });
            running.Remove(temporary);
            resolver.Reject(std::current_exception());
          });
  return download;
}

Promise<> EngineFileDownloader::Fetch(const std::string& url, const std::string& temporary,
                                      const Promise<>::Resolver& progress) {
  return Promise<>::Resolved().Then(lifetime, [&] {
    const auto handler = std::make_shared<FileDownloadHandler>(temporary, progress);
    WebRequest request = WebRequest::Get(url);
    request.certificateHandler = CertificatesHandler.Shared();
    request.receiver = handler;
    return Runtime::Current()
        .System<WebRequests>()
        .Send(std::move(request), lifetime)
        .Then(lifetime, [handler](const WebAnswer& answer) {
          if (answer.outcome == WebAnswer::Outcome::ConnectionError) throw std::runtime_error(answer.error);
          if (answer.outcome == WebAnswer::Outcome::HttpError)
            throw std::runtime_error("HTTP failed with status: " + std::to_string(answer.status));
          // Closing flushes the last bytes and throws if that fails. The destructor of the stream
          // would hide such an error, and a cut-off file would be moved into place.
          handler->Close();
        });
  });
}

}  // namespace Assets::Services
