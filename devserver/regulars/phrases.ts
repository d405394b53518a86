/*
 * Holds what the accounts say and picks the words for an occasion. A message is compared with the
 * patterns in `ANSWERS` from top to bottom, and the first match supplies phrases for the place
 * where the talk happens. One phrase is then drawn at random, in the language of the message.
 * Greetings have no message to go by, so their senders choose with `languageOf` instead.
 * `asksToPlay` uses the same patterns, which keeps invitations in step with the answers that
 * promise them.
 */
import type { Language } from "../../src/domain/settingsTypes";
import type { Account } from "../accounts";

/** Sentences to choose from, in colloquial spelling. */
type Phrases = Record<Language, readonly string[]>;

/**
 * Only an explicit "en" gives English. Any other locale, or no appearance settings at all, gives
 * Persian.
 */
export function languageOf({ settings }: Account): Language {
  return settings.appearance?.locale === "en" ? "en" : "fa";
}

/** An answer to a message, in its language. */
export function answerTo(text: string, place: Place): string {
  // The order of the patterns decides. "Hi, want to play?" contains a greeting and a question
  // mark, but the pattern for playing comes earlier and wins. The last pattern matches even an
  // empty text, so there is always a result. No pattern has the `g` flag, with which `test` would
  // remember a position between calls.
  const answer = ANSWERS.find(({ to }) => to.test(text))!;
  return sayLike(text, answer[place] ?? answer.says);
}

/** A random one of these phrases, in the language of `text`. */
export function sayLike(text: string, phrases: Phrases): string {
  // One character from the Arabic block is enough for Persian, even in a mixed text. Everything
  // else counts as English, including digits, emoji and an empty text.
  return anyOf(phrases[/[؀-ۿ]/.test(text) ? "fa" : "en"]);
}

/**
 * True exactly when `answerTo` would promise a friend an invitation. That includes a plain "yes"
 * or "ok" at the start, which may answer the question in `WELCOME`. "Ok, are you a bot?" is false,
 * because the pattern about bots comes first.
 */
export function asksToPlay(text: string): boolean {
  // Compares the object itself, not its contents. A new pattern that should lead to an invitation
  // must use `INVITING`, not a copy of its phrases.
  return ANSWERS.find(({ to }) => to.test(text))?.friend === INVITING;
}

/**
 * The list must not be empty: the result would be undefined, although the type promises a `T`.
 * `Math.random()` stays below 1, so the index stays in range. With three items, 0.99 gives 2.97
 * and thus index 2.
 */
export function anyOf<T>(list: readonly T[]): T {
  return list[Math.floor(Math.random() * list.length)]!;
}

/**
 * Where the talk happens: `friend` for direct messages, `table` for the chats of matches, parties
 * and alliances.
 */
type Place = "friend" | "lobby" | "table";

/** The answer to a friend who wants to play; an invitation follows. */
const INVITING: Phrases = {
  fa: ["بزن بریم! الان دعوتت می‌کنم.", "پایه‌ام! دعوتم الان می‌رسه."],
  en: ["Let’s go! I’m inviting you now.", "I’m in! My invitation is on its way."],
};

