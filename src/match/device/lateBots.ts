import { systemClock } from "@/core/clock";
import { lateModule } from "@/core/defer/lateModule";
import {
  type BotSeatDriver,
  type BotSeatOptions,
  LOAD_CAP_MS,
  type SeatOffer,
} from "@/device/botSeats";

const code = lateModule(() => import("./lastingWorker"));

/**
 * The bots of a table. Their code loads with their first turn or with `warmUp`, but never before
 * the board is visible. If it fails to load, `fallback` provides the moves.
 */
export function lateBots(options: BotSeatOptions): BotSeatDriver {
  const { clock = systemClock, seats, pacing } = options;
  let driver: BotSeatDriver | null = null;
  let offered: SeatOffer | null = null;
  let disposed = false;
  let stopWaiting = () => {};

  function loadBots(): void {
    clock.after(0, () =>
      code.use(({ createLastingBots }) => {
        if (disposed || driver) return;
        stopWaiting();
        driver = createLastingBots(options);
        driver.warmUp();
        if (offered) driver.offer(offered);
      }),
    );
  }

  const seatsToMove = ({ turn, actors }: SeatOffer) =>
    actors.filter((seat) => seats.includes(seat) && (seat === turn || pacing.independentSeats));

  function playWithout(offer: SeatOffer): void {
    for (const seat of seatsToMove(offer)) {
      const move = options.fallback?.(seat);
      if (move) void options.submit(seat, move);
    }
  }

  return {
    isBot: (playerId) => seats.includes(playerId),
    offer(offer) {
      offered = offer;
      if (driver) return driver.offer(offer);
      // The bots appear to think while their code is still loading.
      options.onThinking?.(seatsToMove(offer));
      stopWaiting();
      stopWaiting = clock.after(LOAD_CAP_MS, () => playWithout(offer));
      loadBots();
    },
    warmUp: loadBots,
    cancel() {
      offered = null;
      stopWaiting();
      if (driver) driver.cancel();
      else options.onThinking?.([]);
    },
    dispose() {
      disposed = true;
      stopWaiting();
      driver?.dispose();
    },
  };
}
