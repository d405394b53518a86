export default {
  modes: {
    bot: {
      title: "با ربات",
    },
    local: {
      title: "نوبتی با یک گوشی",
    },
    solo: {
      title: "تک‌نفره",
    },
  },
};
