/*
 * Keeps secrets in the desktop's key ring, or in a file while there is no open ring. The
 * constructor loads the file; Open, called repeatedly, has the ring read on another thread and
 * compares the two; Keep settles on one and creates the Writer. From then on each change goes
 * through the Writer, and before that straight to the file. Calls that may prompt for a password
 * run on detached threads, and the thread that uses this class waits for them only briefly.
 */
#include "engine/device/Credentials.h"

#include <libsecret/secret.h>

#include <condition_variable>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <thread>

#include "base/Json.h"
#include "base/Log.h"
#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"

namespace {

constexpr double SecondsToRetry = 2;

// All secrets are one entry of the key ring, so they change together or not at all.
const SecretSchema* Schema() {
  // Zeroed first, so the attribute after the only one has no name, which ends the list for the
  // library.
  static const SecretSchema schema = [] {
    SecretSchema made{};
    made.name = "Brivantor";
    made.attributes[0] = {"installation", SECRET_SCHEMA_ATTRIBUTE_STRING};
    return made;
  }();
  return &schema;
}

// Takes over the error and frees it, so callers mustn't touch it afterwards.
bool Succeeded(GError* error) {
  if (!error) return true;
  Log::Warning(std::string("The key ring can't be used, secrets go into a file: ") + error->message);
  g_error_free(error);
  return false;
}

// An entry with the same installation is replaced, so there is one for each.
bool Write(const std::string& installation, const std::string& text) {
  GError* error = nullptr;
  const bool isStored =
      secret_password_store_sync(Schema(), SECRET_COLLECTION_DEFAULT, "Brivantor", text.c_str(), nullptr,
                                 &error, "installation", installation.c_str(), nullptr);
  return Succeeded(error) && isStored;
}

// Absent means that the ring can't be used, Locked that an entry exists but its secret can't be
// had.
KeyRing::Entry Read(const std::string& installation) {
  using Entry = KeyRing::Entry;
  GError* error = nullptr;
  const auto flags = SecretSearchFlags(SECRET_SEARCH_UNLOCK | SECRET_SEARCH_LOAD_SECRETS);
  GList* found = secret_password_search_sync(Schema(), flags, nullptr, &error, "installation",
                                             installation.c_str(), nullptr);
  if (!Succeeded(error)) return {};
  // The first write may prompt for the password, too, so it also runs on this thread.
  if (!found) return Write(installation, "{}") ? Entry{Entry::Open, "{}"} : Entry{};

  SecretValue* value =
      secret_retrievable_retrieve_secret_sync(SECRET_RETRIEVABLE(found->data), nullptr, &error);
  // The value has its own reference and outlives the list. Its text doesn't outlive the value, so
  // the entry copies it before the release.
  g_list_free_full(found, g_object_unref);
  if (!Succeeded(error) || !value) return {Entry::Locked, ""};
  const char* const text = secret_value_get_text(value);
  Entry entry{Entry::Open, text ? text : "{}"};
  secret_value_unref(value);
  return entry;
}

// Text that can't be parsed counts as no secrets at all.
ValueDictionary EntriesOf(const std::string& text) {
  try {
    return Json::Parse(text).As<ValueDictionary>();
  } catch (const std::exception&) {
    return {};
  }
}

}  // namespace

// If the key ring was locked during the game, it prompts for its password, and the window must stay responsive.
struct Credentials::Writer {
  // Most of the time a write should end within this span, and then the file isn't needed.
  static constexpr std::chrono::milliseconds Patience{50};

  Writer(std::string file, std::function<bool(const std::string&)> write)
      : file(std::move(file)), write(std::move(write)) {}

  // The thread holds the shared pointer, so the writer outlives the Credentials if a prompt is
  // still open.
  static void Store(const std::shared_ptr<Writer>& self, std::string text) {
    std::unique_lock lock(self->mutex);
    self->latest = std::move(text);
    // One thread at a time is enough: while it runs, it picks up the newest text by itself. After
    // a failure the ring isn't tried again by this writer, and each change goes to the file.
    if (!self->hasFailed && !self->isWriting) {
      self->isWriting = true;
      std::thread([self] { self->CatchUp(); }).detach();
      self->ended.wait_for(lock, Patience, [&] { return !self->isWriting; });
    }
    // Written under the lock, so CatchUp can't remove the file between the new text and its copy
    // on the disk.
    if (self->hasFailed || self->isWriting) Files::Write(self->file, self->latest, Files::Readers::Owner);
  }

  bool IsWriting() {
    const std::lock_guard lock(mutex);
    return isWriting;
  }

