export default {
  orientation: {
    title: "Turn your phone upright",
    description: "Tarnivo runs in portrait mode. Rotate your device to continue.",
  },
};
