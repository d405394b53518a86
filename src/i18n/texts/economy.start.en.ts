export default {
  economy: {
    currency: {
      gem: "Gems",
    },
  },
};
