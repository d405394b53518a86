import type { Engine } from "@/runtime/engine/engine";

/**
 * Lets nobody press the object until the action has ended, well or badly.
 * The product itself doesn't call this: it is part of what other modules may rely on.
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