  void CatchUp() {
    std::unique_lock lock(mutex);
    // If B arrives while A is being written, the two differ afterwards and B is written next.
    // Texts in between are skipped.
    for (std::string written; !hasFailed && written != latest;) {
      written = latest;
      // The write may wait for a password, and Store must be able to take the lock meanwhile.
      lock.unlock();
      const bool isStored = write(written);
      lock.lock();
      hasFailed = !isStored;
    }
    std::error_code ignored;  // a file that stays holds the same, and goes at the next start
    // Removed only when the ring holds the latest text; after a failure the file is the only copy.
    if (!hasFailed) std::filesystem::remove(file, ignored);
    isWriting = false;
    ended.notify_all();
  }

  const std::string file;
  const std::function<bool(const std::string&)> write;
  std::mutex mutex;
  std::condition_variable ended;
  std::string latest;
  bool isWriting = false, hasFailed = false;
};

KeyRing KeyRing::OfDesktop(const std::string& installation) {
  // The functions copy the name, because they run on threads that may outlive the caller's string.
  return {[=] { return Read(installation); },
          [=](const std::string& text) { return Write(installation, text); }};
}

// Without a desktop session the library would try to start one. The file's name tells installations apart.
Credentials::Credentials(Runtime& runtime)
    : Credentials(runtime.System<Folders>().Persistent() + "/credentials.json", std::nullopt) {
  if (!runtime.options.headless && std::getenv("DBUS_SESSION_BUS_ADDRESS"))
    keyRing = KeyRing::OfDesktop(file);
  // Tries a refused write again at the end of a frame, at most once in 2 seconds.
  runtime.On(FrameStep::EndOfFrame, runtime.lifetime, [this, &clock = runtime.clock, due = 0.0]() mutable {
    if (isSaved || clock.UnscaledTime() < due) return;
    due = clock.UnscaledTime() + SecondsToRetry;
    Save();
  });
}

Credentials::Credentials(std::string file, std::optional<KeyRing> keyRing)
    : keyRing(std::move(keyRing)), file(std::move(file)) {
  // A missing file counts as readable. If reading throws, this stays false and the file is moved
  // aside, so that the next save doesn't overwrite it.
  bool isReadable = false;
  Guarded([&] {
    const auto text = Files::Read(this->file);
    isReadable = !text || FromText(*text);
  });
  if (isReadable) return;
  damagedFile = this->file + ".damaged";
  while (Files::Exists(damagedFile)) damagedFile += "~";
  Files::Move(this->file, damagedFile);
}

Credentials::Opening Credentials::Open() {
  if (!keyRing) return Opening::Done;
  if (writer) return writer->IsWriting() ? Opening::Waiting : Opening::Done;
  // The future is valid only from the request until its result is taken, so a call after Locked
  // asks the ring anew.
  if (!asked.valid()) {
    // Detached, so that the window can be closed while the prompt is still open.
    std::packaged_task<KeyRing::Entry()> reading(keyRing->read);
    asked = reading.get_future();
    std::thread(std::move(reading)).detach();
  }
  if (asked.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return Opening::Waiting;
  const KeyRing::Entry entry = asked.get();
  if (entry.state != KeyRing::Entry::Open)
    return entry.state == KeyRing::Entry::Locked ? Opening::Locked : Opening::Done;
  found = entry.text;
  const ValueDictionary own = EntriesOf(ToText()), theirs = EntriesOf(found);
  const bool hasOwn = own.Count() > 0;
  // Two different sign-ins need a choice. If only the file has one, or both are the same, the
  // file's goes into the ring; if the file has none, the ring's is taken.
  if (hasOwn && theirs.Count() > 0 && found != ToText()) return Opening::TwoSignIns;
  Keep(hasOwn ? SignIn::OfFile : SignIn::OfKeyRing);
  // Goes one level deep, because the writer now exists and answers.
  return Open();
}

// Open must have read the ring before, because its text is taken from there.
void Credentials::Keep(SignIn chosen) {
  if (chosen == SignIn::OfKeyRing) {
    // Deleted first, because the constructor on the next line would load the sign-in that is being
    // dropped.
    Files::Delete(file);
    Credentials fresh(file, keyRing);
    fresh.FromText(found);
    *this = std::move(fresh);
  }
  // Comes after the assignment above, which replaces the writer too.
  writer = std::make_shared<Writer>(file, keyRing->write);
  if (chosen == SignIn::OfFile) Changed();
}

void Credentials::Changed() {
  // Cleared first, or Save would return without writing. It stays false after a failure, which is
  // what the retry looks for.
  isSaved = false;
  if (!Save()) Log::Warning("The sign-in can't be saved in " + file + " for now.");
}

// Only errors of the file system become false; others reach the caller.
bool Credentials::Save() try {
  if (isSaved) return true;
  if (writer)
    Writer::Store(writer, ToText());
  else
    Files::Write(file, ToText(), Files::Readers::Owner);
  return isSaved = true;
} catch (const std::filesystem::filesystem_error&) {
  return false;
}
