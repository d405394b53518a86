export default {
  local: {
    back: "برگشت",
  },
};
