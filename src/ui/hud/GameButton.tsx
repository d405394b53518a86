import "./gameButton.css";
import type { ButtonHTMLAttributes } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";

interface GameButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  primary?: boolean;
}

/**
 * A button that belongs to the table rather than to the application.
 * The product itself doesn't call this: it is part of what other modules may rely on.
 */
export function GameButton({ primary = false, className, ...rest }: GameButtonProps) {
  return (
    <button
      type="button"
      {...rest}
      className={joinClasses("game-button", primary && "game-button--primary", className)}
    />
  );
}
