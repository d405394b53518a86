export default {
  demo: {
    error: "اتصال به سرور برقرار نشد",
  },
};
