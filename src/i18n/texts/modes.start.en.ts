export default {
  modes: {
    local: {
      range: "{{min}}–{{max}}",
      players: "{{players}} players",
    },
  },
};