/** The first match is used; the last one always matches. */
const ANSWERS: readonly ({ to: RegExp; says: Phrases } & Partial<Record<Place, Phrases>>)[] = [
  {
    to: /ربات|آدمی|واقعی|\b(bot|real|human|ai)\b/i,
    says: {
      fa: ["راستش این حساب رو سرور محلی بازی می‌کنه. ولی هم‌بازی خوبی‌ام!"],
      en: ["To be honest, the local server plays this account. I’m good company, though!"],
    },
  },
  {
    to: /بازی کن|یه دست|یک دست|بزنیم|\bplay\b|\b(a|another) (game|match|round)\b/i,
    says: { fa: ["من آماده‌ام!", "پایه‌ام!"], en: ["I’m ready!", "I’m in!"] },
    friend: INVITING,
    lobby: {
      fa: ["من پایه‌ام! روی اسمم بزن، دوست شیم و دعوتم کن.", "من هستم. درخواست دوستی بفرست."],
      en: [
        "I’m in! Tap my name, add me as a friend and invite me.",
        "Me! Send me a friend request.",
      ],
    },
  },
  {
    to: /^(آره|بله|باشه|حتما|چرا که نه|بریم)|^(yes|sure|ok|let[’']s go)\b/i,
    says: { fa: ["عالی!", "خوبه!"], en: ["Great!", "Good!"] },
    friend: INVITING,
  },
  {
    to: /خوبی|چطوری|چه خبر|how are|how’s|how's|what’s up|what's up/i,
    says: {
      fa: ["خوبم، مرسی! تو چطوری؟", "عالی. دیشب دو دست پشت هم بردم!"],
      en: ["Fine, thanks! And you?", "Great. I won two in a row last night!"],
    },
  },
  {
    to: /سلام|درود|\b(hi|hello|hey|salam)\b/i,
    says: {
      fa: ["سلام! خوش اومدی.", "سلام سلام!"],
      en: ["Hi there!", "Hello! Good to see you."],
    },
  },
  {
    to: /مرسی|ممنون|دمت|thank/i,
    says: { fa: ["خواهش می‌کنم!", "قابلی نداشت."], en: ["You’re welcome!", "Any time."] },
  },
  {
    to: /خداحافظ|فعلا|شب بخیر|\b(bye|good night)\b/i,
    says: { fa: ["فعلاً! زود برگرد.", "خداحافظ!"], en: ["See you! Come back soon.", "Bye!"] },
  },
  {
    to: /[؟?]/,
    says: {
      fa: ["سؤال سختیه، بذار فکر کنم.", "نمی‌دونم، تو چی فکر می‌کنی؟"],
      en: ["Tough one. Let me think.", "No idea. What do you think?"],
    },
  },
  {
    to: /(?:)/,
    says: {
      fa: ["چه جالب!", "آره، موافقم.", "بیشتر بگو!", "دقیقاً!"],
      en: ["Interesting!", "Yes, I agree.", "Tell me more!", "Exactly!"],
    },
  },
];

/** The first message to a new friend. */
export const WELCOME: Phrases = {
  fa: ["سلام! خوشحالم که دوست شدیم. یه دست بازی کنیم؟"],
  en: ["Hi! Glad we’re friends now. Shall we play?"],
};

/** Greets a new member of the alliance. */
export const ALLY_WELCOME: Phrases = {
  fa: ["خوش اومدی! اینجا همه هوای هم رو دارن.", "سلام هم‌تیمی! جات خالی بود."],
  en: ["Welcome! We look after each other here.", "Hi, teammate! We missed you."],
};
/** Greets an alliance that the account has joined. */
export const ALLY_HELLO: Phrases = {
  fa: ["سلام به همه! مرسی که راهم دادید."],
  en: ["Hi everybody! Thanks for letting me in."],
};

/** For players who want to play while the account is in another party. */
export const BUSY: Phrases = {
  fa: ["الان توی یه دورهمی‌ام. چند دقیقه دیگه بگو!"],
  en: ["I’m in a party right now. Ask me again in a few minutes!"],
};

/** Topics for the lobby, each with another account's answer. */
export const SMALL_TALK: Record<Language, readonly [opening: string, answer: string][]> = {
  fa: [
    ["کسی هست یه دست بازی کنیم؟", "من هستم، بذار این یکی تموم شه."],
    ["امروز سه بار پشت هم جفت شیش آوردم!", "شانس رو ببین!"],
    ["سر بازی چای یا قهوه؟", "چای، همیشه چای."],
    ["از دیروز فقط باختم.", "منم همین‌طور بودم، درست می‌شه."],
    ["بهترین حرکت عمرم رو زدم و هیچ‌کس ندید.", "ما باور می‌کنیم!"],
    ["گربه‌م پرید روی گوشی و برام حرکت کرد.", "حرکتش خوب بود؟"],
    ["بازی دونفره رو بیشتر دوست دارید یا چهارنفره؟", "چهارنفره، با یه یار خوب."],
    ["تا حالا شده ببازی و باز هم کیف کنی؟", "آره، وقتی حریف قشنگ بازی کنه."],
  ],
  en: [
    ["Anyone up for a game?", "Me, let me just finish this one."],
    ["I rolled double six three times in a row today!", "Now that’s luck!"],
    ["Tea or coffee while playing?", "Tea, always tea."],
    ["I’ve been losing since yesterday.", "Been there. It gets better."],
    ["I just made the move of my life and nobody saw it.", "We believe you!"],
    ["My cat jumped on the phone and moved for me.", "Was it a good move?"],
    ["Two players or four, what do you like more?", "Four, with a good partner."],
    ["Ever lost a game and still loved it?", "Yes, when the other side played well."],
  ],
};
