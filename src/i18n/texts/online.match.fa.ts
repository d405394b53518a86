export default {
  online: {
    bot: "ربات",
    you: "تو",
  },
};
