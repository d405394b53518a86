export default {
  officialChannels: {
    title: "Tarnivo را دنبال کن",
    instagram: "دنبال کردن در اینستاگرام",
    telegram: "پیوستن به کانال تلگرام",
    offline: "برای باز کردن صفحه‌های رسمی Tarnivo به اینترنت وصل شو.",
  },
};
