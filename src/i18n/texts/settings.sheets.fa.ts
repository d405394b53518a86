/**
 * Gives the Persian wording for in-game help and settings errors, with the same keys as the
 * English. guidanceDescription explains the automatic choice alone, so it must follow any change
 * in how that choice behaves.
 */
export default {
  settings: {
    appearance: {
      guidance: "راهنمای حین بازی",
      guidanceDescription: "در حالت خودکار، اگر کمی مکث کنی یک نکته کوتاه می‌بینی.",
      options: {
        guidance: {
          auto: "خودکار",
          manual: "با درخواست من",
          off: "خاموش",
        },
      },
    },
    errors: {
      generic: "تنظیمات ذخیره نشد. دوباره تلاش کن.",
      invalid: "این مقدار پذیرفته نیست.",
      unknown: "این تنظیم شناخته نشد.",
      forbidden: "به این تنظیمات دسترسی نداری.",
      save_failed: "تنظیم ذخیره نشد و تغییری نکرد. دوباره تلاش کن.",
    },
  },
};
