export default {
  monopolyHub: {
    cardSubtitle: "محله‌های تهران را بخر، معامله کن و اجاره بگیر.",
  },
  ludoHub: {
    cardSubtitle: "مهره‌هایت را زودتر به خانه برسان.",
  },
  bgHub: {
    cardSubtitle: "تاس بریز، راه حریف را ببند و مهره‌هایت را بیرون ببر.",
  },
  othHub: {
    cardSubtitle: "مهره‌های حریف را برگردان و صفحه را تصاحب کن.",
  },
  tttHub: {
    cardSubtitle: "روی صفحه ۵×۵، چهار مهره را در یک خط ردیف کن.",
  },
  fourHub: {
    cardSubtitle: "راه حریف را ببند و زودتر چهار مهره را ردیف کن.",
  },
  chsHub: {
    cardSubtitle: "یک حرکت جلوتر فکر کن و شاه حریف را مات کن.",
  },
  ckrHub: {
    cardSubtitle: "از روی مهره‌ها بپر، شاه بساز و صفحه را فتح کن.",
  },
  mrsHub: {
    cardSubtitle: "سه مهره را ردیف کن و مهره حریف را از بازی بیرون ببر.",
  },
  dbxHub: {
    cardSubtitle: "خط بکش، خانه بساز و یک نوبت دیگر بگیر.",
  },
  sudHub: {
    cardSubtitle: "عددها را بدون تکرار در خانه‌ها بچین.",
  },
  minHub: {
    cardSubtitle: "با کمک عددها، خانه‌های امن را پیدا کن.",
  },
  memoryHub: {
    cardSubtitle: "جای کارت‌ها را به خاطر بسپار و جفت‌ها را پیدا کن.",
  },
  balloonHub: {
    cardSubtitle: "تا کی صبر می‌کنی؟ قبل از ترکیدن بزن «بسه!»",
  },
  rpsHub: {
    cardSubtitle: "در پنج دور، انتخاب بعدی حریف را حدس بزن.",
  },
  hokmHub: {
    cardSubtitle: "با یارت هماهنگ شو و هفت دور را ببر.",
  },
  fltHub: {
    cardSubtitle: "ناوگانت را پنهان کن و کشتی‌های حریف را پیدا کن.",
  },
  dominoesHub: {
    cardSubtitle: "خال‌ها را جور کن و دستت را زودتر خالی کن.",
  },
  zedadHub: {
    cardSubtitle: "مسیر آب را به باغ‌ها برسان و راه حریف را پیش‌بینی کن.",
  },
  towersHub: {
    cardSubtitle: "برج بساز و دو لبه صفحه را به هم وصل کن.",
  },
  snakesHub: {
    cardSubtitle: "از پله‌ها بالا برو و زودتر به خانه ۱۰۰ برس.",
  },
  cornersHub: {
    cardSubtitle: "قطعه‌ها را گوشه به گوشه بچین و جای حریف را تنگ کن.",
  },
  hexHub: {
    cardSubtitle: "دو لبه رنگ خودت را با یک زنجیره به هم برسان.",
  },
  haftKhabisHub: {
    cardSubtitle: "کارت هم‌خال یا هم‌عدد بگذار و زودتر از بقیه دستت را خالی کن.",
  },
  chaharBargHub: {
    cardSubtitle: "کارت‌ها را یازده کن، گشنیز جمع کن و سور بزن.",
  },
  duel2048Hub: {
    cardSubtitle: "کاشی‌های هم‌عدد را ترکیب کن و رکورد بساز.",
  },
  match3Hub: {
    cardSubtitle: "جواهرها را جور کن و زنجیره بساز.",
  },
  quoridorHub: {
    cardSubtitle: "راهت را پیدا کن؛ مسیر حریف را طولانی‌تر کن.",
  },
  math24Hub: {
    cardSubtitle: "با چهار عدد و عمل‌های ریاضی به ۲۴ برس.",
  },
  driftHub: {
    cardSubtitle: "با ماشین قرمز از دو رقیب کامپیوتری سبقت بگیر.",
  },
  headfootballHub: {
    cardSubtitle: "بپر، ضربه سر بزن و با حریف محلی بازی کن.",
  },
  hillbikeHub: {
    cardSubtitle: "بیست مسیر تپه‌ای و دو رقیب روی دستگاه.",
  },
  kiteflightHub: {
    cardSubtitle: "در ۲۴ مسیر، با باد هم‌مسیر شو و از دروازه‌ها بگذر.",
  },
  magnetworksHub: {
    cardSubtitle: "۳۶ معمای جعبه و آهن‌ربا؛ سه قطعه در هر اتاق.",
  },
  railkeeperHub: {
    cardSubtitle: "سوزن‌ها را تغییر بده و قطارها را سالم به ایستگاه برسان.",
  },
  snakeHub: {
    cardSubtitle: "یک سیب دیگر، یک پیچ بی‌نقص.",
  },
  dicescoreHub: {
    cardSubtitle: "پنج تاس، سه پرتاب و یک انتخاب حساب‌شده.",
  },
  tilepairsHub: {
    cardSubtitle: "جفت را پیدا کن، راه را باز کن، زودتر پاک کن.",
  },
  snookerHub: {
    cardSubtitle: "یک فریم اسنوکر شش‌قرمز بازی کن یا جای‌گیری توپ سفید را تمرین کن.",
  },
  poolHub: {
    cardSubtitle: "از ضربه شروع تا پاکت هشت؛ با حریف بازی کن یا پنج ضربه را تمرین کن.",
  },
  buttonfootballHub: {
    cardSubtitle: "در دربی دونفره دو گل بزن یا سه ضربه را در زمین تمرین یاد بگیر.",
  },
  wobblytowerHub: {
    cardSubtitle: "به‌نوبت طبقه بگذارید؛ کسی که برج را بریزد می‌بازد.",
  },
  codepegsHub: {
    cardSubtitle: "در شش حدس، رمز چهار مهره را پیدا کن.",
  },
};
