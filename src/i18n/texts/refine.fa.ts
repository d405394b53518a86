/**
 * Labels the Persian game filters and the order of pinned games. The group size and the number of
 * phones are separate questions, and each has its own "no preference" answer, anySize and
 * together.any. recentFailed tells the player that ordering falls back to the history on this
 * device, so it describes a weaker order and not an empty list.
 */
export default {
  gamesPage: {
    filters: {
      all: "همه",
    },
    filtersLabel: "نوع بازی",
    groupSize: "چند نفرید؟",
    devices: "با چند گوشی؟",
    together: {
      any: "فرقی ندارد",
      local: "یک گوشی مشترک",
      room: "هر نفر با گوشی خودش",
    },
    anySize: "فرقی ندارد",
    showResults: "نمایش {{n}} بازی",
    device: {
      description: "رتبه‌ات تغییر نمی‌کند و تجربه یا جایزه نمی‌گیری.",
      otherWays: "راه‌های دیگر بازی",
      localCount: "چند نفر با این گوشی بازی می‌کنید؟",
    },
  },
  savedGames: {
    order: {
      label: "ترتیب",
      recommended: "پیشنهادی",
      recent: "آخرین بازی‌هایم",
      name: "نام",
    },
    collection: "بازی‌های پین‌شده",
    recentEmpty: "هنوز سابقه‌ای نداریم؛ بعد از پین‌ها، بازی‌های پیشنهادی را می‌بینی.",
    recentFailed: "سابقه آنلاین دریافت نشد؛ ترتیب از سابقه موجود این دستگاه استفاده می‌کند.",
  },
};
