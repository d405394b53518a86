export default {
  device: {
    status: {
      localUnsupported: "Same-device play is unavailable for this game.",
    },
  },
};
