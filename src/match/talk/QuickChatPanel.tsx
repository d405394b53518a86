import { useId, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { QUICK_CHAT_GROUPS } from "./expressions";

interface QuickChatProps {
  onSend: (key: string) => void;
  disabled?: boolean;
}

export function QuickChatPanel({ onSend, disabled }: QuickChatProps) {
  const { t } = useTranslation();
  const id = useId();
  const [chosen, setChosen] = useState(`${id}-${QUICK_CHAT_GROUPS[0].name}`);
  const group = QUICK_CHAT_GROUPS.find(({ name }) => chosen === `${id}-${name}`)!;
  const title = t("match.quickChat");
  return (
    <section aria-label={title} className="flex flex-col gap-2">
      <h3 className="font-extrabold text-ds-sm">{title}</h3>
      <Tabs
        value={chosen}
        label={title}
        tabs={QUICK_CHAT_GROUPS.map(({ name }) => ({
          value: `${id}-${name}`,
          label: t(`match.${name}Chat`),
        }))}
        onChange={setChosen}
      />
      <div role="tabpanel" id={tabPanelId(chosen)} aria-labelledby={tabId(chosen)}>
        <QuickChatChoices phrases={group.keys} disabled={disabled} onSend={onSend} />
      </div>
    </section>
  );
}

export function QuickChatChoices({
  phrases,
  disabled,
  onSend,
}: QuickChatProps & { phrases: readonly string[] }) {
  const { t } = useTranslation();
  return (
    <div className="flex flex-wrap gap-2">
      {phrases.map((key) => (
        <Button
          key={key}
          size="sm"
          variant="ghost"
          disabled={disabled}
          onClick={() => onSend(key)}
          icon={<Icon name="send" size="sm" />}
        >
          {t(`quickchat.${key}`)}
        </Button>
      ))}
    </div>
  );
}
