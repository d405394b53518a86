export default {
  device: {
    restartWarning: "The current game will be discarded and a new one will start.",
  },
};
