import type { Language } from "../../src/core/settingsTypes";
import type { Account } from "../accounts";

/** What regulars say, spelled as people speak. */
type Phrases = Record<Language, readonly string[]>;

export function languageOf({ settings }: Account): Language {
  return settings.appearance?.locale === "en" ? "en" : "fa";
}

/** An answer to what somebody said, in the language it was said in. */
export function answerTo(text: string, place: "lobby" | "friend"): string {
  const language = /[؀-ۿ]/.test(text) ? "fa" : "en";
  const { friend, lobby = friend } = ANSWERS.find(({ to }) => to.test(text))!;
  return anyOf((place === "lobby" ? lobby : friend)[language]);
}

export function anyOf<T>(list: readonly T[]): T {
  return list[Math.floor(Math.random() * list.length)]!;
}

/** The first that applies; the last one always does. */
const ANSWERS: readonly { to: RegExp; friend: Phrases; lobby?: Phrases }[] = [
  {
    to: /ربات|آدمی|واقعی|\b(bot|real|human|ai)\b/i,
    friend: {
      fa: ["راستش این حساب رو سرور محلی بازی می‌کنه. ولی هم‌بازی خوبی‌ام!"],
      en: ["To be honest, the local server plays this account. I’m good company, though!"],
    },
  },
  {
    to: /بازی|مسابقه|یه دست|یک دست|بزنیم|\b(play|game|match|round)\b/i,
    friend: {
      fa: ["بزن بریم! یه بازی انتخاب کن و دعوتم کن.", "پایه‌ام. دعوتم کن، میام."],
      en: ["Let’s go! Pick a game and invite me.", "I’m in. Invite me and I’ll come."],
    },
    lobby: {
      fa: ["من پایه‌ام! روی اسمم بزن، دوست شیم و دعوتم کن.", "من هستم. درخواست دوستی بفرست."],
      en: [
        "I’m in! Tap my name, add me as a friend and invite me.",
        "Me! Send me a friend request.",
      ],
    },
  },
  {
    to: /خوبی|چطوری|چه خبر|how are|how’s|how's|what’s up|what's up/i,
    friend: {
      fa: ["خوبم، مرسی! تو چطوری؟", "عالی. دیشب دو دست پشت هم بردم!"],
      en: ["Fine, thanks! And you?", "Great. I won two in a row last night!"],
    },
  },
  {
    to: /سلام|درود|\b(hi|hello|hey|salam)\b/i,
    friend: {
      fa: ["سلام! خوش اومدی.", "سلام سلام!"],
      en: ["Hi there!", "Hello! Good to see you."],
    },
  },
  {
    to: /مرسی|ممنون|دمت|thank/i,
    friend: { fa: ["خواهش می‌کنم!", "قابلی نداشت."], en: ["You’re welcome!", "Any time."] },
  },
  {
    to: /خداحافظ|فعلا|شب بخیر|\b(bye|good night)\b/i,
    friend: { fa: ["فعلاً! زود برگرد.", "خداحافظ!"], en: ["See you! Come back soon.", "Bye!"] },
  },
  {
    to: /[؟?]/,
    friend: {
      fa: ["سؤال سختیه، بذار فکر کنم.", "نمی‌دونم، تو چی فکر می‌کنی؟"],
      en: ["Tough one. Let me think.", "No idea. What do you think?"],
    },
  },
  {
    to: /(?:)/,
    friend: {
      fa: ["چه جالب!", "آره، موافقم.", "بیشتر بگو!", "دقیقاً!"],
      en: ["Interesting!", "Yes, I agree.", "Tell me more!", "Exactly!"],
    },
  },
];

/** How a new friend is greeted. */
export const WELCOME: Phrases = {
  fa: ["سلام! خوشحالم که دوست شدیم. یه دست بازی کنیم؟"],
  en: ["Hi! Glad we’re friends now. Shall we play?"],
};

/** What comes up in the lobby when nobody says anything, and what somebody else answers. */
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
