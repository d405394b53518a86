export default {
  offline: {
    title: "Cannot reach Tarnivo",
    subtitle: "Cannot connect to Tarnivo. Check your connection and try again.",
    retry: "Try again",
    checking: "Checking the connection…",
    playHere: "Play on this phone",
  },
};
