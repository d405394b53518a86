/** What the device runs, as far as its browser says so; tablets of Apple's pass for computers. */
export function deviceOs({ userAgent, maxTouchPoints } = navigator): "android" | "ios" | "web" {
  if (/android/i.test(userAgent)) return "android";
  const isApple =
    /iPhone|iPad|iPod/.test(userAgent) || (/Macintosh/.test(userAgent) && maxTouchPoints > 1);
  return isApple ? "ios" : "web";
}
