import type { Engine } from "@/runtime/engine/engine";

/** Calls back once when the scene ends, by shutdown or by being destroyed. */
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
