export default {
  online: {
    bot: "Bot",
    you: "You",
  },
};
