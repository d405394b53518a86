export default {
  errors: {
    not_found: "این مورد دیگر در دسترس نیست.",
    schema_stale: "سرویس موقتاً در دسترس نیست. کمی بعد دوباره تلاش کن.",
  },
};
