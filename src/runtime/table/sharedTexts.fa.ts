export default {
  ui: {
    turn: "نوبت {{name}}",
    resign: "واگذاری",
    resignSure: "بازی را واگذار می‌کنی؟ برای تأیید دوباره بزن.",
    winner: "{{name}} برنده شد! 🎉",
    youWin: "برنده شدی! آفرین 🎉",
    youLose: "این بازی را باختی؛ می‌توانی دوباره امتحان کنی.",
    reason: {
      resign: "با واگذاری بازی",
      timeout: "به‌دلیل پایان زمان مجاز",
      forfeit: "با ترک بازی",
    },
    player: "بازیکن {{n}}",
    bot: "ربات",
    you: "تو",
    standings: "نتیجه بازی",
    rematch: "بازی دوباره",
    home: "بازگشت به خانه",
    emoji: "ایموجی",
    connection: {
      degraded: "در حال اتصال دوباره…",
      opponentLeft: "حریف میز را ترک کرد",
      contextLost: "بازگرداندن صفحه بازی…",
    },
    nav: {
      exit: "ترک میز",
      rules: "راهنمای بازی",
    },
    rules: {
      gotIt: "فهمیدم؛ شروع کنیم!",
    },
  },
  errors: {
    not_your_turn: "هنوز نوبت تو نیست.",
    not_in_match: "در این بازی حضور نداری.",
    unknown_move: "این حرکت معتبر نیست. یک حرکت دیگر انتخاب کن.",
    game_over: "این بازی تمام شده است.",
  },
};
