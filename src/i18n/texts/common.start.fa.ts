/**
 * Provides the shared Persian button and status words from the entry module, so they are there
 * before any other download. `close` and `dismiss` have the same Persian word but stay separate
 * keys, because English distinguishes them and code uses the same keys in both languages.
 * `{{code}}` must stay in the label of `copy`, or the label would no longer say which code is
 * copied.
 */
export default {
  common: {
    clearSearch: "پاک کردن جست‌وجو",
    pressAgainToExit: "برای خروج، یک بار دیگر دکمه برگشت را بزن",
    back: "برگشت",
    cancel: "انصراف",
    close: "بستن",
    confirm: "تأیید",
    dismiss: "بستن",
    loading: "در حال بارگذاری…",
    retry: "تلاش دوباره",
    save: "ذخیره",
    unknownPlayer: "بازیکن ناشناس",
    refreshing: "در حال به‌روزرسانی…",
    retryLater: "کمی بعد دوباره تلاش کن",
    copy: {
      label: "کپی {{code}}",
      done: "کپی شد",
      failed: "کپی نشد؛ کد را دستی بنویس.",
    },
  },
};
