#include "engine/device/Credentials.h"

#include <libsecret/secret.h>

#include <cstdlib>

#include "base/Log.h"
#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"

namespace {

// All secrets are one entry of the key ring, so they change together or not at all.
const SecretSchema* Schema() {
  static const SecretSchema schema = [] {
    SecretSchema made{};
    made.name = "Brivantor";
    made.attributes[0] = {"installation", SECRET_SCHEMA_ATTRIBUTE_STRING};
    return made;
  }();
  return &schema;
}

bool Succeeded(GError* error) {
  if (!error) return true;
  Log::Warning(std::string("The key ring can't be used, secrets go into a file: ") + error->message);
  g_error_free(error);
  return false;
}

}  // namespace

// Without a desktop session the library would try to start one.
Credentials::Credentials(Runtime& runtime)
    : Credentials(runtime.System<Folders>().Persistent() + "/credentials.json",
                  !runtime.options.headless && std::getenv("DBUS_SESSION_BUS_ADDRESS")) {}

Credentials::Credentials(std::string file, bool askKeyRing) : file(std::move(file)), inKeyRing(askKeyRing) {
  const auto text = Files::Read(this->file);
  if (text) FromText(*text);
  if (!inKeyRing) return;
  inKeyRing = ReadKeyRing();
  if (inKeyRing && text) Changed();
}

// False when there is none, or when it stays locked: what it holds must not be replaced then.
bool Credentials::ReadKeyRing() {
  GError* error = nullptr;
  const auto flags = SecretSearchFlags(SECRET_SEARCH_UNLOCK | SECRET_SEARCH_LOAD_SECRETS);
  GList* found =
      secret_password_search_sync(Schema(), flags, nullptr, &error, "installation", file.c_str(), nullptr);
  if (!Succeeded(error)) return false;
  if (!found) return true;

  SecretValue* value =
      secret_retrievable_retrieve_secret_sync(SECRET_RETRIEVABLE(found->data), nullptr, &error);
  g_list_free_full(found, g_object_unref);
  if (!Succeeded(error) || !value) return false;
  FromText(secret_value_get_text(value));
  secret_value_unref(value);
  return true;
}

bool Credentials::WriteKeyRing() const {
  GError* error = nullptr;
  secret_password_store_sync(Schema(), SECRET_COLLECTION_DEFAULT, "Brivantor", ToText().c_str(), nullptr,
                             &error, "installation", file.c_str(), nullptr);
  return Succeeded(error);
}

void Credentials::Changed() {
  inKeyRing = inKeyRing && WriteKeyRing();
  if (inKeyRing)
    Files::Delete(file);
  else
    Files::Write(file, ToText(), Files::Readers::Owner);
}
