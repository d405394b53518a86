import type { Engine } from "@/runtime/engine/engine";

/**
 * Disables input on the object until the action has ended or failed. Not used in this repository,
 * but part of this module's public interface.
 */
export async function lockInputWhile<Result>(
  object: Pick<Engine.GameObjects.GameObject, "disableInteractive" | "setInteractive">,
  action: () => Result | Promise<Result>,
): Promise<Result> {
  object.disableInteractive();
  try {
    return await action();
  } finally {
    object.setInteractive({ useHandCursor: true });
  }
}
