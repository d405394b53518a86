export default {
  legal: {
    home: "بازگشت به Tarnivo",
    terms: { title: "شرایط استفاده" },
    privacy: { title: "سیاست حریم خصوصی" },
  },
};
