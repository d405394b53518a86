import "./table.css";
import { type ReactNode, useContext } from "react";
import { createPortal } from "react-dom";
import { TopbarNoticeContext } from "./topbarSlot";

/** A short notice about the game. On a stage with `fit`, it is shown in the top bar. */
export function TopbarNotice({ children, hidden }: { children: ReactNode; hidden?: boolean }) {
  const slot = useContext(TopbarNoticeContext);
  const notice = (
    <div className="game-topbar__notice" hidden={hidden}>
      {children}
    </div>
  );
  if (!slot) return notice;
  return slot.target && createPortal(notice, slot.target);
}
