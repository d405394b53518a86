export default {
  gamesPage: {
    loadFailed: "مجموعه بازی‌ها بارگذاری نشد.",
    recovering: "مجموعه بازی‌ها هنوز بارگذاری نشده؛ خودکار دوباره تلاش می‌کنیم.",
    emptyCatalog: "هنوز بازی‌ای در این مجموعه نیست.",
    unavailable: "در دسترس نیست",
    withTeams: "{{players}}، تیمی",
    offlineNotice: "ارتباط با Tarnivo برقرار نیست؛ بازی‌های آماده روی دستگاه در دسترس‌اند.",
    offlineEmpty: "هنوز هیچ بازی‌ای روی این دستگاه آماده نیست",
    offlineEmptyHint: "یک بار به اینترنت وصل شو تا بازی‌ها خودشان آماده شوند.",
    categories: {
      board: "صفحه‌ای",
      cards: "کارتی",
      dice: "تاسی",
      puzzle: "فکری",
      arcade: "سرعتی",
      sports: "ورزشی",
    },
    waiting: "{{n}} نفر منتظر حریف",
    waitingShort: "{{n}} منتظر",
  },
};
