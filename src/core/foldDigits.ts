const LOCAL_ZEROS = [0x06f0, 0x0660];

/** Persian and Arabic digits as the digits that the server and the catalog write. */
export function foldDigits(text: string): string {
  return text.replace(/[\u06f0-\u06f9\u0660-\u0669]/g, (digit) => {
    const code = digit.charCodeAt(0);
    return String(code - LOCAL_ZEROS.find((zero) => code >= zero)!);
  });
}
