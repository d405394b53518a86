export default {
  events: {
    match: {
      created: "میز ساخته شد",
      seats_assigned: "جای بازیکن‌ها مشخص شد",
      initial_player_selected: "شروع‌کننده مشخص شد",
      started: "بازی شروع شد",
      completed: "بازی تمام شد",
    },
    round: {
      started: "دور {{round, number}}",
    },
    turn: {
      scheduled: "نوبت بعدی آماده شد",
      started: "نوبت شروع شد",
    },
    dice: {
      requested: "خواست تاس بریزد",
      rolled: "{{roll, number}} آورد",
      rolledPair: "{{roll.dice.0, number}} و {{roll.dice.1, number}} آورد",
      opening: "تاس شروع: {{rolls.0, number}} در برابر {{rolls.1, number}}",
      rolledList: "{{roll.dice, diceList}} آورد",
    },
    action: {
      piece_moved: "مهره را حرکت داد",
      piece_placed: "یک مهره گذاشت",
      card_played: "\u2066{{card}}\u2069 را بازی کرد",
      choice_committed: "انتخابش را کرد",
      choice_revealed: "انتخابش رو شد",
    },
    score: {
      changed: "امتیاز تغییر کرد",
    },
    player: {
      timed_out: "وقتش تمام شد ({{strike, number}} از {{limit, number}})",
      auto_action: "نوبتش خودکار بازی شد",
      disconnected: "اتصالش قطع شد",
      reconnected: "به میز برگشت",
      forfeited: "از بازی کنار رفت",
    },
    phase: {
      advanced: "مرحله بعد شروع شد",
      clock_rebased: "زمان بازی تنظیم شد",
    },
  },
};
