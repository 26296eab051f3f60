/*
 * Holds the texts of the storage dialog as a table compiled into the program, and picks the row
 * for a language. The lookup is a linear search that falls back to the first row, so it has a
 * result for whatever language it is given. Nothing is loaded or allocated, which lets the dialog
 * speak before any resource is readable.
 */
#include "shell/obbcheck/ObbCheckTranslations.h"

#include <algorithm>

namespace ObbCheck {

namespace {

// Each row is filled by position in the order of Translation's fields: language, title, cause,
// remedy, leave button, grant button. The five texts have the same type, so two swapped ones still
// compile and simply appear in the wrong place, and a text left out at the end becomes a null
// pointer. Neighbouring literals are joined without a separator, so a piece that ends between two
// words must keep its trailing space. The remedy marks both ways out in bold, and a new row should
// do the same. English has to stay first, because TranslationFor falls back to index 0.
constexpr Translation Translations[] = {
    {SystemLanguage::English, "Android OBB problem detected",
     "We have discovered a problem and the game cannot start. This happens mainly because your Android "
     "version has a "
     "bug.",
     "This can be solved either by <b>rebooting your device</b> or granting <b>storage access</b>.", "LEAVE",
     "GRANT ACCESS"},
    {SystemLanguage::German, "Android OBB Problem erkannt",
     "Wir haben ein Problem festgestellt, und das Spiel kann nicht starten. Meist liegt das an einem Fehler "
     "deiner "
     "Android-Version.",
     "Du löst es, indem du <b>dein Gerät neu startest</b> oder <b>Zugriff auf den Speicher</b> gewährst.",
     "VERLASSE", "ZUGANG GEWÄHREN"},
    {SystemLanguage::Spanish, "Problema en el sistema Android detectado",
     "Hemos descubierto un problema y el juego no puede empezar. Casi siempre se debe a un error de tu "
     "versión de "
     "Android.",
     "Se soluciona <b>reiniciando tu dispositivo</b> o autorizando el <b>acceso al almacenamiento</b>.",
     "SALIR", "AUTORIZAR ACCESO"},
    {SystemLanguage::French, "Problème Android OBB problem détecté",
     "Nous avons découvert un problème et le jeu ne peut pas démarrer. Il vient le plus souvent d'une erreur "
     "de ta "
     "version d'Android.",
     "Tu peux le résoudre en <b>redémarrant ton appareil</b> ou en permettant l'<b>accès au stockage</b>.",
     "REDÉMARRER", "PERMETTRE L'ACCÈS"},
    {SystemLanguage::Italian, "E' stato rilevato un problema Android OBB",
     "Abbiamo scoperto un problema e il gioco non può partire. Quasi sempre dipende da un errore della tua "
     "versione di "
     "Android.",
     "Si risolve <b>riavviando il dispositivo</b> o consentendo l'<b>accesso alla memoria</b>.", "ESCI",
     "CONSENTI L'ACCESSO"},
    {SystemLanguage::Czech, "Byl zjištěn problém s Android OBB",
     "Zjistili jsme problém a hru nelze spustit. Většinou za to může chyba tvé verze Androidu.",
     "Pomůže buď <b>restartovat zařízení</b>, nebo povolit <b>přístup k úložišti</b>.", "ODEJÍT",
     "POVOLIT PŘÍSTUP"},
    {SystemLanguage::Danish, "Android OBB problem registreret",
     "Vi har fundet et problem, og spillet kan ikke starte. Det skyldes som regel en fejl i din "
     "Android-version.",
     "Det kan løses ved enten at <b>genstarte din enhed</b> eller give <b>adgang til lageret</b>.", "FORLAD",
     "TILLAD ADGANG"},
    {SystemLanguage::Dutch, "Android OBB probleem ontdekt",
     "We hebben een probleem ontdekt en het spel kan niet starten. Meestal komt dat door een fout in je "
     "Android-versie.",
     "Je lost het op door <b>je toestel opnieuw te starten</b> of <b>toegang tot de opslag</b> te geven.",
     "VERLAAT", "VERLEEN TOEGANG"},
    {SystemLanguage::Finnish, "Android OBB ongelma havaittu",
     "Havaitsimme ongelman, eikä peli voi käynnistyä. Yleensä syynä on virhe Android-versiossasi.",
     "Voit ratkaista sen joko <b>käynnistämällä laitteen uudelleen</b> tai sallimalla <b>pääsyn "
     "tallennustilaan</b>.",
     "POISTU", "SALLI YHTEYS"},
    {SystemLanguage::Hungarian, "Android OBB hiba",
     "Hibát találtunk, a játék nem tud elindulni. Ezt többnyire az Android-verziód egyik hibája okozza.",
     "Megoldhatod <b>a készüléked újraindításával</b> vagy a <b>tárhelyhez való hozzáférés</b> "
     "engedélyezésével.",
     "Kilépés", "Hozzáférés engedélyezése"},
    {SystemLanguage::Norwegian, "Android OBB-problem påvist",
     "Vi har oppdaget et problem, og spillet kan ikke starte. Det skyldes som regel en feil i din "
     "Android-versjon.",
     "Det kan løses ved enten å <b>starte enheten på nytt</b> eller gi <b>tilgang til lagringen</b>.",
     "FORLAT", "FÅ TILGANG"},
    {SystemLanguage::Polish, "Wykryto problem z Android OBB",
     "Wykryliśmy problem i gra nie może się uruchomić. Najczęściej przyczyną jest błąd twojej wersji "
     "Androida.",
     "Pomoże <b>ponowne uruchomienie urządzenia</b> albo przyznanie <b>dostępu do pamięci</b>.", "WYJDŹ",
     "PRZYZNAJ DOSTĘP"},
    {SystemLanguage::Romanian, "S-a detectat o problemă Android OBB",
     "Am descoperit o problemă și jocul nu poate porni. De cele mai multe ori cauza este o eroare a "
     "versiunii tale de "
     "Android.",
     "Se rezolvă fie <b>repornind dispozitivul</b>, fie acordând <b>acces la stocare</b>.", "IEȘIRE",
     "ACORDĂ ACCESUL"},
    {SystemLanguage::Swedish, "Problem med Android OBB avkänt",
     "Vi har upptäckt ett problem och spelet kan inte starta. Oftast beror det på ett fel i din "
     "Android-version.",
     "Du löser det genom att <b>starta om enheten</b> eller bevilja <b>åtkomst till lagringen</b>.", "GÅ UR",
     "BEVILJA ÅTKOMST"},
    {SystemLanguage::Turkish, "Android OBB problemi tespit edildi",
     "Bir sorun bulduk ve oyun başlatılamıyor. Bunun nedeni çoğunlukla Android sürümündeki bir hatadır.",
     "<b>Cihazını yeniden başlatarak</b> ya da <b>depolama erişimine</b> izin vererek çözebilirsin.", "ÇIK",
     "ERİŞİME İZİN VER"},
    {SystemLanguage::Greek, "Εντοπίστηκε πρόβλημα στο OBB του Android",
     "Βρήκαμε ένα πρόβλημα και το παιχνίδι δεν μπορεί να ξεκινήσει. Συνήθως φταίει ένα σφάλμα της έκδοσης "
     "του Android "
     "που έχεις.",
     "Λύνεται είτε με <b>επανεκκίνηση της συσκευής</b> είτε με <b>πρόσβαση στον αποθηκευτικό χώρο</b>.",
     "ΑΠΟΧΩΡΗΣΤΕ", "ΧΟΡΗΓΗΣΗ ΑΔΕΙΑΣ ΠΡΟΣΒΑΣΗΣ"},
    {SystemLanguage::Slovak, "Bol zistený problém s Android OBB",
     "Zistili sme problém a hru nemožno spustiť. Väčšinou za to môže chyba tvojej verzie Androidu.",
     "Pomôže buď <b>reštartovať zariadenie</b>, alebo povoliť <b>prístup k úložisku</b>.", "ODÍSŤ",
     "POVOLIŤ PRÍSTUP"},
};

}  // namespace

// The reference points into the constant table, which lives as long as the program, so callers may
// keep it. To support another language it is enough to add a row; this function needs no change.
const Translation& TranslationFor(SystemLanguage language) {
  // Compares row by row and stops at the first match, so a second row for the same language would
  // never be used. German is found at the second comparison, Slovak only at the last. With so few
  // rows and a single lookup in Wake, a map would gain nothing.
  const auto* found =
      std::find_if(std::begin(Translations), std::end(Translations),
                   [=](const Translation& translation) { return translation.Language == language; });
  // When no row matches, find_if returns the end, which must not be dereferenced. A device set to
  // Japanese, for example, passes all rows without a match and gets Translations[0], the English
  // texts.
  return found == std::end(Translations) ? Translations[0] : *found;
}

}  // namespace ObbCheck
