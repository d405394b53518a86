export default {
  landing: {
    findByCode: "پیدا کردن با کد بازیکن",
  },
};
