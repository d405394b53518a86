export default {
  feedback: {
    primary: "Tarnivo",
    reward: "Good news",
    success: "All done",
    danger: "Didn’t go through",
    info: "News",
    special: "Tarnivo",
    neutral: "Tarnivo",
  },
};
