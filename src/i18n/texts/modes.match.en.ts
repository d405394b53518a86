export default {
  modes: {
    bot: {
      title: "With a bot",
    },
    local: {
      title: "Pass and play",
    },
    solo: {
      title: "Solo",
    },
  },
};
