import { systemClock } from "@/core/clock";
import { lateModule } from "@/core/lateModule";
import type { BotSeatDriver, BotSeatOptions, SeatOffer } from "@/runtime/device/botSeats";

const code = lateModule(() => import("./lastingWorker"));

/**
 * The bots of a table. Their code is asked for with the first turn that is theirs, or by `warmUp`,
 * and never before the board is on the screen.
 */
export function lateBots(options: BotSeatOptions): BotSeatDriver {
  let driver: BotSeatDriver | null = null;
  let offered: SeatOffer | null = null;
  let disposed = false;

  function sitDown(): void {
    (options.clock ?? systemClock).after(0, () =>
      code.use(({ seatLastingBots }) => {
        if (disposed || driver) return;
        driver = seatLastingBots(options);
        driver.warmUp();
        if (offered) driver.offer(offered);
      }),
    );
  }

  return {
    isBot: (playerId) => options.seats.includes(playerId),
    offer(offer) {
      offered = offer;
      if (driver) driver.offer(offer);
      else sitDown();
    },
    warmUp: sitDown,
    cancel() {
      offered = null;
      driver?.cancel();
    },
    dispose() {
      disposed = true;
      driver?.dispose();
    },
  };
}
