export default {
  local: {
    player: "بازیکن",
  },
};
