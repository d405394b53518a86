export default {
  offline: {
    title: "ارتباط با Tarnivo برقرار نیست",
    subtitle: "ارتباط با Tarnivo برقرار نیست. اتصال اینترنت را بررسی کن و دوباره تلاش کن.",
    retry: "تلاش دوباره",
    checking: "در حال بررسی اتصال…",
    playHere: "بازی روی همین گوشی",
  },
};
