/*
 * Guesses the language of a text from the small words in it. FindWords cuts the text into words
 * and notes for each known one in which rows of the table it stands. LanguageOfWords weighs all
 * rows by these words, takes the heaviest, and then sets it against each other row by the words
 * that only one of the two has. The result is empty when the evidence is thin or contradictory;
 * otherwise it holds the language and a flag that tells whether the lead is clear and small words
 * are frequent enough.
 */
#include "platform/host/pdfua/small_words.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <ranges>
#include <unordered_map>
#include <vector>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// One row of the table. The words are split at single spaces, so a literal that continues on the
// next line must end with a space, or two words merge into one. They must be in small letters,
// because the text is converted to these before the lookup. A language may have several rows,
// which compete like those of different languages.
struct Words {
  const char* language;
  std::u16string_view words;
};
/// The small words by language. When words fit several languages, an earlier row is likelier.
constexpr Words kWords[] = {
    {"en",
     u"the to a of you and is for in on can your or this be if it with are that from not an have will as when by use "
     u"do at which was more all has any then we please"},
    {"es",
     u"de la el en que para un los se una y a con o del si puede su las por no como es más está al cuando este esta "
     u"son sin sus sobre también desde hay entre cada muy todos antes sólo ser"},
    {"fr",
     u"de la le les et des pour en un une vous est votre à dans sur ou pas ne du que par il si avec plus qui au ce "
     u"cette sont peut être vos comme aux nous pouvez leur sans ces son elle"},
    {"de",
     u"die der und das den ist in zu mit sie ein eine nicht auf oder für wenn im von werden dem wird es des können "
     u"einen als um kann an aus bei sind nach auch am zum durch nur wie einer über zur bitte"},
    {"pt",
     u"de o a para que e um do uma em os no da não ou se com as pode na por é você ao mais como seu dos está à das "
     u"quando são sua ser este também foi isso esta já pelo pela até"},
    {"ru",
     u"в и на для с не или по если чтобы из это как вы при что то можно от может только быть а все о у их после "
     u"который также нужно так есть его она он но когда со был этого мы уже до"},
    {"it",
     u"di il e per la in un che una è del le con i non della o da si sono se al come dei più questo delle può nel gli "
     u"ad alla anche essere dal quando questa lo nella ogni dalla suo ha"},
    {"nl",
     u"de het een van en in te is of op met voor u dat om zijn wordt niet als aan door die kunt naar worden kan deze "
     u"bij uit uw dit er wilt ook heeft maar geen over meer tot hebben"},
    {"uk",
     u"у на і для з до або не якщо ви щоб із за є буде та це можна вам що від які його слід як а може лише про чи було "
     u"бути під між так цього її після має він але при також ще був"},
    {"af",
     u"die van en is in nie het vir om te wat jy met op word aan sal as hierdie kan of by uit deur sy nog maar ook jou "
     u"ons moet geen wees"},
    {"ar",
     u"في من على هذا لا أو إلى هذه إذا أن يتم غير التي تم مع و يجب يمكن عند هل قبل لم كل عن هو الذي كان ما بعد بين ذلك "
     u"لكن قد كما"},
    {"as", u"আৰু আপুনি আপোনাৰ এটা এই বাবে যদি হয় অথবা আছে নে কোনো দ্বাৰা পৰা সৈতে কৰিব কৰক নহয় হৈছে"},
    {"az",
     u"və bu bir üçün ilə də ki olan hər ya kimi çox sonra deyil var daha ən edin əgər ola bilər siz olaraq bütün "
     u"qədər görə yalnız onun üzrə artıq biz isə belə yox ona"},
    {"be",
     u"і з на ў ці у каб да па для калі вы не за аб а то як ад яго што пры можаце будзе толькі ёсць мае гэта такім ён "
     u"іх яе пасля але быў так таксама"},
    {"bg",
     u"на за да се в е от не и с ще или ако по всички при трябва към може са като искате можете това бъде във има си "
     u"които след до само този тази беше но както"},
    {"bn", u"এবং এই একটি না করে হয় থেকে জন্য আপনি যে তা কি সঙ্গে করা হবে ও পারে আপনার যদি আছে এটি বা কোনো"},
    {"br",
     u"ar an a e gant da war ur ha evit un en al eo hag pe zo eus ma et er ra dre vo lak all dit ket ul bet pa goude "
     u"etre ouzh hini pep ez ne nevez"},
    {"ca",
     u"la de el i els en que per no amb un una les al és del es o més a si com podeu aquest aquesta des són pot quan "
     u"cada també només està això ha sense hi dels dia ser ni us"},
    {"cs",
     u"a v na se je pro nebo do s z k pokud které to o ve můžete jsou jako si po že při jak pomocí i být aby když ze "
     u"od mezi tento už není který bez ne až má před další"},
    {"cy",
     u"yn y i a ar o yr ei wedi am gyda neu ac sy mae ydych chi nad os fel eich hyn hon hwn gan er wrth bod fydd bydd "
     u"dim nid cael rhaid yma at pan un sydd eu cyn fod"},
    {"da",
     u"for du en er og til af den det at ikke eller på som med kan i hvis fra har din når alle skal et så efter der om "
     u"ved kun vil denne over blive ud mere være op også de dit mellem"},
    {"et",
     u"on ja ei või see kui saab et seda ka kõik selle mis kas siis oma olema ning tuleb üks pole peab ainult mida "
     u"kuni ole ta ma nii uue kuid veel pärast enne võib ega juba siin sa"},
    {"eu",
     u"eta da bat ez du dira edo behar dago ere hau duzu baino egin izan bada honen ditu den dute bi egiten dituzu "
     u"beste guztiak dagoen zure nahi baldin hori bere arte gabe baita"},
    {"fa",
     u"را به می از ها برای در های یک و این که یا است شود شده با اگر کردن کند آن باشد خواهد نمی شد هر دهد بود تا هم ما "
     u"شما خود"},
    {"fi",
     u"ja on tai ei voit jos sen kun se voi että tämä ovat kuin myös joka vain ole sitä ne olla kanssa jotka mutta "
     u"sekä ennen jälkeen niin oli hän tässä siitä kaikki niitä tämän oma mukaan"},
    {"ga",
     u"an na agus ar i a is le do don go seo sin leis ag tá nó chun nach bhfuil atá ón mar faoi sé de nuair má chuig "
     u"níl gach den bheith cuir féidir chomh idir eile aon bhí tú sa"},
    {"gl",
     u"de a o que para un unha en os do se non as pode da ou como no na ao é por súa máis cando está son co ten seu "
     u"este sen tamén ser dos das pódese cada moi desde hai unhas uns foi"},
    {"hi", u"के को है का लिए की से एक आप और कर तो या हैं अगर इस किया करना पर भी में यह ही नहीं जो हो ने था कि"},
    {"hr",
     u"i u je se na za od su koje ili ako da s kako što može će iz bez samo koji koja nije kao biti ne bi a o do po "
     u"ima sve pri nakon kada više te jer ovaj prije poslije također tko gdje ovdje uvijek vrijeme mjesto umjesto "
     u"dvije "
     u"tijekom vrijednost uvjet"},
    {"hu",
     u"a az és egy is hogy meg ha nem vagy ez ki el csak van be új lehet ezt még után de kell azt mint minden majd "
     u"például már akkor több vannak nincs amely előtt között volt ön sem"},
    {"id",
     u"yang untuk dan di anda dengan ini dari atau pada tidak akan dapat ke dalam adalah jika itu bisa oleh saat "
     u"secara sebagai juga telah lebih semua ada ingin harus tersebut karena setelah seperti kami"},
    {"is",
     u"að og í á er til um sem ekki með við það þú fyrir af en eða þetta þegar frá eru ef þarf má hægt hefur verður úr "
     u"þessi þess bara allar þá upp hér hvort skal ég vera einnig yfir"},
    {"lt",
     u"ir yra į su iš ar kad jei kaip arba savo taip apie tai nuo tik bus už gali būti prie prieš iki jų nėra kurie "
     u"bet jūs galite jis po kuris buvo dėl šį šis pagal per ant kai visi"},
    {"lv",
     u"un ir ar vai uz lai jūs no tas tiek kas par kā pēc šo to šis ja nav tikai var bet arī kad lūdzu būs jūsu varat "
     u"bez pie līdz tiks ka tā šī būt katru kur visi jums"},
    {"mk",
     u"на е да и за во со го се од ја ги или што до ќе како не а може ако кои сите по кога имаат оваа само така беше "
     u"но тоа овој нема биде"},
    {"mr", u"आहे किंवा आणि नाही तुम्ही हे या एक ते आहेत सर्व करणे का काही पुन्हा ही न होते हा आपण मध्ये साठी करून म्हणून"},
    {"nb",
     u"og å i for en er på til av den som kan ikke det du med et eller hvis vil fra ved har når alle skal denne bare "
     u"de at om din være ut etter må dette blir noen enn inn også mellom"},
    {"ne", u"गर्नुहोस् लागि गरिएको गर्न यो र छ वा यस यदि हो पनि छैन गर्नु तपाईँ एक मा को गरेको भएको हुन्छ"},
    {"nn",
     u"og å i for ein er på til av den som kan ikkje det du med eit eller om vil frå ved har når alle skal denne berre "
     u"dei at vere ut etter må dette blir nokon enn inn òg mellom ei viss noko kva"},
    {"pl",
     u"w i na do aby się z jest lub nie to dla można po że może od o jak oraz za przez są przed jeśli tylko a który "
     u"być które przy ze nad gdy jako już pod tego należy co ich ten"},
    {"ro",
     u"de a și în pentru să un o cu pe este la sau care nu din se dacă puteți poate mai dumneavoastră sunt al fi ca "
     u"prin va acest unui această după când ale fost sa dar vă cele fără lui"},
    {"sk",
     u"a v na je sa do pre alebo s z ak si sú ako o k to ktoré po pri aby keď môže od nie zo ktorý iba byť či len pred "
     u"podľa môžete bez tento cez medzi už táto než za každý"},
    {"sl",
     u"in v na je za da se ali ki s lahko z so če kot ne pri od ko izberite kako po iz bo med tudi ni do vse samo pa "
     u"to ta ga vas niso bi jih še vaš več pred kar ter brez"},
    {"sq",
     u"e të në një dhe për me që i është nga te ose më se si do nëse duke duhet janë mund kjo ky ka nuk ju por kur "
     u"deri pa sipas kanë tij saj edhe gjithë"},
    {"sr",
     u"да у на за и је се или ако не са ће бити ови ово као од су ли када из може само све није које би то али био има "
     u"до након без што сте"},
    // Serbian once more, in Latin letters.
    {"sr",
     u"i u je se na za od su koje ili ako da s kako što može će iz bez samo koji koja nije kao biti ne bi a o do po "
     u"ima sve pri nakon kada više te jer ovaj pre posle takođe ko gde ovde uvek vreme mesto umesto dve tokom vrednost "
     u"uslov"},
    {"sv",
     u"att och för på i är du en som till med den av ett om eller det kan inte från har när de din vill så alla ska "
     u"vid ditt under efter sig finns måste över ut här men hur vi detta"},
    {"tr",
     u"bir ve için bu ile veya da olarak daha de en her ya olan çok gibi sonra kadar değil olduğu tüm var ne yeni yok "
     u"ise göre ancak diğer önce hem şekilde üzerinde olur ki lütfen eğer size bunu bunun"},
    {"ur", u"کے ہے میں سے آپ نہیں یہ اور پر کی اس ایک لئے یا کریں ہیں اگر کا کو ساتھ تو نے جو بھی لیے ہو گا"},
    {"vi",
     u"và của các có không được cho một bạn là trong để với này khi từ vào những trên hoặc đến người số như về nếu cần "
     u"ra tại theo phải sẽ thể đã cũng nhiều bị mà đó chỉ"},
};

