export default {
  economy: {
    currency: {
      gem: "الماس",
    },
  },
};
