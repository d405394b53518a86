export default {
  local: {
    back: "Back",
  },
};
