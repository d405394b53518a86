/**
 * Gives the Persian wording of a rematch offer, with the same keys and the same {{name}} as the
 * English. failed is about the request not being sent, while expired means that it was sent but no
 * answer came.
 */
export default {
  rematch: {
    sending: "در حال فرستادن…",
    waiting: "منتظر جواب {{name}} هستیم…",
    incoming: "{{name}} پیشنهاد بازی دوباره داده!",
    accept: "قبول، بازی کنیم",
    decline: "نه، ممنون",
    cancel: "بی‌خیال",
    countdown: "زمان باقی‌مانده برای جواب",
    declined: "{{name}} پیشنهاد بازی دوباره را نپذیرفت.",
    expired: "جوابی از {{name}} نرسید.",
    withdrawn: "پیشنهاد {{name}} برای بازی دوباره دیگر باز نیست.",
    failed: "نشد درخواست را بفرستیم؛ یک لحظه بعد دوباره بزن.",
    playAgain: "بازی دوباره",
    newOpponent: "حریف تازه",
    findNew: "پیدا کردن حریف تازه",
  },
};
