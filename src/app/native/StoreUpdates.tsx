import { StoreUpdateNotices } from "./StoreUpdateNotices";
import { UpdateLock } from "./UpdateLock";

/** Notices about new Android versions. The settings show the version separately. */
export function StoreUpdates({ onLock }: { onLock: (locked: boolean) => void }) {
  return (
    <>
      <StoreUpdateNotices />
      <UpdateLock onChange={onLock} />
    </>
  );
}
