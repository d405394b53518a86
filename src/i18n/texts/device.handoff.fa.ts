export default {
  device: {
    status: {
      localUnsupported: "بازی چندنفره روی یک دستگاه برای این بازی در دسترس نیست.",
    },
  },
};
