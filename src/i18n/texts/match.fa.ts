export default {
  match: {
    guidance: {
      label: "یک نکته",
      open: "نکته برای این حرکت",
    },
    more: "گزینه‌های بازی",
    actions: "دکمه‌های بازی",
    rules: "راهنمای بازی",
    finished: "بازی تمام شد",
    yourTurn: "نوبت توست!",
    turnOf: "نوبت {{name}}",
    botThinking: "{{name}} داره فکر می‌کنه…",
    waitingForAll: "منتظر انتخاب بقیه",
    allAtOnce: "همه با هم بازی می‌کنند",
    secondsLeft: "{{seconds}} ثانیه باقی مانده",
    lastChance: "حالا بازی نکنی می‌بازی!",
    missedTurns: "{{n}} نوبت از دست رفته",
    tools: {
      settings: "تنظیمات",
      guide: "راهنما",
      mute: "بی‌صدا",
      unmute: "با صدا",
      more: "گزینه‌ها",
    },
    presence: {
      bot: "ربات",
    },
    settings: {
      title: "تنظیمات بازی",
      muteSound: "بی‌صدا کردن",
      unmuteSound: "روشن کردن صدا",
    },
    seat: {
      untimed: "نوبت بدون محدودیت زمانی",
      yourTurn: "نوبت تو",
      theirTurn: "نوبت او",
      choosing: "در حال انتخاب",
      playing: "در حال بازی",
      thinking: "فکر می‌کنه…",
      metric: "{{value}} {{label}}",
      metricOf: "{{value}} از {{target}} {{label}}",
    },
    team: {
      partner: "یار",
      rival: "حریف",
    },
  },
  online: {
    bot: "ربات",
    you: "تو",
  },
  device: {
    newGame: "بازی تازه",
    saveUnavailable:
      "ذخیره بازی روی این دستگاه ممکن نیست؛ بازی ادامه دارد ولی با بستن صفحه از دست می‌رود.",
    status: {
      invalid: "بازی ذخیره‌شده قابل بازیابی نیست.",
      outdated: "بازی ذخیره‌شده مال نسخه قبلی است و دیگر ادامه پیدا نمی‌کند.",
      conflict: "این بازی در تب دیگری باز است. آنجا ادامه بده یا در این تب دوباره تلاش کن.",
      failed:
        "فایل‌های این بازی کامل نرسید. اتصال اینترنت را بررسی کن و «تلاش دوباره» را بزن؛ بازی نیمه‌تمامت سر جایش می‌ماند.",
      failedOffline: "هنوز به اینترنت وصل نیستی. وقتی اتصال برگشت، «تلاش دوباره» را بزن.",
      broken: "این بازی به مشکل خورد و نمی‌تواند ادامه پیدا کند.",
      unsupported: "حالت بازی با ربات برای این بازی در دسترس نیست.",
    },
    guest: {
      signUpOffline: "برای ثبت‌نام به اینترنت وصل شو.",
    },
  },
  modes: {
    bot: {
      title: "با ربات",
    },
    local: {
      title: "نوبتی با یک گوشی",
    },
    solo: {
      title: "تک‌نفره",
    },
  },
  local: {
    player: "بازیکن",
  },
};
