/**
 * Gives the unit tests' document a canvas that swallows drawing: the engine asks for one as soon as
 * it is loaded, and with it tests can load any scene or table module.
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
