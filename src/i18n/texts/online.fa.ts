export default {
  online: {
    connecting: "در حال وصل شدن…",
    ready: "همه‌چیز آماده است؛ حریفت را پیدا کن!",
    findMatch: "پیدا کردن حریف",
    searching: "دنبال حریف می‌گردیم…",
    resumeEnded: "آن بازی تمام شده است. می‌توانی بازی تازه‌ای شروع کنی.",
  },
};
