export default {
  orientation: {
    title: "گوشی را عمودی بگیر",
    description: "Tarnivo فقط در حالت عمودی اجرا می‌شود. برای ادامه، دستگاه را بچرخون.",
  },
};
