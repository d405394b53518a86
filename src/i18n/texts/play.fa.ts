/**
 * Supplies the Persian wording for a game's play screen: its tabs, mode choices, bot levels,
 * how-to headings and same-device games. Values in double braces are filled in by the caller, so
 * their names must survive an edit. The player labels fit into modes.local.withPlayers: p2 gives
 * "۲ نفره، نوبتی". Both botCount forms read the same because a Persian noun stays singular after a
 * number. The bot levels hold descriptions without names, so the caller passes {{level}} as
 * finished text. modesHintUnranked promises no rank effect, experience or reward, and
 * gamesPage.device.description makes the same promise, so change the two together.
 */
export default {
  hub: {
    tabs: {
      play: "بازی",
      ranking: "رتبه‌ها",
      howto: "آموزش",
    },
    modesTitle: "چطور می‌خواهی بازی کنی؟",
    access: {
      offline: "آفلاین",
      online: "آنلاین",
    },
    starterPick: "برای شروع عالی است",
    onlinePick: "پیشنهاد ما",
    playBot: "بازی با ربات",
    startRanked: "مسابقه آنلاین رتبه‌دار",
    startOnline: "بازی آنلاین",
    casualTitle: "فقط برای سرگرمی",
    casualHint: "روی رتبه اثر ندارد",
    modesHintUnranked:
      "بازی رتبه‌دار فعلاً برای این بازی غیرفعال است. حالت‌های تفریحی روی رتبه اثری ندارند و تجربه یا پاداش نمی‌دهند.",
    guest: {
      deviceModes: "بدون نیاز به ورود",
      accountModes: "با ورود به حساب",
    },
    newGameTitle: "شروع یک بازی دیگر",
    setupDescription: "انتخاب کن و بازی را شروع کن.",
    rowSignIn: "ورود",
    roomAction: "ساختن یا پیوستن",
    roomTitle: "اتاق دوستانه",
    roomDescription: "یک میز بساز یا با کد دوستت سر میز او بنشین.",
    createRoom: "ساخت میز و گرفتن کد",
    createRoomHint: "با پر شدن صندلی‌ها بازی شروع می‌شود.",
    roomSeats: "میز چند نفره باشد؟",
    joinRoomHint: "کد بازی یا دورهمی را با ۶ حرف انگلیسی یا رقم وارد کن.",
    yourTurn: "نوبت توست",
    resumeTitle: "یک بازی نیمه‌تمام داری",
    haveCode: "کد دعوت داری؟",
    howtoEyebrow: "آموزش",
    howtoAbout: "درباره بازی",
    howtoGoal: "چطور می‌بری؟",
    howtoSetup: "چیدن بازی",
    howtoTurn: "در نوبت تو",
    howtoWinning: "پایان و برد",
    howtoRules: "قوانین",
    howtoSpecial: "قوانین ویژه",
    howtoTip: "یک نکته",
    joinRoom: "پیوستن با کد",
    noModes: "فعلاً نمی‌توانی این بازی را شروع کنی",
    noModesHint: "این بازی موقتاً در دسترس نیست. بعداً سر بزن.",
    unavailable: {
      default: "این بازی موقتاً در دسترس نیست.",
      maintenance: "این بازی در حال تعمیر است.",
      retired: "این بازی بازنشسته شده است.",
    },
    signal: {
      mixed:
        "شانس هم در این بازی نقش دارد. برای همین هر نتیجه با ضریب {{share}} روی رنک تو در این بازی اثر می‌گذارد و رنکت با هر نتیجه کمتر تغییر می‌کند.",
      chance:
        "نتیجه این بازی بیشتر به شانس وابسته است. برای همین هر نتیجه فقط با ضریب {{share}} روی رنک تو در این بازی اثر می‌گذارد و رنکت با هر نتیجه تغییر کمی می‌کند.",
    },
    yourRank: "رتبه تو",
    howtoExample: "یک مثال",
    howtoFullRules: "قوانین کامل",
    retryPractice: "بارگذاری دوباره تمرین",
  },
  botLevel: {
    question: "سطح ربات را انتخاب کن",
    newQuestion: "برای بازی تازه، سطح ربات را انتخاب کن",
    newAtLevel: "بازی تازه با ربات {{level}}",
    lastChoice: "انتخاب قبلی",
    continue: "ادامه بازی با ربات {{level}}",
    replaceTitle: "بازی تازه در سطح {{level}}؟",
    changeLevel: "تغییر سطح ربات",
    tableLevel: "سطح ربات: {{level}}",
    defaultChoice: "پیش‌فرض",
    howMany: "با چند ربات بازی می‌کنی؟",
    botCount_one: "{{number}} ربات",
    botCount_other: "{{number}} ربات",
    levels: {
      easy: {
        description: "برای تازه‌کارها",
      },
      medium: {
        description: "نه آسان، نه سخت",
      },
      expert: {
        description: "حریف سرسخت",
      },
    },
  },
  device: {
    restartWarning: "بازی فعلی پاک می‌شود و یک بازی تازه شروع می‌شود.",
  },
  modes: {
    ranked: {
      title: "رتبه‌ای",
      subtitle: "حریف‌یابی برای رتبه و جایزه",
    },
    quick: {
      title: "آنلاین",
      subtitle: "با حریف‌های آنلاین بازی کن",
    },
    bot: {
      subtitle: "هر وقت خواستی تمرین کن",
      chooseLevel: "سطح ربات را انتخاب کن",
      chooseBotsAndLevel: "تعداد و سطح ربات‌ها را انتخاب کن",
    },
    room: {
      title: "اتاق دوستانه",
      subtitle: "با کد، دوستانت را سر میز بیاور",
    },
    local: {
      withPlayers: "{{players}}، نوبتی",
      subtitle: "یک گوشی، دست‌به‌دست",
    },
    solo: {
      subtitle: "فقط خودت و رکوردت",
    },
  },
  local: {
    p2: "۲ نفره",
    p3: "۳ نفره",
    p4: "۴ نفره",
    title: "{{game}} — بازی روی یک دستگاه",
    rateLimited: "در یک ساعت اخیر بازی‌های زیادی شروع کردی. کمی بعد دوباره تلاش کن.",
    howMany: "چند نفر بازی می‌کنید؟",
  },
};
