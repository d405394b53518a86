export default {
  // For the header and the gates, before the player signs in.
  settings: {
    title: "Settings",
  },
};
