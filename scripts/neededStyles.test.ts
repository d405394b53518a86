/*
 * Pins down which rules `neededStyles` keeps for one small page, comparing exact output text, so
 * order and spacing count too.
 */
import { expect, it } from "vitest";
import { neededStyles } from "./neededStyles.ts";

const MARKUP = '<main id="top" class="page wide"><a class="min-h-(--x)" href="#">…</a></main>';
const needed = (css: string) => neededStyles(css, MARKUP);

it.each([
  ["a{b:c}", "a{b:c}"],
  ["p{b:c}", ""],
  [".page .wide,.other{b:c}", ".page .wide{b:c}"],
  ["#top>a:hover,#end{b:c}", "#top>a:hover{b:c}"],
  [".min-h-\\(--x\\){b:c}", ".min-h-\\(--x\\){b:c}"],
  [":is(.other,.page) a{b:c}", ":is(.other,.page) a{b:c}"],
  [":is(.other,.gone) a{b:c}", ""],
  [".page:not(.other){b:c}", ".page:not(.other){b:c}"],
  ["[data-state=open] .page{b:c}", "[data-state=open] .page{b:c}"],
  [
    "@layer x,y;\n@layer x{@media print{.other{b:c}a{d:e}}.gone{b:c}}",
    "@layer x{@media print{a{d:e}}}@layer y;",
  ],
  ["@media print{.other{b:c}}", ""],
])("%s leaves %j", (css, kept) => {
  expect(needed(css)).toBe(kept);
});

it("removes variables, animations and properties that only removed rules use", () => {
  const css = `:root{--used:1;--of-used:2;--gone:3}a{width:var(--used);animation:1s turn}
    .other{width:var(--gone);animation:fall 1s}a:focus{--used:var(--of-used)}
    @keyframes turn{to{rotate:1turn}}@keyframes fall{to{top:0}}
    @property --gone{syntax:"*";inherits:false}`;
  // `--of-used` survives through a chain: `a:focus` reads it to set `--used`, which `a` reads.
  expect(needed(css)).toBe(
    ":root{--used:1;--of-used:2}a{width:var(--used);animation:1s turn}" +
      "a:focus{--used:var(--of-used)}@keyframes turn{to{rotate:1turn}}",
  );
});
