export default {
  gamesPage: {
    filters: {
      all: "همه",
    },
    filtersLabel: "نوع بازی",
    groupSize: "چند نفرید؟",
    devices: "با چند گوشی؟",
    together: {
      any: "فرقی ندارد",
      local: "یک گوشی مشترک",
      room: "هر نفر با گوشی خودش",
    },
    anySize: "فرقی ندارد",
    showResults: "نمایش {{n}} بازی",
    device: {
      description: "رتبه‌ات تغییر نمی‌کند و تجربه یا جایزه نمی‌گیری.",
      otherWays: "راه‌های دیگر بازی",
      localCount: "چند نفر با این گوشی بازی می‌کنید؟",
    },
  },
};
