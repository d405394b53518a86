/** Texts for drills, shared by both cue games. */
export default {
  drills: "Drills",
  retry: "Try again",
  next: "Next drill",
  done: "Completed",
  close: "Back to the table",
  ready: "{{name}}. {{goal}}",
  success: "{{name}} completed. Try again or choose another drill.",
  miss: "{{name}}. Try again. {{goal}}",
  scratch: "The cue ball went in. Try the drill again and keep it on the table.",
};
