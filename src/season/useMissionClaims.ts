import { economyApi, economyErrorKey } from "@/account/economy/economyApi";
import type { LookPrize } from "@/account/economy/shopRecords";
import { readWalletAnd, useEconomyWrite } from "@/account/economy/useEconomyWrite";
import { joinForLocale } from "@/core/joinForLocale";
import { fieldsOf } from "@/core/reading";
import { useTranslation } from "@/i18n/useTranslation";
import { cosmeticKind } from "@/ui/avatars/cosmetics";
import { useToast } from "@/ui/toasts/useToast";
import { sendMissionEvent } from "./missionEvents";
import { useItemName } from "./missionTexts";
import { type Mission, type MissionAward, readAward, readMissions } from "./missionTypes";
import { latestMissions } from "./useMissions";

export interface MissionClaims {
  /** Ids of the missions whose reward is being claimed. */
  claiming: readonly Mission["id"][];
  /** Claims a mission's reward and shows it. */
  claim(mission: Mission): void;
}

/** Calls `gotLook` if the reward is a lent item. `reread` reads the missions again. */
export function useMissionClaims(
  reread: () => Promise<boolean>,
  gotLook: (look: LookPrize) => void,
): MissionClaims {
  const { t, language } = useTranslation();
  const itemName = useItemName();
  const pushToast = useToast();
  const { busy, write } = useEconomyWrite(() => readWalletAnd(reread));

  function claim({ id, period, complete, reward }: Mission): void {
    if (!complete) return;
    void write({
      key: id,
      send() {
        sendMissionEvent(period, "claim");
        return economyApi.claimMission(id);
      },
      // A lent item is only announced, because its inventory id was in the lost response.
      recall: async () => (await isClaimed(id)) && { awarded: reward },
      receive(result) {
        if (result.ok) {
          show(readAward(fieldsOf(result.data).awarded));
          return;
        }
        const messageKey = economyErrorKey(result, "economy.errors.mission_incomplete");
        pushToast({ icon: "missions", messageKey, tone: "danger" });
      },
    });
  }

  function show({ gem, xp, loan }: MissionAward): void {
    const details = joinForLocale(language, [
      gem !== 0 && t("economy.mission.gems", { n: gem }),
      xp !== 0 && t("economy.mission.xp", { n: xp }),
    ]);
    const titleKey = "economy.mission.claimedToast";
    if (loan?.id && cosmeticKind(loan.item)) {
      const { id, item, until } = loan;
      gotLook({ id, slug: item, name: itemName(item), details, until });
    } else if (loan) {
      const message = t("economy.mission.loanClaimed", { item: itemName(loan.item) });
      pushToast({ icon: "missions", message, tone: "success" });
    } else {
      const text = details ? { titleKey, message: details } : { messageKey: titleKey };
      pushToast({ ...text, artwork: "missionReward", tone: "reward" });
    }
  }

  return { claiming: busy, claim };
}

/**
 * Looks through the missions for a claimed reward. Those of earlier periods are no longer listed.
 * Returns null if a page can't be read.
 */
async function isClaimed(id: string): Promise<boolean | null> {
  let page = latestMissions();
  while (page) {
    const mission = page.missions.find((each) => each.id === id);
    if (mission) return mission.claimed;
    if (page.pendingNextCursor === null) return true;
    const { ok, data } = await economyApi.missions(page.pendingNextCursor);
    page = ok ? readMissions(data) : null;
  }
  return null;
}
