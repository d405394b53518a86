import type { Engine } from "@/runtime/engine/engine";

/**
 * Replaces `canvasTexture` in tests, because the test engine can't paint textures:
 *
 *     vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));
 */
export function ensureCanvasTexture({ textures }: Engine.Scene, key: string): string {
  if (!textures.exists(key)) textures.addCanvas(key, document.createElement("canvas"));
  return key;
}

export function repaintCanvasTexture(): void {}
