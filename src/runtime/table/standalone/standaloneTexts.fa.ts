/**
 * Holds the Persian standalone texts under the same keys as the English ones. The names under
 * `connection` must match those that `renderStatus` appends to `ui.connection.`.
 */
export default {
  ui: {
    resign: "واگذاری",
    resignSure: "بازی را واگذار می‌کنی؟ برای تأیید دوباره بزن.",
    bot: "ربات",
    winner: "{{name}} برنده شد! 🎉",
    youWin: "برنده شدی! آفرین 🎉",
    youLose: "این بازی را باختی؛ می‌توانی دوباره امتحان کنی.",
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
  },
};
