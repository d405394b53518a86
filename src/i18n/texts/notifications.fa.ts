export default {
  notifications: {
    title: "اعلان‌ها",
    open: "باز کردن اعلان‌ها",
    unreadCount: "{{count, number}} اعلان خوانده‌نشده",
    unreadRow: "خوانده‌نشده: {{text}}",
    markAll: "همه را خواندم",
    more: "اعلان‌های بیشتر",
    empty: "هنوز اعلانی نداری",
    loadFailed: "اعلان‌ها بارگذاری نشدند؛ دوباره امتحان کن.",
    gameUnavailable: "تازه‌ای",
    items: {
      friend: {
        request: "{{name}} برایت درخواست دوستی فرستاد.",
        accepted: "{{name}} درخواست دوستی‌ات را پذیرفت.",
      },
      party: {
        invite: "{{name}} تو را به بازی {{game}} دعوت کرد.",
        gather: "{{name}} تو را به دورهمی‌اش دعوت کرد.",
      },
      alliance: {
        invite: "{{name}} تو را به اتحاد {{alliance}} دعوت کرد.",
        application: "{{name}} برای عضویت در {{alliance}} درخواست داده است.",
      },
      game: {
        reminder: "وقت بازی {{game}} نیست؟",
      },
      platform: {
        broadcast: "{{title}}",
      },
      season: {
        recognized: "نتیجه نهایی فصلت آماده است.",
        camped: "فصلت در کمپ {{camp}} دماوند تمام شد. نتیجه‌ات در تالار افتخارات است.",
        honored: "فصل تمام شد و عنوان «{{honor}}» را گرفتی.",
      },
      account: {
        credential: {
          added: "یک روش ورود به حسابت اضافه شد. اگر کار تو نبوده، نشست‌های حساب را بررسی کن.",
        },
      },
      chat: {
        direct: {
          unread: "{{name}} برایت پیام خصوصی فرستاده.",
        },
      },
      ascent: {
        summit: "قله دماوند را فتح کردی! از حالا تیر آرش جایگاهت را تعیین می‌کند.",
        passed: "{{name}} روی دماوند از تو جلو زد.",
      },
    },
    errors: {
      forbidden: "این اعلان به حساب تو مربوط نیست.",
    },
    allRead: "همه اعلان‌ها خوانده شد",
    markAllFailed: "علامت‌گذاری اعلان‌ها انجام نشد؛ دوباره امتحان کن.",
    emptyHint: "درخواست‌ها، دعوت‌ها و خبرهای تازه اینجا می‌آید.",
    emptyAction: "پیدا کردن دوستان",
  },
};
