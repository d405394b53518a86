import { noteOwnAudio, sharedAudio } from "@/core/sharedAudio";
import { detachSound, type GameWithSound } from "./internals";

/**
 * The audio settings of a new game. It uses the page's shared context if a gesture has already
 * created one.
 */
export function boardAudio(): { context?: AudioContext } {
  const context = sharedAudio();
  if (context) return { context };
  noteOwnAudio(true);
  return {};
}

/** Call this for each new game, so that the shared context keeps running when the game ends. */
export function keepSharedAudio(game: GameWithSound): void {
  const context = game.config.audio?.context;
  if (!context || context !== sharedAudio()) {
    game.events.once("destroy", () => noteOwnAudio(false));
    return;
  }
  const endSound = detachSound(game);
  game.events.once("destroy", () => {
    // The engine suspends the context when a game ends, but the next game may already be using it.
    context.suspend = () => Promise.resolve();
    try {
      endSound();
    } finally {
      delete (context as Partial<AudioContext>).suspend; // makes the prototype's method visible again
    }
  });
}
