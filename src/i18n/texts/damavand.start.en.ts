export default {
  damavand: {
    camp: "Camp {{n}}",
    summit: "Summit",
  },
};
