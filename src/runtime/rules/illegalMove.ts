/** A refused move. Everything else that rules throw is a fault of the table, not a refusal. */
export class DeviceIllegalMove extends Error {
  override readonly name = "DeviceIllegalMove";

  /** `key` is the text key `<gameId>.errors.<code>`. */
  constructor(readonly key: string) {
    super(key);
  }
}

/** Tells a refusal from every other failure. */
export function isDeviceIllegalMove(error: unknown): error is DeviceIllegalMove {
  return error instanceof DeviceIllegalMove;
}
