/*
 * Offers a player without a party two ways in. Creating is left to the parent through `onCreate`,
 * while joining opens a sheet for the code and then navigates to the address for that code. No
 * join request is sent from here, so the page at that address has to continue. Both ways are
 * locked while a party action is running.
 */
import { useState } from "react";
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Card } from "@/ui/surfaces/Card";
import { Illustration } from "@/ui/surfaces/Illustration";
import { InviteCodeSheet } from "../invite/InviteCodeSheet";
import type { PartyActions } from "./usePartyActions";

interface PartyEntranceProps {
  actions: PartyActions;
  /**
   * The parent runs the request under the name "create", which is where the button looks for its
   * busy state.
   */
  onCreate: () => void;
}

/** Buttons to create or join a party. */
export function PartyEntrance({ actions, onCreate }: PartyEntranceProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // The sheet stays mounted, and this value opens and closes it.
  const [asksCode, setAsksCode] = useState(false);
  // True during whichever action is running. The create button checks its own action separately,
  // so it is disabled by another action without showing progress for it.
  const isBusy = actions.busy !== null;
  return (
    <>
      <Card pad="lg" className="flex flex-col gap-ds-row">
        <div className="flex items-center gap-3">
          <Illustration name="party" icon="party" size="md" />
          <div className="min-w-0">
            <h2 className="font-extrabold text-ds-lg">{t("party.none.title")}</h2>
            <p className="text-ds-sm text-ds-muted">{t("party.none.body")}</p>
          </div>
        </div>
        <Button
          block
          size="lg"
          icon={<Icon name="plus" />}
          busy={actions.isBusy("create")}
          disabled={isBusy}
          onClick={onCreate}
        >
          {t("party.create")}
        </Button>
      </Card>
      <Card pad="lg" className="flex flex-col gap-ds-row">
        <div className="flex items-center gap-3">
          <Illustration name="invitation" icon="mail" size="md" />
          <div className="min-w-0">
            <h2 className="font-extrabold text-ds-lg">{t("party.join.title")}</h2>
            <p className="text-ds-sm text-ds-muted">{t("party.join.body")}</p>
          </div>
        </div>
        <Button block variant="special" disabled={isBusy} onClick={() => setAsksCode(true)}>
          {t("party.join.open")}
        </Button>
      </Card>
      <InviteCodeSheet
        open={asksCode}
        disabled={isBusy}
        onClose={() => setAsksCode(false)}
        onJoin={(code) => navigate(paths.joinByCode(code))}
      />
    </>
  );
}
