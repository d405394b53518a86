import type { Language } from "@/domain/settingsTypes";
import { textsComplete } from "@/i18n/texts";
import { translation } from "@/i18n/translation";
import type { GameHost, TableModule } from "@/runtime/contract";
import { type MountRequest, type MountResult, mountGameModule } from "./mountGameModule";

/**
 * A game's board for as long as its screen stands. Docks, cells and notices keep the words that they
 * were built with, so the board is built anew when the language on screen changes.
 */
export interface GameBoard {
  /** Resolves once the first board stands, or has failed to. */
  mount(): Promise<MountResult>;
  /** While the board stands. */
  module(): TableModule | null;
  leave(): void;
}

/** `host` is asked for a new one for each board. */
export interface BoardRequest extends Omit<MountRequest, "onModule"> {
  /** A board stands: the first one, or the same in another language. */
  onStands(): void;
  /** The board is about to be built anew. */
  onRebuild?(): void;
  /** A new board stands in place of another. */
  onRebuilt?(): void;
  /** A board stood, and none came in its place. */
  onLost(): void;
}

export function createGameBoard(
  request: BoardRequest,
  mountModule: typeof mountGameModule = mountGameModule,
): GameBoard {
  const { onStands, onRebuild, onRebuilt, onLost, ...mounting } = request;
  let left = false;
  let stands = false;
  let module: TableModule | null = null;
  let host: GameHost | null = null;
  let stopFollowing = () => {};

  const disposed = () => left || request.disposed();

  async function mount(): Promise<MountResult> {
    const { language } = translation.get();
    const mounted = await mountModule({
      ...mounting,
      disposed,
      host: (entry) => {
        host = request.host(entry);
        return host;
      },
      onModule(created) {
        module = created;
      },
    });
    stands = mounted.ok && !disposed();
    if (stands) {
      onStands();
      followLanguage(language);
    }
    return mounted;
  }

  function followLanguage(spoken: Language): void {
    const check = () => {
      const { language } = translation.get();
      // Without a network, the texts of another language may be missing: the board then stays as it is.
      if (language === spoken || !textsComplete(language) || disposed()) return;
      stopFollowing();
      void rebuild();
    };
    stopFollowing = translation.subscribe(check);
    check();
  }

  async function rebuild(): Promise<void> {
    onRebuild?.();
    const focus = globalThis.document?.activeElement;
    const hadFocus = focus ? host?.container.contains(focus) : false;
    stands = false;
    module?.unmount();
    // What the old board had opened has gone with it.
    host?.dialogChanged?.(false);
    const mounted = await mount();
    if (left) return;
    if (mounted.ok) {
      if (hadFocus) module?.focusGameplay();
      onRebuilt?.();
    } else if (mounted.reason !== "aborted") {
      onLost();
    }
  }

  return {
    mount,
    module: () => (stands ? module : null),
    leave() {
      if (left) return;
      left = true;
      stands = false;
      stopFollowing();
      module?.unmount();
    },
  };
}
