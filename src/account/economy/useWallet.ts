import { useRecoveredRead } from "@/core/requests/useRecoveredRead";
import { useStore } from "@/core/useStore";
import { loadWallet, type WalletState, walletStore } from "./wallet";

/** The player's balances. Reloads when a screen opens and when another player signs in. */
export function useWallet(): WalletState & { reload(): void } {
  const state = useStore(walletStore);
  useRecoveredRead(readSharedWallet);
  return { ...state, reload: reloadWallet };
}

const readSharedWallet = () => loadWallet({ share: true });
const reloadWallet = () => void loadWallet();
