export default {
  nav: {
    primary: "بخش‌های اصلی",
    home: "خانه",
    chat: "گفت‌وگو",
    profile: "پروفایل",
    play: "بازی",
    pendingCount: "{{count, number}} مورد تازه در {{section}}",
    account: "{{name}} — پروفایل",
    quickMenu: "منوی سریع",
    alliances: "اتحادها",
    rankings: "رتبه‌ها",
    wallet: {
      gem: "گرفتن الماس",
      balanceAction: "{{amount}} {{currency}} — {{action}}",
      unknownAction: "{{action}} — موجودی دریافت نشده",
      retryAction: "{{action}} — موجودی دریافت نشد؛ برای تلاش دوباره بزن",
    },
  },
};
