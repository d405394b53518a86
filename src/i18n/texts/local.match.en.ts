export default {
  local: {
    player: "Player",
  },
};
