export default {
  damavand: {
    camp: "کمپ {{n}}",
    summit: "قله",
  },
};
