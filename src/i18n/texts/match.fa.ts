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
};
