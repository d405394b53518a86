export default {
  legal: {
    home: "Back to Tarnivo",
    terms: { title: "Terms of use" },
    privacy: { title: "Privacy policy" },
  },
};