/// A set of the rows, with a bit for each.
using Rows = std::bitset<std::size(kWords)>;

/// The rows in which each word stands.
std::unordered_map<std::u16string_view, Rows> IndexWords() {
  // The keys are views into the literals of the table, which live as long as the program. A word
  // of several languages collects several bits: "die" gets those of the rows for "de", "nl" and
  // "af".
  std::unordered_map<std::u16string_view, Rows> index;
  for (size_t row = 0; row < std::size(kWords); ++row)
    for (const auto word : std::views::split(kWords[row].words, u' ')) index[{word.begin(), word.end()}].set(row);
  return index;
}

/// A small word of a text, and how often it stands there.
struct FoundWord {
  // The rows of the table that contain the word; at least one bit is set once the word has been
  // found.
  Rows rows;
  int count = 0;
};

// What is left of a text after counting. The small words come in no particular order, which does
// no harm, since they are only counted and summed up.
struct FoundWords {
  std::vector<FoundWord> small;
  /// The number of all words in the text.
  int count = 0;
};

// Takes a copy of the text, since the words are changed to small letters in place. The result
// holds no letters, so it may outlive that copy.
FoundWords FindWords(std::u16string text) {
  // Built at the first call and kept for all later ones.
  static const auto kIndex = IndexWords();
  // Decided for the whole text before the loop, which changes the letters that this counts. In a
  // heading such as "THE END" capitals prevail, and its words count.
  const bool isInCapitals = std::ranges::count_if(text, IsCapital) > std::ranges::count_if(text, IsSmall);
  std::unordered_map<std::u16string_view, FoundWord> small;
  FoundWords found;
  bool isBehindLetter = false;
  // At the start of each round, "at" stands on the first letter of a word. A text without letters
  // skips the loop and yields no words.
  for (auto at = std::ranges::find_if(text, IsLetter); at != text.end();) {
    const auto end = std::find_if_not(at, text.end(), IsLetter);
    // The start of the following word, or the end of the text. It serves to look ahead and is
    // where the next round begins.
    const auto next = std::find_if(end, text.end(), IsLetter);
    const bool isLetter = end - at == 1;
    // Initials do not count, nor do the letters of words that a scan spaces out: they are words of many languages.
    const bool isBeforeLetter = next != text.end() && (next + 1 == text.end() || !IsLetter(next[1]));
    // A single letter is dropped when a neighbouring word is a single letter, too. In "w o r d"
    // all four go, the last one because of the letter before it. In "have a look" the "a" stays,
    // since both neighbours are longer.
    const bool isSpaced = isLetter && (isBehindLetter || isBeforeLetter);
    // Words in capitals do not count among others in small letters: they are times and codes, such as "8 AM", or "NO"
    // for Norway.
    const bool isWord = !isSpaced && (isInCapitals || !std::all_of(at, end, IsCapital));
    // Must come after the test for capitals, which needs the letters as they were written, and
    // before the lookup, which needs small ones.
    std::transform(at, end, at, SmallLetter);
    if (const auto known = kIndex.find({at, end}); isWord && known != kIndex.end()) {
      // The key is the view from the index, not the one into the text, so equal words share an
      // entry wherever they stand.
      FoundWord& word = small[known->first];
      word.rows = known->second;
      ++word.count;
    }
    // Unknown words count here as well, since this is the total against which the share of small
    // words is measured.
    found.count += isWord;
    // Remembered even when the word itself was left out, or a row of spaced letters would be
    // broken up.
    isBehindLetter = isLetter;
    at = next;
  }
  for (const auto& [letters, word] : small) found.small.push_back(word);
  return found;
}

