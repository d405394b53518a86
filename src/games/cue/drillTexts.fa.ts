/** Texts for drills, shared by both cue games. */
export default {
  drills: "تمرین",
  retry: "تکرار تمرین",
  next: "تمرین بعدی",
  done: "انجام شده",
  close: "بازگشت به میز",
  ready: "{{name}}. {{goal}}",
  success: "«{{name}}» انجام شد. تکرارش کن یا تمرین دیگری انتخاب کن.",
  miss: "{{name}}. دوباره امتحان کن. {{goal}}",
  scratch: "سفید پاکت شد. تمرین را تکرار کن و سفید را روی میز نگه دار.",
};
