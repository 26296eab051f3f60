/*
 * Turns the catalogue's JSON text into lists of cards and teams at the first request and keeps
 * them for later ones. `Catalogue` walks the entries of the arrays and hands each to `ReadCard` or
 * `ReadTeam`; for a card, the table in `Fields` picks the reader of each key and the attribute
 * that receives the result. A reader throws when it can't use a value, `ReadCard` adds the key to
 * the message, and the catch in `Catalogue` drops that one entry. A single `Words` goes through
 * all readers of a run, so that cards share their repeated words.
 */
#include "core/services/tools/CardsParser.h"

#include <charconv>
#include <stdexcept>

#include "base/Json.h"
#include "base/Log.h"

namespace Core::Services::Tools {

using Json::Element;
using Models::CardValues;

namespace {

// The message is the end of a sentence, since `ReadCard` puts the key before it: "is no array"
// becomes: its "pos" is no array.
class Malformed : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Thousands of cards repeat the same few words. Each is stored once and shared.
class Words {
 public:
  const Value& operator[](std::string_view word) {
    Value& known = words[word];
    // A word seen for the first time has a null entry, which is filled here. Later calls find it
    // filled and return the same value.
    if (known.IsNull()) known = word;
    return known;
  }

 private:
  ValueDictionary words;
};

// A number may also be written as a text.
Value ReadInt(Element field, Words&) {
  if (const auto number = field.Int()) return *number;
  if (const auto text = field.Text()) {
    int number = 0;
    const char* end = text->data() + text->size();
    const auto read = std::from_chars(text->data(), end, number);
    // Both tests are needed. "12a" stops before the end, while an empty text and a number too
    // large for an int reach the end but set an error. "12" passes both.
    if (read.ptr == end && read.ec == std::errc()) return number;
  }
  throw Malformed("is no whole number");
}

Value ReadText(Element field, Words&) {
  if (const auto text = field.Text()) return *text;
  // Numbers and booleans are taken as they are written in JSON, so a "number" of 7 becomes the
  // text "7". Only lists and objects are refused.
  if (field.Kind() == ValueKind::List || field.Kind() == ValueKind::Dictionary) throw Malformed("is no text");
  return Json::Write(field.Value());
}

Value ReadWord(Element field, Words& words) {
  const auto text = field.Text();
  // Only real texts go into the shared words; other values are converted anew each time.
  return text ? words[*text] : ReadText(field, words);
}

// At most as many numbers as the buffer holds.
std::span<const int> ReadInts(Element field, std::span<int> buffer) {
  const auto count = field.Ints(buffer);
  if (!count) throw Malformed("is no array of whole numbers");
  // The count may be larger than the buffer, which `ReadSlotBonus` uses to measure an array.
  // Without the minimum the span would reach past the buffer's end.
  return buffer.first(std::min(*count, buffer.size()));
}

CardValues ReadCardValues(Element field) {
  // A sixth number is dropped without an error; fewer than five give a shorter span.
  int buffer[5];
  return CardValues(ReadInts(field, buffer));
}

Value ReadValues(Element field, Words&) { return Value::Of(ReadCardValues(field)); }

Value ReadPositions(Element field, Words& words) {
  if (field.Kind() != ValueKind::List) throw Malformed("is no array");
  std::vector<std::string> letters;
  // An item that is a list or an object throws, which rejects the whole card and not just that
  // position.
  field.ForEachItem([&](Element item) { letters.push_back(ReadText(item, words).As<std::string>()); });
  return letters;
}

Value ReadSaves(Element field, Words&) {
  int buffer[Models::GoalMatrix::MatrixSize + 1];  // so that a matrix with too many cells is noticed
  return Value::Of(Models::GoalMatrix(ReadInts(field, buffer)));
}

Value ReadStrike(Element field, Words&) {
  int cell[2];
  // The buffer starts uninitialised, so the size must be checked before the cells are read. [3] is
  // refused, and of [3, 1, 4] the first two numbers count.
  if (ReadInts(field, cell).size() < 2) throw Malformed("has no column and row");
  return Value::Of(Models::GoalMatrix(cell[0], cell[1]));
}

Value ReadSlotBonus(Element field, Words&) {
  // The first call has no room and only counts, so that the vector gets the right size for the
  // second. A field that is no array counts as 0 here and makes `ReadInts` throw.
  std::vector<int> bonus(field.Ints({}).value_or(0));
  ReadInts(field, bonus);
  return Value::Of(Models::SlotBonusMatrix(std::move(bonus)));
}

// The named fields of an object, all of which it must have.
template <std::size_t N>
std::array<Element, N> ReadFields(Element object, const std::string_view (&names)[N]) {
  // The results follow the order of `names`, not that of the JSON object, so callers can unpack
  // them by position. A null counts as missing.
  std::array<std::optional<Element>, N> found;
  object.ForEachField([&](std::string_view key, Element field) {
    for (std::size_t i = 0; i < N; ++i)
      if (key == names[i] && field.Kind() != ValueKind::Null) found[i] = field;
  });
  std::array<Element, N> fields;
  for (std::size_t i = 0; i < N; ++i) {
    if (!found[i]) throw Malformed("has no \"" + std::string(names[i]) + "\"");
    fields[i] = *found[i];
  }
  return fields;
}

Value ReadImage(Element field, Words& words) {
  const auto [sheet, x, y] = ReadFields(field, {"slice_uid", "slice_x_index", "slice_y_index"});
  // Checked before the values are dereferenced below. Unlike `ReadInt`, this refuses a number
  // written as a text.
  if (!x.Int() || !y.Int()) throw Malformed("has no whole number as index");
  ApiObject data;
  data.Reserve(3);
  // The field must be there, but one that is no text is left out of the image instead of rejecting
  // the card.
  if (const auto uid = sheet.Text()) data["slice_uid"] = words[*uid];
  data["slice_x_index"] = *x.Int();
  data["slice_y_index"] = *y.Int();
  return Make<Models::CardImage>(std::move(data));
}

Value ReadCombos(Element field, Words& words) {
  if (field.Kind() != ValueKind::List) throw Malformed("is no array");
  std::vector<Models::CardCombo> combos;
  field.ForEachItem([&](Element item) {
    // A combo that lacks one of the three fields throws, so a card is never built with only some
    // of its combos.
    const auto [id, bonus, type] = ReadFields(item, {"id", "bonus", "type"});
    combos.push_back(
        {ReadInt(id, words).As<int>(), ReadCardValues(bonus), ReadText(type, words).As<std::string>()});
  });
  return Value::Of(std::move(combos));
}

Value ReadReality(Element field, Words&) {
  const auto [change, dsa] = ReadFields(field, {"change", "dsa"});
  return Value::Of(Models::CardRealData{ReadCardValues(change), ReadCardValues(dsa)});
}

// Facts of another type than text are left out, but whether a player is captain must be clear.
Value ReadFacts(Element field, Words& words) {
  if (field.Kind() != ValueKind::Dictionary) throw Malformed("is no object");
  ApiObject facts;
  facts.Reserve(12);
  field.ForEachField([&](std::string_view key, Element fact) {
    const auto text = fact.Text();
    // Tested before the texts, so that a "captain" of "yes" is refused and not stored as a word. A
    // null is treated as if the key were absent.
    if (key == "captain") {
      if (fact.Kind() == ValueKind::Null) return;
      if (fact.Kind() != ValueKind::Bool) throw Malformed("has a \"captain\" that is neither true nor false");
      facts[key] = fact.Value();
    } else if (text) {
      facts[key] = words[*text];
    }
  });
  return Make<Models::AdditionalInfo>(std::move(facts));
}

// What a card's keys become. Others are ignored.
struct Field {
  // The name under which the card stores the value. It differs from the JSON key for "dsa", stored
  // as "card_values", and "strike_pos", stored as "strike_matrix".
  std::string_view attribute;
  // A plain function pointer, which is why readers take `Words` even when they don't use it.
  Value (*read)(Element field, Words& words);
};
const Dictionary<std::string, Field>& Fields() {
  // Built at the first call and shared by all cards. To support a new key, add a row here with a
  // reader of this signature.
  static const Dictionary<std::string, Field> fields{
      {"id", {"id", ReadInt}},
      {"sort_id", {"sort_id", ReadInt}},
      {"number", {"number", ReadText}},
      {"composed_setup", {"composed_setup", ReadInt}},
      {"transfer_value", {"transfer_value", ReadInt}},
      {"label", {"label", ReadText}},
      {"type", {"type", ReadWord}},
      {"sub_type", {"sub_type", ReadWord}},
      {"team_uid", {"team_uid", ReadWord}},
      {"edition", {"edition", ReadWord}},
      {"collection", {"collection", ReadWord}},
      {"category", {"category", ReadWord}},
      {"babel_key", {"babel_key", ReadText}},
      {"evolution_card_id", {"evolution_card_id", ReadInt}},
      {"eval_sfx_strength", {"eval_sfx_strength", ReadInt}},
      {"pos", {"pos", ReadPositions}},
      {"dsa", {"card_values", ReadValues}},
      {"combos", {"combos", ReadCombos}},
      {"front", {"front", ReadImage}},
      {"back", {"back", ReadImage}},
      {"save_matrix", {"save_matrix", ReadSaves}},
      {"strike_pos", {"strike_matrix", ReadStrike}},
      {"slot_bonus", {"slot_bonus", ReadSlotBonus}},
      {"reality", {"reality", ReadReality}},
      {"additional_info", {"additional_info", ReadFacts}},
  };
  return fields;
}

std::shared_ptr<Models::Card> ReadCard(Element entry, Words& words) {
  ApiObject data;
  data.Reserve(Fields().Count());
  entry.ForEachField([&](std::string_view key, Element value) {
    const Field* field = Fields().Find(key);
    // A null leaves the attribute unset, so its reader never sees one.
    if (!field || value.Kind() == ValueKind::Null) return;
    try {
      data[field->attribute] = field->read(value, words);
    } catch (const std::exception& error) {
      throw Malformed("its \"" + std::string(key) + "\" " + error.what());
    }
  });
  return Make<Models::Card>(std::move(data));
}

std::shared_ptr<Models::CardTeam> ReadTeam(Element entry) {
  // Takes over the whole object, where `ReadCard` picks known keys.
  auto team = Make<Models::CardTeam>(entry.Value().As<ApiObject>());
  team->uid(), team->label();  // throw unless they are texts
  return team;
}

// The id of an entry, for warnings.
std::string NameOf(Element entry) {
  std::string name = "without a name";
  entry.ForEachField([&](std::string_view key, Element field) {
    if (key == "id" || key == "uid") name = Json::Write(field.Value());
  });
  return name;
}

}  // namespace

const CardsParser::Lists& CardsParser::Catalogue() {
  if (catalogue) return *catalogue;
  // Filled apart from `catalogue`, so that a failure leaves that empty and the next call reads the
  // text again.
  Lists read;
  Words words;
  const auto arrays = Json::ForEachItem(
      text,
      [&](std::string_view array, Element entry) {
        // The try block is inside the callback, so that a bad entry ends only its own turn and the
        // walk goes on.
        try {
          // Entries of other arrays are passed over before any check, and so cause no warning.
          if (array != "cards" && array != "teams") return;
          if (entry.Kind() != ValueKind::Dictionary) throw Malformed("it is no object");
          if (array == "cards") {
            auto card = ReadCard(entry, words);
            // A card whose id is 0 or negative is left out silently, as is a team with an empty
            // uid below.
            if (card->id() > 0) read.cards.Add(std::move(card));
          } else {
            auto team = ReadTeam(entry);
            if (!team->uid().empty()) read.teams.Add(std::move(team));
          }
        } catch (const std::exception& error) {
          Log::Warning("The catalogue's entry " + NameOf(entry) + " in \"" + std::string(array) +
                       "\" is left out: " + error.what());
        }
      },
      [](std::string_view array, std::string_view entry) {
        Log::Warning("An entry of the catalogue in \"" + std::string(array) +
                     "\" can't be read and is left out: " + std::string(entry.substr(0, 40)));
      });
  // Only after the walk is it known which arrays the text has. A missing one fails the whole
  // catalogue, unlike a bad entry.
  for (const char* needed : {"cards", "teams"}) {
    if (!List(arrays).Contains(needed))
      throw std::runtime_error("The card catalogue has no \"" + std::string(needed) + "\".");
  }
  return catalogue.emplace(std::move(read));
}

}  // namespace Core::Services::Tools
