import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { TABLE_REACTIONS } from "./expressions";

interface ReactionTrayProps {
  onReact: (emoji: string) => void;
  disabled?: boolean;
}

export function ReactionTray({ onReact, disabled }: ReactionTrayProps) {
  const { t } = useTranslation();
  return (
    // biome-ignore lint/a11y/useSemanticElements: these buttons aren't form fields.
    <div role="group" aria-label={t("match.reactions")} className="game-reactions">
      {TABLE_REACTIONS.map(({ emoji, expression, label }) => (
        <Pressable
          key={expression}
          scale="control"
          disabled={disabled}
          className="game-reactions__one"
          onClick={() => onReact(emoji)}
        >
          <span className="game-reactions__emoji" aria-hidden="true">
            {emoji}
          </span>
          <span>{t(`match.reactionLabels.${label}`)}</span>
        </Pressable>
      ))}
    </div>
  );
}
