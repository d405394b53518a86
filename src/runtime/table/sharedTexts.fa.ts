export default {
  ui: {
    turn: "نوبت {{name}}",
    resign: "تسلیم",
    resignSure: "تسلیم می‌شوی؟ اگر مطمئنی دوباره بزن.",
    winner: "{{name}} برد! 🎉",
    youWin: "بردی! دمت گرم 🎉",
    youLose: "این دست را باختی؛ دوباره امتحان کن.",
    reason: {
      resign: "با تسلیم",
      timeout: "با تمام شدن وقت",
      forfeit: "با ترک بازی",
    },
    player: "بازیکن {{n}}",
    bot: "ربات",
    you: "تو",
    standings: "نتیجه این دست",
    rematch: "یک دست دیگر",
    home: "صفحه اصلی",
    emoji: "شکلک",
    connection: {
      degraded: "داریم دوباره وصل می‌شویم…",
      opponentLeft: "حریفت از سر میز رفت",
      contextLost: "صفحه بازی دارد برمی‌گردد…",
    },
    nav: {
      exit: "ترک میز",
      rules: "راهنمای بازی",
    },
    rules: {
      gotIt: "فهمیدم؛ بزن بریم!",
    },
  },
  errors: {
    not_your_turn: "هنوز نوبت تو نشده.",
    not_in_match: "تو بازیکن این بازی نیستی.",
    unknown_move: "این حرکت نمی‌شود؛ حرکت دیگری انتخاب کن.",
    game_over: "این بازی تمام شده.",
  },
};
