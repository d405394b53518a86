import type { Engine } from "@/runtime/engine/engine";
import { SCENE_SHUT_DOWN } from "@/runtime/engine/internals";

/** Calls back once when the scene is shut down or destroyed. */
export function onSceneEnd(scene: Engine.Scene, callback: () => void): void {
  const events = scene.events as Engine.Events.EventEmitter | undefined;
  if (!events) return;
  const end = () => {
    events.off("shutdown", end);
    events.off("destroy", end);
    callback();
  };
  events.once("shutdown", end);
  events.once("destroy", end);
}

/** False after the scene has ended and before it belongs to a game. Nothing can be drawn then. */
export function isOpen(scene: Engine.Scene): boolean {
  return !!scene.sys?.game && !hasEnded(scene);
}

export function hasEnded({ sys }: Engine.Scene): boolean {
  return sys.settings.status >= SCENE_SHUT_DOWN;
}
