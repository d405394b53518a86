export default {
  modes: {
    local: {
      range: "{{min}} تا {{max}}",
      players: "{{players}} نفر",
    },
  },
};
