import { textsComplete } from "@/i18n/texts";
import { translation } from "@/i18n/translation";
import type { TableModule } from "@/runtime/contract";
import { type MountRequest, type MountResult, mountGameModule } from "./mountGameModule";

/**
 * The board of one game screen. Boards set their texts when they are created, so a language change
 * replaces the board with a new one.
 */
export interface GameBoard {
  /** Resolves once the first board is ready or has failed. */
  mount(): Promise<MountResult>;
  module(): TableModule | null;
  leave(): void;
}

/** `host` is called again for each new board. */
export interface BoardRequest extends Omit<MountRequest, "onModule"> {
  /** Called for each board that is ready, including one rebuilt in another language. */
  onReady(): void;
  onRebuild?(): void;
  /** Called after `onReady` when the board replaced an earlier one. */
  onRebuilt?(): void;
  /** Rebuilding the board failed: the old one is gone. */
  onLost(): void;
}

export function createGameBoard(
  request: BoardRequest,
  mountModule: typeof mountGameModule = mountGameModule,
): GameBoard {
  let left = false;
  let module: TableModule | null = null;
  let standing: TableModule | null = null;
  let stopFollowing = () => {};

  const disposed = () => left || request.disposed();

  async function mount(): Promise<MountResult> {
    const boardLanguage = translation.get().language;
    const mounted = await mountModule({
      ...request,
      disposed,
      onModule(created) {
        module = created;
      },
    });
    if (mounted.ok && !disposed()) {
      standing = module;
      request.onReady();
      const follow = () => {
        const { language } = translation.get();
        // Offline, the other language's texts may be missing: keep the board as it is.
        if (language !== boardLanguage && textsComplete(language) && !disposed()) void rebuild();
      };
      stopFollowing = translation.subscribe(follow);
      follow();
    }
    return mounted;
  }

  async function rebuild(): Promise<void> {
    request.onRebuild?.();
    takeDown();
    const mounted = await mount();
    if (left) return;
    if (mounted.ok) request.onRebuilt?.();
    else if (mounted.reason !== "aborted") request.onLost();
  }

  function takeDown(): void {
    stopFollowing();
    standing = null;
    module?.unmount();
  }

  return {
    mount,
    module: () => standing,
    leave() {
      if (left) return;
      left = true;
      takeDown();
    },
  };
}
