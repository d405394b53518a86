export default {
  modes: {
    ranked: {
      title: "رتبه‌دار",
      subtitle: "حریف‌یابی برای رتبه و جایزه",
    },
    quick: {
      title: "آنلاین",
      subtitle: "با حریف‌های آنلاین بازی کن",
    },
    bot: {
      title: "با ربات",
      subtitle: "هر وقت خواستی تمرین کن",
      chooseLevel: "سطح ربات را انتخاب کن",
      chooseBotsAndLevel: "تعداد و سطح ربات‌ها را انتخاب کن",
    },
    room: {
      title: "اتاق دوستانه",
      subtitle: "با کد، دوستانت را سر میز بیاور",
    },
    local: {
      title: "نوبتی با یک گوشی",
      withPlayers: "{{players}}، نوبتی",
      subtitle: "یک گوشی، دست‌به‌دست",
    },
    solo: {
      title: "تک‌نفره",
      subtitle: "فقط خودت و رکوردت",
    },
  },
  local: {
    p2: "۲ نفره",
    p3: "۳ نفره",
    p4: "۴ نفره",
    title: "{{game}} — بازی روی یک دستگاه",
    rateLimited: "در یک ساعت اخیر بازی‌های زیادی شروع کردی. کمی بعد دوباره تلاش کن.",
    player: "بازیکن",
    howMany: "چند نفر بازی می‌کنید؟",
  },
  botLevel: {
    levels: {
      easy: {
        title: "آسان",
        description: "برای تازه‌کارها",
      },
      medium: {
        title: "متوسط",
        description: "نه آسان، نه سخت",
      },
      expert: {
        title: "حرفه‌ای",
        description: "حریف سرسخت",
      },
    },
  },
};
