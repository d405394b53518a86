export default {
  feedback: {
    primary: "Tarnivo",
    reward: "یه خبر خوب",
    success: "انجام شد",
    danger: "انجام نشد",
    info: "خبر تازه",
    special: "Tarnivo",
    neutral: "Tarnivo",
  },
};
