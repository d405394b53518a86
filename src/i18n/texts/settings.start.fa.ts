export default {
  // What the header and the gates say before anyone signs in.
  settings: {
    title: "تنظیمات",
  },
};
