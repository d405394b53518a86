import { useEffect, useRef, useState } from "react";
import { GAME_IDS } from "@/catalog/games";
import { paths } from "@/catalog/paths";
import { onBecomeVisible } from "@/core/appActivity";
import { isText } from "@/core/checks";
import { listenTo } from "@/core/events";
import { fieldsOf } from "@/core/reading";
import {
  createReadRecovery,
  type ReadOutcome,
  type ReadRecovery,
} from "@/core/requests/readRecovery";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";

/** A link to the member's running match, which can be continued with any version. */
export function ActiveTableResume({ token }: { token: string }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const recovery = useRef<ReadRecovery | null>(null);
  const [gameId, setGameId] = useState<string | null>(null);
  const [last, setLast] = useState<"none" | "answered" | "failed">("none");
  const [status, setStatus] = useState({ pending: true, retryAvailable: false });

  useEffect(() => {
    const reading = createReadRecovery({
      available: () => sessionToken.get() === token,
      read: async () => readActiveTable(await apiRequest("/matches/active")),
      receive(outcome) {
        setLast(outcome.ok ? "answered" : "failed");
        if (outcome.ok) setGameId(outcome.value);
      },
      changed: setStatus,
      retryWhileFailed: true,
    });
    recovery.current = reading;
    reading.retry();
    const stops = [onBecomeVisible(reading.retry), listenTo(window, "online", reading.retry)];
    return () => {
      for (const stop of stops) stop();
      reading.dispose();
    };
  }, [token]);

  if (gameId) {
    return (
      <Button
        variant="success"
        size="lg"
        block
        icon={<Icon name="replay" />}
        onClick={() => navigate(paths.game.resume(gameId))}
      >
        {t("appUpdate.online.resume")}
      </Button>
    );
  }
  if (last === "answered") return null;
  return (
    <>
      <p role="status" className="text-ds-sm text-ds-muted">
        {t(last === "failed" ? "appUpdate.online.tableFailed" : "appUpdate.online.checkingTable")}
      </p>
      {last === "failed" && (
        <Button
          variant="neutral"
          busy={status.pending}
          disabled={!status.retryAvailable}
          onClick={() => recovery.current?.retry()}
        >
          {t("common.retry")}
        </Button>
      )}
    </>
  );
}

/** Returns the game of the running match, or null. */
export function readActiveTable(answer: ApiResult): ReadOutcome<string | null> {
  const { ok, status, retryAfter } = answer;
  if (!ok) return { ok, status, retryAfter };
  const { matchId, gameId } = fieldsOf(answer.data);
  if (matchId === null) return { ok, value: null };
  const isTable = isText(matchId) && isText(gameId) && GAME_IDS.includes(gameId);
  return isTable ? { ok, value: gameId } : { ok: false, status: -1 };
}
