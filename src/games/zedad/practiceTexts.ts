/**
 * Separate from the table's texts, because the exercise is also shown on the game's public page.
 */
export const PRACTICE_TEXTS = {
  fa: {
    title: "آب را به باغ برسان",
    prompt: "آب از بالا می‌رسد و باغ سمت راست است. کاشی خم را بچرخان، بعد آن را کنار باغ بگذار.",
    rotate: "چرخاندن کاشی",
    place: "گذاشتن کاشی",
    reset: "دوباره امتحان کن",
    orientations: [
      "دهانه‌ها رو به بالا و راست‌اند.",
      "دهانه‌ها رو به راست و پایین‌اند.",
      "دهانه‌ها رو به پایین و چپ‌اند.",
      "دهانه‌ها رو به چپ و بالا هستند.",
    ],
    watered: "آب به باغ رسید! ۱ امتیاز برای کاشی و ۵ امتیاز برای باغ گرفتی؛ روی هم ۶ امتیاز.",
    lost: "آب به چپ رفت و راه باغ برای همیشه بسته شد. فقط ۱ امتیاز برای کاشی گرفتی.",
    invalid: "آب از بالا می‌آید، اما این لبه بسته است. کاشی را بچرخان.",
  },
  en: {
    title: "Water the garden",
    prompt:
      "Water comes from above. The garden is on the right. Turn the bend, then place it beside the garden.",
    rotate: "Rotate tile",
    place: "Place tile",
    reset: "Try again",
    orientations: [
      "The openings face up and right.",
      "The openings face right and down.",
      "The openings face down and left.",
      "The openings face left and up.",
    ],
    watered:
      "Water reached the garden! You scored 1 for the tile and 5 for the garden, for 6 points in all.",
    lost: "Water turned left and the garden gate is permanently blocked. You scored 1 point for the tile.",
    invalid: "Water comes from above, but that edge is closed. Rotate the tile.",
  },
} as const;
