export default {
  handoff: {
    title: "گوشی را به نفر بعد بده",
    instruction: "گوشی را به این بازیکن بده و بعد دکمه را بزن.",
    privacyNote: "صفحه بازی تا زمانی که آماده شوی، پنهان می‌ماند.",
    ready: "گوشی دستمه",
  },
  device: {
    status: {
      localUnsupported: "بازی چندنفره روی یک دستگاه برای این بازی در دسترس نیست.",
    },
  },
};
