import { begin } from "./boot/begin";

const { dataset } = document.documentElement;

// If a style sheet failed to load, the script in `index.html` reloads the page.
if (!dataset.files) {
  dataset.files = "here";
  begin();
}
