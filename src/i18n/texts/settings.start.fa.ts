export default {
  // The header needs this before the player signs in.
  settings: {
    title: "تنظیمات",
  },
};
