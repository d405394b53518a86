/**
 * Holds the Persian shared texts under the same keys as the English ones. Code looks texts up by
 * key, and the placeholders `{{name}}` and `{{n}}` must keep their spelling.
 */
export default {
  ui: {
    turn: "نوبت {{name}}",
    reason: {
      resign: "با واگذاری بازی",
      timeout: "به‌دلیل پایان زمان مجاز",
      forfeit: "با ترک بازی",
    },
    player: "بازیکن {{n}}",
    you: "تو",
    standings: "نتیجه بازی",
    rules: {
      gotIt: "فهمیدم؛ شروع کنیم!",
    },
  },
  errors: {
    not_your_turn: "هنوز نوبت تو نیست.",
    not_in_match: "در این بازی حضور نداری.",
    unconfirmed: "پاسخ حرکت هنوز نرسیده. کمی صبر کن یا دوباره تلاش کن.",
    unknown_move: "این حرکت معتبر نیست. یک حرکت دیگر انتخاب کن.",
    game_over: "این بازی تمام شده است.",
  },
};
