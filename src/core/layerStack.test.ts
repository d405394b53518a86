// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { registerInPage } from "./inPageLayer";
import { closeTopLayer, type LayerEntry, registerLayer, topLayer } from "./layerStack";

function layer(rank: Partial<LayerEntry> = {}, open = true): LayerEntry {
  return { depth: 0, gate: false, gateLayer: false, isOpen: () => open, close: vi.fn(), ...rank };
}

beforeEach(() => {
  document.body.innerHTML = '<div id="root"></div>';
  document.body.style.overflow = "";
});

it.each<[string, LayerEntry[], number | null]>([
  ["none open", [layer({}, false)], null],
  ["the later of two equals", [layer(), layer()], 1],
  ["the deeper", [layer({ depth: 1 }), layer()], 0],
  ["an overlay over a later part of the page", [layer(), layer({ depth: -1, inPage: true })], 0],
  ["not one on its way out", [layer(), layer({ depth: 1 }, false)], 0],
  ["a gate over any depth", [layer({ gate: true, gateLayer: true }), layer({ depth: 5 })], 0],
  [
    "a sheet inside the gate",
    [layer({ gate: true, gateLayer: true }), layer({ depth: 1, gateLayer: true })],
    1,
  ],
])("on top: %s", (_case, layers, top) => {
  expect(topLayer(layers)).toBe(top === null ? null : layers[top]);
});

it("Back closes the top layer, but never a gate", () => {
  expect(closeTopLayer()).toBe(false);
  const sheet = layer();
  const removeSheet = registerLayer(sheet);
  expect(closeTopLayer()).toBe(true);
  expect(sheet.close).toHaveBeenCalledOnce();
  const removeGate = registerLayer(layer({ gate: true, gateLayer: true }));
  expect(closeTopLayer()).toBe(false);
  removeGate();
  removeSheet();
});

it("prevents scrolling until the last layer has closed, and then restores the page", () => {
  const root = document.getElementById("root")!;
  document.body.style.overflow = "clip";
  const removeFirst = registerLayer(layer());
  const removeSecond = registerLayer(layer({}, false));
  removeFirst();
  expect(document.body.style.overflow).toBe("hidden");
  expect(root.inert).toBe(false);
  removeSecond();
  expect(document.body.style.overflow).toBe("clip");
});

it("Back closes a layer that is part of the page, without making the rest of the page inert", () => {
  const close = vi.fn();
  const remove = registerInPage({ close });
  expect(document.getElementById("root")!.inert).toBe(false);
  expect(document.body.style.overflow).toBe("");
  expect([closeTopLayer(), close.mock.calls.length]).toEqual([true, 1]);
  remove();
  expect(closeTopLayer()).toBe(false);
});
