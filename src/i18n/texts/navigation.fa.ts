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
  support: { title: "پشتیبانی" },
  damavand: {
    camp: "کمپ {{n}}",
    summit: "قله",
  },
  economy: {
    currency: {
      gem: "الماس",
    },
  },
  // What the header and the gates say before anyone signs in.
  settings: {
    title: "تنظیمات",
  },
  auth: {
    language: {
      fa: "فارسی",
      en: "English",
      switch: "تغییر زبان به {{language}}",
    },
    title: "ورود یا ثبت‌نام",
    headerSignIn: "ورود",
    accountReadFailed: "اطلاعات حساب دریافت نشد",
    accountReadHint: "اتصالت را بررسی کن و دوباره تلاش کن؛ حسابت سر جایش است.",
    offline: {
      title: "برای ورود به اینترنت وصل شو",
      body: "حسابت بدون اینترنت باز نمی‌شود؛ بازی‌های آماده روی دستگاه در دسترس‌اند.",
    },
  },
};
