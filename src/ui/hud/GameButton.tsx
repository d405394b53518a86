import "./gameButton.css";
import type { ButtonHTMLAttributes } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";

interface GameButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  primary?: boolean;
}

/** Unused in the application, but part of the kit's public interface. */
export function GameButton({ primary = false, className, ...rest }: GameButtonProps) {
  return (
    <button
      type="button"
      {...rest}
      className={joinClasses("game-button", primary && "game-button--primary", className)}
    />
  );
}