/// How much the words that pass the filter prove. A word counts at most as often as there are different ones: a table
/// may say "no" in each row.
template <class Filter>
int Weigh(const std::vector<FoundWord>& words, const Filter& filter) {
  // The number of different words that pass, which caps what each of them may add. Three words
  // found 5, 1 and 1 times weigh 3 + 1 + 1 = 5, while a single word found 20 times weighs 1.
  const int different = static_cast<int>(std::ranges::count_if(words, filter, &FoundWord::rows));
  int weight = 0;
  for (const FoundWord& word : words)
    if (filter(word.rows)) weight += std::min(word.count, different);
  return weight;
}

}  // namespace

// Weighs twice: first each row by all its words, to find the candidate, then the candidate against
// every other row by the words that they do not share. The text is moved on, as FindWords needs a
// copy of its own to change.
TextLanguage LanguageOfWords(std::u16string text) {
  const FoundWords found = FindWords(std::move(text));
  std::array<int, std::size(kWords)> weights = {};
  for (size_t row = 0; row < weights.size(); ++row)
    weights[row] = Weigh(found.small, [row](const Rows& rows) { return rows[row]; });
  // Of equal weights the first is taken, which is why the order of the rows matters. Without any
  // small word this is row 0 with weight 0, and the tests below then return an empty result.
  const size_t most = std::ranges::max_element(weights) - weights.begin();

  // These two count all small words of the candidate, including those that it shares with other
  // languages: how many different ones there are, and how often they stand in the text.
  int different = 0;
  int count = 0;
  for (const FoundWord& word : found.small) {
    different += word.rows[most];
    count += word.rows[most] ? word.count : 0;
  }
  bool isClear = true;
  for (size_t other = 0; other < weights.size(); ++other) {
    // Against itself a row has no words of its own, so the comparison would make every result
    // unclear.
    if (other == most) continue;
    // Words that both languages have are left out, since near relatives share most of their small words.
    const int own = Weigh(found.small, [=](const Rows& rows) { return rows[most] && !rows[other]; });
    // The opposite case: words that speak for the other row and are missing in the candidate.
    const int others = Weigh(found.small, [=](const Rows& rows) { return rows[other] && !rows[most]; });
    // The language stays open when as much speaks against it.
    if (others > 0 && others >= own) return {};
    // A clear lead takes a weight of 2 against 0, 4 against 1, or 8 against 3. As one word alone
    // weighs at most 1, at least two different words must speak for the candidate. When two rows
    // share all the words found, both weights are 0: the loop goes on, but the lead is not clear.
    isClear = isClear && own >= 2 * (others + 1);
  }
  // The least share of small words among all. When there are fewer, they may be foreign ones between names and code.
  constexpr double kLeastShare = 0.1;
  // Of 40 words, 3 small ones are too rare and 5 are enough.
  const bool areRare = count < kLeastShare * found.count;
  constexpr int kFewest = 3;
  // Without a clear lead, the candidate needs both a sufficient share and three different words.
  // The text "de la el" fits the rows for "es" and "ca" equally well; it passes with three words,
  // and the earlier row "es" is returned as unsure.
  if (!isClear && (areRare || different < kFewest)) return {};
  // A clear lead with rare small words still names the language, but the flag is false then.
  return {kWords[most].language, isClear && !areRare};
}

}  // namespace host
