/** A refused move. Any other error thrown by rules is a bug. */
export class DeviceIllegalMove extends Error {
  override readonly name = "DeviceIllegalMove";

  /** `key` is the text key `<gameId>.errors.<code>`. */
  constructor(readonly key: string) {
    super(key);
  }
}

export function isDeviceIllegalMove(error: unknown): error is DeviceIllegalMove {
  return error instanceof DeviceIllegalMove;
}
