export default {
  handoff: {
    title: "Pass the device",
    instruction: "Hand the device to this player, then tap below.",
    privacyNote: "The board stays hidden until you are ready.",
    ready: "I have the device",
  },
};
