export default {
  legal: {
    contents: "On this page",
    updated: "Last reviewed:",
    date: "13 December 2026",
    contact: {
      title: "Contact and questions",
      body: "Send questions about these documents, about moderation or about your personal information to the service operator. In the game, open Settings and then Support. Add your player code where it helps us find what you mean. Never send a password or a sign-in code.",
      support: "Open game settings",
      signIn:
        "Guests can send feedback, suggest games and report technical problems online. Sign in to receive a private reply or report a player. If you cannot access your account, contact us at the email above.",
      operator: "Service operator:",
    },
    terms: {
      description:
        "Tarnivo's terms of use: fair play, what you are responsible for with your account, and how we moderate.",
      intro:
        "These terms explain how Tarnivo may be used. They cover the website, the installed web app and the Android editions. The privacy policy explains which information is processed.",
      sections: {
        service: {
          title: "1. The service",
          body: "Tarnivo is a collection of games with online play, social features and modes that run on your device. What is offered depends on your device, your connection, the version and where you got it. Each game's own rules apply, as do the conditions shown for a mode.\n\nIn the ranked queue, when no human opponent is available after a wait, you may be matched with an opponent that the service plays automatically. Such games count toward your rating, progress and rewards like any other ranked game.\n\nThe age rating shown in the store applies. Where the law asks for a guardian's permission, you need it. The optional year of birth in your profile is not an age check.",
        },
        account: {
          title: "2. Your account",
          body: "Use a phone number or an email address that you control. Keep your sign-in codes and your signed-in devices to yourself. Do not sell, transfer or lend your account. Settings shows where you are signed in and lets you end each sign-in. Tell us if you think that somebody else has used your account. We look into suspected misuse and do not take it for your fault by default.\n\nSolo games, games against bots and games on one phone need no account. Online and ranked games, messages and social features need a completed account.",
        },
        conduct: {
          title: "3. Fair play and conduct",
          body: "Do not cheat, exploit faults for rewards, manipulate rankings, arrange results with others or play with unauthorised automation. Do not enter another person's account, bypass security or disrupt the service. If you find a fault, report it instead of using it.\n\nHarassment, threats, hateful abuse, sexual exploitation, fraud, spam and sharing other people's private information are forbidden. You can block and report a player; reports help us act.\n\nTarnivo offers no betting and no gambling. Rooms, chats and matches may not be used for wagers or stakes, nor for trading accounts, gems or items outside the service.",
        },
        benefits: {
          title: "4. Gems, items and progress",
          body: "Gems are earned by playing and are not sold for money. Nothing in the shop gives you a match result, a rank or an advantage in the rules of a competitive match. Some items speed up experience points; others change how you look or bring conveniences.\n\nRented items expire as shown when you take them. Items called permanent have no end date, but they exist only within Tarnivo.",
        },
        moderation: {
          title: "5. Moderation",
          body: "We may review messages, reports and activity to investigate abuse, cheating and security problems. Measures range from removing or masking content and limiting chat to exclusion from matchmaking and temporary or permanent suspension. A suspension may sign you out on all devices.\n\nYou can ask for an explanation or a review through support. To appeal against a suspension, write to the email address on this page. We cannot promise an outcome or a response time.",
        },
        content: {
          title: "6. Content and rights",
          body: "Upload only what you have the right to use. You keep the rights in your content, and allow us to store, show and process it as far as features, reports and legal duties need.\n\nThe software, the brand and the artwork of Tarnivo remain the property of those who hold their rights.",
        },
        availability: {
          title: "7. Availability and saved games",
          body: "Syncing your account, online matches and social features need a connection. Games that have been prepared on your device also work offline. Before you change devices or clear data, sign in online and let your saved games sync. A guest's saved games and changes that have not been synced can be lost.\n\nMaintenance, outages, the limits of a device and updates can affect availability. Features may change or end. Protections that the law makes mandatory remain yours.",
        },
        changes: {
          title: "8. Changes and questions",
          body: "This page always holds the latest text and the date of its last review. Where the law asks for notice or consent to a change, we will give notice or ask. Please bring questions and disputes to the service operator first.",
        },
      },
    },
    privacy: {
      description:
        "What Tarnivo processes for your account and your games, how long it is kept, and how you control your privacy.",
      date: "13 December 2026",
      intro:
        "This policy explains what we process, why, who sees it and what you can control. It covers the website, the installed web app and the Android editions. A sign-in provider such as Google has a policy of its own.",
      sections: {
        scope: {
          title: "1. What this policy covers",
          body: "You can read the public website, the list of games and these documents without signing in. Account features need registration. What is processed depends on the features you use, the edition you have and the permissions you give.",
        },
        account: {
          title: "2. Account and profile",
          body: "For your account we process your phone number or email address, whether it is verified, your player identifiers and the data of your sign-ins. Google sign-in is optional: it uses your verified email address and Google's identifier for your account, and asks for no contacts or photos. Your profile holds what you enter: display name, username, avatar or uploaded photo, bio, province and favourite game. Gender and year of birth are optional and private.\n\nFor the security of accounts, sign-in records hold the network address, the device and its platform, times, outcomes and signs of suspicious access.",
        },
        activity: {
          title: "3. Games, activity and measurement",
          body: "We keep records of your online games and moves, your results, rewards and social activity. Our own usage records may be linked to your account. With each request, the app also sends its language, its version and, on Android, which edition it is.\n\nError reports hold the app's version, its language, the kind of device, the pattern of the page's address, and the error with its technical trace. Fragments that identify somebody are removed.\n\nA guest's saved games stay on the device until registration. After that, saved games, records and completion counts of solo games, games against bots and games on one phone are kept privately on the server and synced across your devices. They bring no points or rewards. A supported result against a bot or on one phone can be sent once as a line of your history.\n\nSign-in is measured under a temporary random reference with coarse categories. It holds no contact details, codes, tokens or return addresses.\n\nFor a new account we record how it was registered (phone, email or Google) and the kind of device. One report tells when and from where you first came within the 30 days before: campaign labels, the name but never the value of an advertising click parameter, the name of the referring site, the kind of page, the kind of app and, on Android, the installer's name and the store's campaign labels. It never holds the full address, the network address or browser details, and is never used for matchmaking, rankings, rewards or prices.\n\nThe landing page counts anonymously that it was opened, once per tab, and that somebody chose to play in the browser, to download for Android or to read the install guide. The guest app counts that it was opened, that a game on the device was started, that a sign-in prompt was shown and from what kind of place, and that an account was created or signed in. Each counts at most once per tab, with the kind of app and what is named above of where you came from. Friend invitations count once per way of sharing and tab.\n\nWhile the app is on screen, an anonymous signal goes out once a minute: the kind of screen, the game, the broad kind of device, whether the tab holds an account, and whether a game on the device was just opened. These signals are summed per minute and per day, kept for about two weeks and not sent offline. For members, a similar signal tells friends that they are online and where.\n\nWe count the steps of use anonymously: how the app was opened, game pages, games asked for, whether a board came up and how long it took, the first move, game cards seen and opened with their place in the list, seconds spent browsing, waiting, loading and playing on screen, lost connections, errors, retries, play again, matches watched and for how long, sign-in prompts and what followed. Each batch carries the kind of app, its build, whether a guest or a member used it, and a random number that is kept for two hours, so that a repeated batch counts once. Offline, counts wait on the device. They are never sent across a sign-in or sign-out, and are kept for about 13 months.\n\nWe also count screens that were on view for more than a second, moves between screens, the screen on view when the app is hidden, and presses of a few main buttons. Each installed edition is counted once, as new or updated and with the kind of installer; a marker on the device sees to that. On Android we also count how updates go, with the edition and its version.\n\nWe ask once per device how you heard of us, count the answer anonymously, and store it once with your account. We count how many notification addresses turn out to be dead. If you open a friend's invitation, their player code stays on your device for up to 30 days, only to offer you their profile on Home.",
        },
        messages: {
          title: "4. Messages, reports and support",
          body: "Guests can read the global chat, public stickers and greetings, the public profiles of named senders, and alliances with their lists of members. What you write in the global chat carries your name.\n\nChat messages, private ones included, are stored on the server and can be reviewed. They are not end-to-end encrypted. A masked message stays in the moderation log.\n\nA report holds the reported content, its authors, times and the conversation around it.\n\nA support request holds what you sent. Feedback from a guest reaches the service operator with topic, subject and message, without an account or a reply address.",
        },
        purposes: {
          title: "5. What we use information for",
          body: "We use it to sign you in and keep sign-ins secure, to run games, profiles and social features, to keep balances, to send the notifications you turn on, to handle reports and support, to find faults and understand use, and to meet legal duties.\n\nSome information is needed for a feature to work. Optional fields and permissions can be left out.",
        },
        visibility: {
          title: "6. What others can see",
          body: "Your public profile shows your display name, username, player code, avatar or photo, bio, province, favourite game, whether you are online, when you were last seen, and your ranked results. Uploaded photos are served at public addresses. Your phone number, email address, gender and year of birth are never public.\n\nMessages reach their recipients or everybody in their room. Supported matches may be watched by others. Blocking somebody limits interactions and messages, but does not hide your public profile, your presence or matches that can be watched.",
        },
        providers: {
          title: "7. Providers and disclosure",
          body: "Hosting and delivery providers carry the service. Depending on the feature, others take part: an SMS provider for codes by text message, an email provider for codes by email, Google for optional sign-in, Firebase Cloud Messaging for notifications on Android and your browser's push service for notifications on the web. Processing may take place in other countries. Authorised staff can access information where their work needs it. We disclose information where the law requires it.\n\nNotifications use a device token or a browser subscription. The text of private chats never goes into them. Reminders may show a game's title on the lock screen. They are chosen and timed from saved or played games, your favourite game and your last visit. You can turn off reminders, or all notifications of the device, in the notification settings.",
        },
        storage: {
          title: "8. What is stored on your device",
          body: "The browser or app keeps sign-in tokens, preferences, the progress of a registration, downloaded game files, information on updates, and games saved on the device. Without an account, saved games and preferences stay on the device. Creating an account on it syncs its settings, its records and its unfinished games to the account.\n\nThe record of where you first came from stays on the device for at most 30 days, until it is reported after you sign up.\n\nYou can sign out, end sign-ins or clear the storage. Clearing the storage does not delete your account on the server.",
        },
        retention: {
          title: "9. How long information is kept",
          body: "This depends on the kind of record. Some have set periods; the chat history you see and the moderation log last for different times.\n\nRecords of accounts, identity, support and moderation, and some records of progress, have no automatic end.\n\nSign-in measurement works within 30 minutes. Its temporary records of attempts expire within 40 minutes, and those of account milestones within 30 minutes. Daily sums without identifiers are removed after 180 days. Daily counters that were not collected expire 72 hours after the end of their day.",
        },
        controls: {
          title: "10. Your choices and requests",
          body: "In Settings you edit your profile, message preferences, blocked players and notifications, and see or end your sign-ins. Device permissions are set in your system or browser. Replacing or removing your profile photo deletes the earlier stored file.\n\nSend requests about access to your information or its correction to the service operator, who may verify that you are the account's owner. The app has no complete account deletion and no data export of its own yet.",
        },
        security: {
          title: "11. Security",
          body: "Access needs authentication and permissions, and sign-ins can be ended. No service is perfectly secure. Protect your device, share no codes and use the controls for your sign-ins.",
        },
        children: {
          title: "12. Children",
          body: "The age rating of the edition applies, and a guardian's permission where the law requires it. The year of birth in a profile verifies nothing. Guardians can contact the service operator. Please share no child's sensitive information in public.",
        },
        changes: {
          title: "13. Changes to this policy",
          body: "We update this page when our practices change, and it shows the date of the latest review. Where the law asks for notice or consent, we will give notice or ask. A new date alone allows no unrelated use of your information.",
        },
      },
    },
    accountHelp: {
      description:
        "Help with signing in to Tarnivo: verification codes, Google sign-in, recovering access and contacting support.",
      title: "Sign-in and account access help",
      intro:
        "Try these steps when you cannot sign in. Support never asks for a sign-in code, a password or private Google authorisation data.",
      sections: {
        codes: {
          title: "My code has not arrived",
          body: "Check the number or address shown in the form. Once a request is accepted, the code is on its way, which can take a while. For an email, look in the spam folder too.\n\nWait for the countdown to end before you ask again. Only the newest code is valid. It is checked as soon as all six digits are in. Ask for a new one when the form says that the code has expired.",
        },
        incorrect: {
          title: "I entered the wrong contact",
          body: "Correct the number or address before you verify it. Once verified, a way to sign in is locked to its account and cannot be replaced.\n\nAnother way reaches the same account only if it was connected to it before. Signing in with a new number or address may create a separate account.",
        },
        lost: {
          title: "I cannot access my sign-in method",
          body: "Sign in with another connected method. Or, on a device that is still signed in, open the sign-in methods in Settings. Adding a backup method needs fresh proof through one that is already verified.\n\nWithout any verified method, recover it with your phone, email or Google provider. Support can advise you, but cannot replace proof of ownership with screenshots or player names, and cannot promise to change a verified contact.",
        },
        google: {
          title: "Google sign-in stopped",
          body: "Allow the sign-in window and press Google again. After choosing your account, return to the page or app where you began. Closing the Google window cancels the sign-in. Start again if the app was closed or the attempt has expired.\n\nConnecting Google in Settings needs a matching verified email address. Different mailboxes do not merge accounts.",
        },
        outage: {
          title: "No connection or service unavailable",
          body: "Check your connection and try again. A network error does not mean that the code is wrong. If a waiting time is shown, wait until it is over.\n\nSigning in and signing up need a connection. Games prepared on your device open offline, with or without an account.",
        },
        interruption: {
          title: "I closed or reloaded the page",
          body: "Sign-in codes and the data of a Google sign-in are not saved, so you may have to start signing in again. The game you were on your way to is remembered in the same tab for up to 15 minutes.\n\nAfter closing the page, reopen the invitation link to the room or party. If the invitation has expired or the room is full, ask for a new one. If you only opened the terms or this help, return to the previous page to continue.",
        },
      },
    },
  },
};
