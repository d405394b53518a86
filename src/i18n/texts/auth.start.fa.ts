/**
 * Persian texts for signing in, switching the language and failing to reach the account. The names
 * under `language` are the same as in the English file and must not be translated, because each is
 * meant for readers of that language. These texts are in the entry module, so the offline message
 * can appear without a connection to fetch it.
 */
export default {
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
