export default {
  demo: {
    error: "Could not reach the server",
  },
};
