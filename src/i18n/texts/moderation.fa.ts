export default {
  moderation: {
    reportPlayer: "گزارش این بازیکن",
    blockPlayer: "مسدود کردن این بازیکن",
    blocked: "مسدود شد",
    blockedInMatchNote: "این بازی تا پایان ادامه دارد؛ پس از آن دیگر با هم هم‌بازی نمی‌شوید.",
  },
};
