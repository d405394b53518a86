export default {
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
};
