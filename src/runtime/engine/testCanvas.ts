/**
 * Gives the test document a canvas that ignores all drawing. The engine needs one as soon as it is
 * loaded; with this, tests can import any scene or table.
 */
const context = new Proxy(
  { getImageData: () => ({ data: [0, 0, 0, 0] }), measureText: () => ({ width: 0 }) },
  {
    get: (known, name) => (name in known ? known[name as keyof typeof known] : () => context),
    set: () => true,
  },
);
if (typeof HTMLCanvasElement !== "undefined") {
  HTMLCanvasElement.prototype.getContext = (() => context) as never;
}
