import { useState } from "react";
import { economyApi, economyErrorKey } from "@/account/economy/economyApi";
import { readWalletAnd, useEconomyWrite } from "@/account/economy/useEconomyWrite";
import { isNumber } from "@/core/checks";
import { fieldsOf, or } from "@/core/reading";
import type { DailyRewardState } from "./missionTypes";
import { latestMissions } from "./useMissions";

export interface DailyClaim {
  busy: boolean;
  /** True if today's step has been claimed. */
  recorded: boolean;
  /** True if a ranked match is required first. */
  blocked: boolean;
  /** Claims today's step. */
  claim(): void;
  /** Drops what the last answer has revealed, but not a running claim. */
  forget(): void;
}

/** The reward of today's step, or the text key of the error. */
export type DailyOutcome = { gem: number; step: number | null } | { errorKey: string };

/** These errors reveal the current state before the missions have been read again. */
const KNOWN_BY_REFUSAL: Readonly<Record<string, "recorded" | "blocked">> = {
  "economy.errors.daily_already_claimed": "recorded",
  "economy.errors.daily_ranked_finish_required": "blocked",
};

/** Reports the result of a claim to `receive`. `reread` reads the missions again. */
export function useDailyClaim(
  streak: DailyRewardState | null,
  reread: () => Promise<boolean>,
  receive: (outcome: DailyOutcome) => void,
): DailyClaim {
  const { busy, write } = useEconomyWrite(() => readWalletAnd(reread));
  const [learned, setLearned] = useState<{ of: typeof streak; fact: "recorded" | "blocked" }>();
  const fact = learned?.of === streak ? learned?.fact : undefined;
  const recorded = streak?.claimedToday === true || fact === "recorded";

  function claim(): void {
    void write({
      send: economyApi.claimDaily,
      recall: () =>
        latestMissions()?.streak?.claimedToday === true && {
          reward: { claimed: true, gem: streak?.gem },
        },
      receive(result) {
        const { claimed, gem, step } = fieldsOf(fieldsOf(result.data).reward);
        if (result.ok && claimed === true) {
          setLearned({ of: streak, fact: "recorded" });
          receive({ gem: or(isNumber, 0)(gem), step: or(isNumber, null)(step) });
          return;
        }
        const errorKey = economyErrorKey(result, "economy.errors.generic");
        const refusal = result.status === 422 && KNOWN_BY_REFUSAL[errorKey];
        if (refusal) {
          setLearned({ of: streak, fact: refusal });
          void reread();
        }
        receive({ errorKey });
      },
    });
  }

  const waits = streak?.blockedBy === "ranked_finish" || fact === "blocked";
  return {
    busy: busy.length > 0,
    recorded,
    blocked: !recorded && waits,
    claim,
    forget: () => setLearned(undefined),
  };
}
