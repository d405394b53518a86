import { begin } from "./boot/begin";

const { dataset } = document.documentElement;

// Where a style sheet was lost, the page's own script loads the page again, at the same address.
if (!dataset.files) {
  dataset.files = "here";
  begin();
}
